/*
 * Draws the debug menu and handles its input in the same pass: a widget with a value draws it,
 * gets back the new one and hands it to SetValue(), which calls the handler if the two differ. A
 * Tab holds a stack of pages, the last of which is open; Panel::draw() pushes a page when its
 * button is pressed and pops on "Back". Each child that a page adds gets a Parent, and by these
 * links a page finds the tab whose stack it changes.
 */
#include "tools/debug/Window.h"

#include "engine/Format.h"
#include "tools/debug/FitGUI.h"

namespace RORUR::DebugMenu {
namespace {

namespace FitGUI = Common::FitGUI;

constexpr int kDeepestStack = 16;
// By WindowType, as shares of the screen's height.
constexpr float kItemHeights[] = {.05f, .08f, .1f, .05f, .05f, .08f, .05f, .1f, .08f};

}  // namespace

Window& Window::getRoot() { return Parent ? Parent->getRoot() : *this; }

// A page within a page has no ParentTab of its own, so the way leads up to the root. The result is
// null for a tree that hangs in no tab, and callers must check for that.
Tab* Window::getTab() {
    auto* root = dynamic_cast<Panel*>(&getRoot());
    return root ? root->ParentTab.get() : nullptr;
}

String Window::getPath() const { return (Parent ? Parent->getPath() : String("")) + " / " + Title; }
// The table must follow the order of WindowType: Slider is number 5 and gets .08, thus 80 units
// when orgHeight is 1000.
float Window::ItemHeight() const { return kItemHeights[int(Type)] * FitGUI::reference().orgHeight; }

void Button::draw() {
    if (FitGUI::Button(Title, FitGUI::width(), ItemHeight())) onClick(*this);
}

void Label::draw() { FitGUI::Label(Title, FitGUI::width()); }
void Toggle::draw() { SetValue(FitGUI::Toggle(Value(), Title)); }

void Text::draw() {
    FitGUI::Label(Title, .25f * FitGUI::width());
    FitGUI::Beside();
    SetValue(FitGUI::TextField(Title, Value(), .7f * FitGUI::width()));
}

void Slider::setMinMax(float a, float b) {
    std::tie(minValue, maxValue) = std::minmax({a, b});
    bool hasNoRange = maxValue - minValue < .00001f;
    if (hasNoRange) maxValue = minValue + .0001f;  // a slider needs some way to go
}

void Slider::draw() {
    float w = FitGUI::width();
    bool hasText = Type == WindowType::SliderText;
    FitGUI::Label(Title, .2f * w);
    FitGUI::Beside();
    SetValue(FitGUI::HorizontalSlider(Title, Value(), minValue, maxValue, (hasText ? .63f : .75f) * w));
    if (!hasText) return;
    FitGUI::Beside();
    String shown = Format::text("{0:F2}", Value());
    String typed = FitGUI::TextField(Title + " value", shown, .1f * w);
    // Compared as text, since the field shows a rounded value: .333 appears as "0.33", and without
    // this check that would be written back as .33 at the next draw. Text that isn't a number
    // changes nothing.
    if (auto number = Format::toReal(typed); number && typed != shown) SetValue(float(*number));
}

void SelectionGrid::draw() {
    if (texts.empty()) return;
    FitGUI::Label(Title, FitGUI::width());
    int columns = texts.size();  // all in one row
    SetValue(FitGUI::SelectionGrid(Value(), texts, columns, ItemHeight()));
}

template <class W, class F>
W& Panel::add(const Ref<W>& fresh, F setUp) {
    auto isSame = [&](auto& child) { return child->Type == fresh->Type && child->Title == fresh->Title; };
    // The cast holds because each type belongs to one class, Slider having two of them. `fresh` is
    // dropped here and its setUp isn't run.
    if (auto* first = mChildren.find(isSame)) return static_cast<W&>(**first);
    fresh->Parent = this;
    setUp(*fresh);
    mChildren.add(fresh);
    return *fresh;
}

Panel& Panel::addPanel(const String& title, const OnDraw& onDraw) {
    return add(New<Panel>(title), [&](Panel& panel) { panel.onDraw = onDraw; });
}

Button& Panel::addButton(const String& title, const Callback<Window&>& onClick) {
    return add(New<Button>(title), [&](Button& button) { button.onClick = onClick; });
}

Label& Panel::addLabel(const String& title) {
    return add(New<Label>(title), [](Label&) {});
}

Toggle& Panel::addToggle(const String& title, const Toggle::OnChanged& onToggle, bool initValue) {
    Toggle& toggle = add(New<Toggle>(title), [&](Toggle& fresh) { fresh.onChanged = onToggle; });
    // Comes after add(), when the handler of a new toggle is in place and can hear of the change.
    toggle.SetValue(initValue);
    return toggle;
}

Text& Panel::addText(const String& title, const Text::OnChanged& onValueChanged, const String& initValue) {
    Text& text = add(New<Text>(title), [&](Text& fresh) { fresh.onChanged = onValueChanged; });
    text.SetValue(initValue);
    return text;
}

Slider& Panel::addSliderOf(
    WindowType type, const String& title, const Slider::OnChanged& onSlider, float value, float a, float b) {
    Slider& slider = add(New<Slider>(title, type), [&](Slider& fresh) {
        // The range must stand before SetValue() limits the value by it: 12 in a range from 0 to
        // 10 becomes 10. A slider that exists already keeps its range.
        fresh.setMinMax(a, b);
        fresh.onChanged = onSlider;
    });
    slider.SetValue(value);
    return slider;
}

Slider& Panel::addSlider(
    const String& title, const Slider::OnChanged& onSlider, float initValue, float minValue, float maxValue) {
    return addSliderOf(WindowType::Slider, title, onSlider, initValue, minValue, maxValue);
}

Slider& Panel::addSliderText(
    const String& title, const Slider::OnChanged& onSlider, float initValue, float minValue, float maxValue) {
    return addSliderOf(WindowType::SliderText, title, onSlider, initValue, minValue, maxValue);
}

SelectionGrid& Panel::addSelectionGrid(
    const String& title, const Array<String>& texts, const SelectionGrid::OnChanged& onSelectionGrid, int initValue) {
    auto& grid = add(New<SelectionGrid>(title), [&](SelectionGrid& fresh) { fresh.onChanged = onSelectionGrid; });
    // Must come before SetValue(), which limits the value by the number of texts: with the list
    // still empty, 2 would become 0. Unlike the handler, the texts are renewed for a grid that
    // exists already.
    grid.texts = texts;
    grid.SetValue(initValue);
    return grid;
}

void Panel::remove(const String& title) {
    if (auto* child = mChildren.find([&](auto& child) { return child->Title == title; }))
        mChildren.removeAt(int(child - mChildren.begin()));
    if (Tab* tab = getTab()) tab->clearStack();  // the page that is gone may be open
}

Window* Panel::findChild(const String& title, bool isPanel) const {
    auto* found =
        mChildren.find([&](auto& child) { return (child->Type == WindowType::Panel) == isPanel && child->Title == title; });
    return found ? found->get() : nullptr;
}

Window* Panel::find(const String& title, bool isPanel) const {
    // This page's own children come first. Then each page below is searched to its full depth
    // before the next, so the earlier branch wins when titles repeat.
    if (Window* found = findChild(title, isPanel)) return found;
    for (auto& child : mChildren) {
        auto panel = child.as<Panel>();
        Window* found = panel ? panel->find(title, isPanel) : nullptr;
        if (found) return found;
    }
    return nullptr;
}

void Panel::draw() {
    Tab* tab = getTab();
    float w = FitGUI::width();
    bool goesBack = FitGUI::Button("Back", .333f * w, ItemHeight());
    FitGUI::Beside();
    bool goesToTop = FitGUI::Button("Top", .333f * w, ItemHeight());
    // Both buttons are drawn before either acts, and the return keeps the rest of a page that has
    // just been left from being drawn.
    if (tab && goesBack) return tab->pop();
    if (tab && goesToTop) return tab->clearStack();

    FitGUI::Label(getPath(), w);
    for (auto& child : mChildren.copy()) {  // a handler may add or remove some
        if (child->Type != WindowType::Panel) {
            child->draw();
            continue;
        }
        bool isPressed = FitGUI::Button(child->Title, w, ItemHeight());
        if (isPressed && tab) return tab->push(*child);
    }
    onDraw(*this);
}

// mStack is filled from mPanel, so mPanel must stay declared before it. This first page remains in
// the stack for good, which top() relies on.
Tab::Tab(const String& title) : mPanel(New<Panel>(title)), mStack{mPanel} { mPanel->ParentTab = this; }

// The first page is one of the 16, so 15 more can be opened above it; a press beyond that does
// nothing.
void Tab::push(Window& window) {
    if (mStack.size() < kDeepestStack) mStack.add(&window);
}

void Tab::pop() { mStack.resize(std::max(mStack.size() - 1, 1)); }

}  // namespace RORUR::DebugMenu
