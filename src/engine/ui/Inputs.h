#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/Selectable.h"

// A number between two limits, chosen by finger.
class Slider : public Selectable {
public:
    Callback<float> onValueChanged;
    float minValue = 0, maxValue = 1;
    bool wholeNumbers = false;

    float value() const { return mValue; }
    void SetValue(float value);
    void SetValueWithoutNotify(float value);
    float normalizedValue() const;

    void OnEnable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnInitializePotentialDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void CopyFrom(const Component& other) override;

protected:
    void show() override;
    ELEMENT(Node, mArea);  // the room in which the handle moves
    ELEMENT(Node, mFill);
    ELEMENT(Node, mHandle);

private:
    float shareAt(Vec2 point) const;
    void followFinger(PointerEvent& event);
    float mValue = 0;
    float mGrip = 0;  // how far the finger is from the middle of the handle, as a share of the slider
};

// A line of text that people type.
class InputField : public Selectable, public Typist {
public:
    Callback<const String&> onValueChanged, onEndEdit;
    int characterLimit = 0;  // 0 for no limit
    // The limit of a name, in whose width all but the plainest letters count twice; 0 for no limit. Where it is set, letters from
    // U+10000 on can't be typed: most emoji, and some rare kanji.
    int widthLimit = 0;
    bool password = false;
    Handle<Button> opener;  // the button that allows typing; until then, a tap on the field counts as one on that button

    const String& text() const { return mText; }
    void SetText(const String& text);
    void Focus();  // the caret stands at the end

    void OnPointerClick(PointerEvent& event) override;
    void OnDisable() override;
    void OnType(const String& text) override;
    void OnCompose(const Composition& composition) override;
    void OnKey(Key key) override;
    void OnLeave() override;
    Rect caret() const override;
    void End(engine::DrawList& list) const override;  // draws the caret, or marks the text that is chosen
    void CopyFrom(const Component& other) override;

protected:
    void show() override;
    ELEMENT(Label, mLabel);
    ELEMENT(Label, mPlaceholder);

private:
    std::u32string fitting(const std::u32string& letters) const;
    std::u32string shownText() const;
    std::vector<Rect> caretPlaces() const;
    void replace(int from, int to, const std::u32string& by);
    void placeCaret(int place);

    String mText;
    String mTextBefore;        // what stood there when the typing began
    std::u32string mComposed;  // what an input method is composing, shown where it will be typed
    int mComposedCaret = 0;    // how many of its letters stand before the caret
    int mComposedChosen = 0;   // how many behind the caret are being exchanged for others
    int mCaret = 0;            // how many letters stand before the caret
    double mCaretPlaced = 0;   // when the caret came to its place
    bool mFocused = false, mIsAllChosen = false;
};

// One of several texts, chosen from a list that opens over the screen.
class DropDown : public Captioned {
public:
    Callback<int> onValueChanged;

    const Array<String>& options() const { return mOptions; }
    void SetOptions(const Array<String>& options);
    int value() const { return mValue; }
    void SetValue(int value);

    void OnPointerClick(PointerEvent& event) override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;

private:
    Array<String> mOptions{Array<String>(0)};
    int mValue = 0;
    Handle<Node> mOpenList;
};
