// The tree of the debug menu: tabs, their pages, and the widgets on those.
#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

namespace RORUR::DebugMenu {

class Panel;
class Tab;

// Anything in the tree: a page, or a widget on it.
class Window : public Object {
public:
    enum class WindowType { Window, Panel, Button, Toggle, Text, Slider, Label, SelectionGrid, SliderText };

    Window(WindowType type, const String& title) : Type(type), Title(title) {}
    const WindowType Type;
    String Title;
    Handle<Panel> Parent;

    Window& getRoot();
    Tab* getTab();
    String getPath() const;  // " / Root / System"
    float ItemHeight() const;
    virtual void draw() = 0;
};

// A widget with a value. Its handlers hear of every change, by finger or by code.
template <class T>
class Valued : public Window {
public:
    using OnChanged = Callback<Window&, T>;
    Valued(WindowType type, const String& title, T first) : Window(type, title), mValue(first) {}
    OnChanged onChanged;

    const T& Value() const { return mValue; }
    void SetValue(const T& value) {
        // Compared before it is limited: whoever tries to go beyond the end of a slider is heard each time, though its value stays.
        if (value == mValue) return;
        mValue = limit(value);
        onChanged(*this, mValue);
    }

private:
    virtual T limit(const T& value) const { return value; }
    T mValue;
};

struct Button : Window {
    explicit Button(const String& title) : Window(WindowType::Button, title) {}
    Callback<Window&> onClick;
    void draw() override;
};

struct Label : Window {
    explicit Label(const String& title) : Window(WindowType::Label, title) {}
    void draw() override;
};

// Begins switched on, so that adding one that is off calls its handler.
struct Toggle : Valued<bool> {
    explicit Toggle(const String& title) : Valued(WindowType::Toggle, title, true) {}
    void draw() override;
};

struct Text : Valued<String> {
    explicit Text(const String& title) : Valued(WindowType::Text, title, "") {}
    void draw() override;
};

// As SliderText, its value can also be typed.
struct Slider : Valued<float> {
    explicit Slider(const String& title, WindowType type = WindowType::Slider) : Valued(type, title, 0) {}
    void setMinMax(float a, float b);  // in any order
    float minValue = 0, maxValue = 1;
    void draw() override;
    float limit(const float& value) const override { return std::clamp(value, minValue, maxValue); }
};

struct SelectionGrid : Valued<int> {
    explicit SelectionGrid(const String& title) : Valued(WindowType::SelectionGrid, title, 0) {}
    Array<String> texts;
    void draw() override;
    int limit(const int& value) const override { return std::clamp(value, 0, texts.size()); }  // texts.size() chooses none
};

// A page. To add a widget with the same kind and title again returns the first one: it gets the new value, and keeps its handler.
class Panel : public Window {
public:
    using OnDraw = Callback<Window&>;
    explicit Panel(const String& title) : Window(WindowType::Panel, title) {}
    OnDraw onDraw;          // draws below the children
    Handle<Tab> ParentTab;  // the tab that opens it; none for a page within a page

    Panel& addPanel(const String& title, const OnDraw& onDraw = {});
    Button& addButton(const String& title, const Callback<Window&>& onClick);
    Toggle& addToggle(const String& title, const Toggle::OnChanged& onToggle, bool initValue);
    Text& addText(const String& title, const Text::OnChanged& onValueChanged, const String& initValue = "");
    Slider& addSlider(const String& title, const Slider::OnChanged& onSlider, float initValue, float minValue, float maxValue);
    Slider& addSliderText(
        const String& title, const Slider::OnChanged& onSlider, float initValue, float minValue, float maxValue);
    Label& addLabel(const String& title);
    SelectionGrid& addSelectionGrid(
        const String& title, const Array<String>& texts, const SelectionGrid::OnChanged& onSelectionGrid, int initValue);
    void remove(const String& title);

    // findChild… looks on this page only, find… also on the pages that it leads to.
    Panel* findChildPanel(const String& title) const { return static_cast<Panel*>(findChild(title, kIsPanel)); }
    Window* findChildControl(const String& title) const { return findChild(title, kIsControl); }
    Panel* findPanel(const String& title) const { return static_cast<Panel*>(find(title, kIsPanel)); }
    Window* findControl(const String& title) const { return find(title, kIsControl); }

    void draw() override;

private:
    template <class W, class F>
    W& add(const Ref<W>& fresh, F setUp);
    Slider& addSliderOf(WindowType type, const String& title, const Slider::OnChanged& onSlider, float value, float a, float b);
    static constexpr bool kIsPanel = true, kIsControl = false;
    Window* findChild(const String& title, bool isPanel) const;
    Window* find(const String& title, bool isPanel) const;

    Array<Ref<Window>> mChildren{Array<Ref<Window>>(0)};
};

// Shows the page on top of those that the user has opened.
class Tab : public Object {
public:
    explicit Tab(const String& title);
    Panel& panel() const { return *mPanel; }
    Window& top() const { return *mStack.last(); }

    void push(Window& window);
    void pop();
    void clearStack() { mStack.resize(1); }
    Panel* findPanel(const String& title) const { return mPanel->Title == title ? mPanel.get() : mPanel->findPanel(title); }
    Window* findControl(const String& title) const { return mPanel->findControl(title); }

private:
    Ref<Panel> mPanel;
    Array<Ref<Window>> mStack;
};

}  // namespace RORUR::DebugMenu
