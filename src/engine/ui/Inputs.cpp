#include "engine/ui/Inputs.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Template.h"

#include <unicode/uchar.h>
#include <unicode/unorm2.h>
#include <algorithm>
#include <cmath>

WIDGET(Slider)
WIDGET(InputField)
WIDGET(DropDown)

void Slider::SetValue(float value) {
    float before = mValue;
    SetValueWithoutNotify(value);
    if (mValue != before) onValueChanged(mValue);
}

void Slider::SetValueWithoutNotify(float value) {
    mValue = std::clamp(wholeNumbers ? std::round(value) : value, minValue, std::max(minValue, maxValue));
    show();
}

float Slider::normalizedValue() const { return maxValue > minValue ? (mValue - minValue) / (maxValue - minValue) : 0; }

void Slider::show() {
    Selectable::show();
    float share = normalizedValue();
    if (mFill) mFill->SetAnchorMax({share, 1});
    if (mHandle) {
        mHandle->SetAnchorMin({share, .5f});
        mHandle->SetAnchorMax({share, .5f});
    }
}

float Slider::shareAt(Vec2 point) const {
    Rect area = mArea->rect();
    float x = (mArea->world().inverse() * Vec3(point)).x - area.x;
    return x / std::max(area.width, 1.0f);
}

void Slider::followFinger(PointerEvent& event) {
    if (!usable() || !mArea) return;
    float share = std::clamp(shareAt(event.position) - mGrip, 0.0f, 1.0f);
    SetValue(minValue + (maxValue - minValue) * share);
}

void Slider::OnEnable() { show(); }
void Slider::OnInitializePotentialDrag(PointerEvent& event) { event.useDragThreshold = false; }
void Slider::OnDrag(PointerEvent& event) { followFinger(event); }

// Whoever takes hold of the handle doesn't move it yet. Elsewhere, the handle comes to the finger.
void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    bool holdsHandle = mHandle && event.hit.get() == mHandle.get();
    mGrip = holdsHandle ? shareAt(event.position) - normalizedValue() : 0;
    followFinger(event);
}

void Slider::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const Slider&>(other);
    minValue = from.minValue;
    maxValue = from.maxValue;
    wholeNumbers = from.wholeNumbers;
    mValue = from.mValue;
}

// As many of the letters as the field takes. A field with a width limit takes no emoji, and counts a letter of ASCII as one and any
// other as two.
std::u32string InputField::fitting(const std::u32string& letters) const {
    std::u32string taken;
    int width = 0;
    for (char32_t letter : letters) {
        bool isRare = letter >= 0x10000;
        if (widthLimit > 0 && isRare) continue;
        width += letter < 0x80 ? 1 : 2;
        if (widthLimit > 0 && width > widthLimit) break;
        if (characterLimit > 0 && int(taken.size()) == characterLimit) break;
        taken += letter;
    }
    return taken;
}

void InputField::SetText(const String& text) {
    std::u32string letters = fitting(Format::codePoints(text));
    mCaret = std::min(mCaret, int(letters.size()));
    String cut = Format::utf8(letters);
    if (cut == mText) return;
    mText = cut;
    show();
    onValueChanged(mText);
}

std::u32string InputField::shownText() const {
    std::u32string letters = Format::codePoints(mText);
    letters.insert(size_t(mCaret), mComposed);
    return password ? std::u32string(letters.size(), U'•') : letters;
}

void InputField::show() {
    Selectable::show();
    if (mLabel) mLabel->SetText(Format::utf8(shownText()));
    if (mPlaceholder) mPlaceholder->SetActive(mText.empty() && !mFocused);
}

void InputField::Focus() {
    if (!usable()) return;
    if (!mFocused) mTextBefore = mText;
    mFocused = true;
    mIsAllChosen = false;
    placeCaret(int(Format::codePoints(mText).size()));
    Input::SetTypist(this);
    show();
}

void InputField::OnPointerClick(PointerEvent& event) {
    if (!mComposed.empty()) return;  // somebody has typed while he held the button, and goes on where he is
    if (!usable() && opener) return opener->OnPointerClick(event);
    Focus();
    if (!mFocused || !mLabel) return;

    // The caret goes to the place nearest to the tap.
    Rect box = mLabel->node().rect();
    Vec2 tap = (mLabel->node().world().inverse() * Vec3(event.position)).xy() - Vec2{box.x, box.y};
    auto distance = [tap](const Rect& place) { return (place.center() - tap).length(); };
    auto all = caretPlaces();
    placeCaret(int(std::ranges::min_element(all, {}, distance) - all.begin()));
}

// The caret is seen wherever it comes to, and blinks while it stays there.
void InputField::placeCaret(int place) {
    mCaret = place;
    mCaretPlaced = Clock::unscaledTime();
}

void InputField::replace(int from, int to, const std::u32string& by) {
    std::u32string letters = Format::codePoints(mText);
    letters.replace(size_t(from), size_t(to - from), by);
    mIsAllChosen = false;
    placeCaret(from + int(by.size()));  // first: if onValueChanged shortens the text, the caret has to move with it
    SetText(Format::utf8(letters));
}

// What a pasted text may hold unseen: line feeds, and the marks that join several emoji into one.
static bool isUnseen(char32_t letter) {
    auto code = UChar32(letter);
    return u_iscntrl(code) || u_hasBinaryProperty(code, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// Some programs copy "ś" as "s" and an accent, and some keyboards type it so. Only together do the two have a shape in the fonts, and
// count as one letter.
static std::u32string joinAccents(const std::u32string& letters) {
    UErrorCode ignored = U_ZERO_ERROR;
    const UNormalizer2* rules = unorm2_getNFCInstance(&ignored);

    std::u32string joined;
    for (char32_t letter : letters) {
        UChar32 both = joined.empty() ? U_SENTINEL : unorm2_composePair(rules, UChar32(joined.back()), UChar32(letter));
        if (both >= 0) joined.back() = char32_t(both);
        else joined += letter;
    }
    return joined;
}

// A full field takes no more, and loses nothing: what is typed is measured as if it stood last, and then goes to the caret.
void InputField::OnType(const String& text) {
    if (!mComposed.empty()) OnCompose({});
    std::u32string rest = Format::codePoints(mText);
    int to = mIsAllChosen ? int(rest.size()) : mCaret;

    // The letter before the caret is typed once more, since an accent may join it.
    int from = mIsAllChosen ? 0 : std::max(to - 1, 0);
    std::u32string again = mIsAllChosen ? U"" : rest.substr(size_t(from), size_t(to - from));
    rest.erase(size_t(from), size_t(to - from));

    std::u32string typed = joinAccents(again + Format::codePoints(text));
    std::erase_if(typed, isUnseen);
    std::u32string all = fitting(rest + typed);
    if (all.size() > rest.size()) replace(from, to, all.substr(rest.size()));
}

void InputField::OnKey(Key key) {
    if (key == Key::Enter) return Input::SetTypist(nullptr);
    if (key == Key::Back) {
        // The key ends the typing. The screen gets it too, and closes, unless that would lose what has been typed.
        bool isUnchanged = mText == mTextBefore && mComposed.empty();
        if (isUnchanged) Input::key(key);  // comes in the next frame, when the field no longer types
        return Input::SetTypist(nullptr);
    }

    int count = int(Format::codePoints(mText).size());
    bool wasAllChosen = mIsAllChosen;
    bool isErasing = key == Key::Erase || key == Key::Delete;
    mIsAllChosen = key == Key::All && count > 0;

    if (isErasing && wasAllChosen) replace(0, count, U"");
    else if (key == Key::Erase && mCaret > 0) replace(mCaret - 1, mCaret, U"");
    else if (key == Key::Delete && mCaret < count) replace(mCaret, mCaret + 1, U"");
    else if (key == Key::Home || (key == Key::Left && wasAllChosen)) placeCaret(0);
    else if (key == Key::End || key == Key::All || (key == Key::Right && wasAllChosen)) placeCaret(count);
    else if (key == Key::Left) placeCaret(std::max(mCaret - 1, 0));
    else if (key == Key::Right) placeCaret(std::min(mCaret + 1, count));
}

void InputField::OnCompose(const Composition& composition) {
    if (mIsAllChosen && !composition.text.empty()) replace(0, int(Format::codePoints(mText).size()), U"");
    mComposed = Format::codePoints(composition.text);
    int count = int(mComposed.size());
    mComposedCaret = composition.caret < 0 ? count : std::min(composition.caret, count);
    mComposedChosen = std::clamp(composition.chosen, 0, count - mComposedCaret);
    placeCaret(mCaret);  // it stays where it is, but is seen while letters come
    show();
}

void InputField::OnLeave() {
    if (!mComposed.empty()) OnType(Format::utf8(mComposed));
    mFocused = mIsAllChosen = false;
    show();
    onEndEdit(mText);
}

void InputField::OnDisable() {
    if (mFocused) Input::SetTypist(nullptr);
    Selectable::OnDisable();
}

// Where the caret can stand in the box of the label: before each letter, and behind the last one.
std::vector<Rect> InputField::caretPlaces() const {
    constexpr float kWidth = 2, kUsualHeight = 34;
    const TextLayout& layout = mLabel->layout();
    const auto& glyphs = layout.glyphs;

    TextStyle style = mLabel->style();
    style.size = layout.fontSize;
    float space = engine::preferredWidth(" ", style);  // spaces have no glyph

    Rect caret = {0, (mLabel->node().rect().height - kUsualHeight) / 2, kWidth, kUsualHeight};
    if (!glyphs.empty()) caret = {0, glyphs[0].place.y, kWidth, glyphs[0].place.height};

    std::vector<Rect> all = {caret};
    int next = 0;
    int count = int(shownText().size());
    for (int index = 0; index < count; ++index) {
        bool isDrawn = next < glyphs.size() && glyphs[next].character == index;
        if (isDrawn) {
            const Rect& place = glyphs[next].place;
            caret = {place.right(), place.y, kWidth, place.height};
            ++next;
        } else {
            caret.x += space;
        }
        all.push_back(caret);
    }

    // Letters that are cut off lie beyond the field. There, the caret stays at its edge.
    float edge = mLabel->node().rect().width;
    for (Rect& place : all) place.x = std::min(place.x, edge);
    return all;
}

// The caret's place on the canvas, which an input method asks for. What draws the caret needs its place in the field instead.
Rect InputField::caret() const {
    if (!mLabel) return {};
    const Node& label = mLabel->node();
    Rect box = label.rect();
    Rect place = caretPlaces()[size_t(mCaret + mComposedCaret)];
    Vec2 low = (label.world() * Vec3(box.x + place.x, box.y + place.y)).xy();
    Vec2 high = (label.world() * Vec3(box.x + place.right(), box.y + place.top())).xy();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void InputField::End(engine::DrawList& list) const {
    if (mFocused && mLabel) {
        Rect box = mLabel->node().rect();
        Vec2 corner = mLabel->node().localPosition().xy() + Vec2{box.x, box.y};
        Vec2 textSize = mLabel->layout().size;

        // What is being composed is underlined, and the chosen part of it more heavily.
        auto places = caretPlaces();
        auto underline = [&](int from, int count, float height) {
            Rect first = places[size_t(from)];
            float width = places[size_t(from + count)].x - first.x;
            list.fill({corner.x + first.x, corner.y + first.y - height, width, height}, mLabel->color());
        };
        int caretAt = mCaret + mComposedCaret;
        if (!mComposed.empty()) underline(mCaret, int(mComposed.size()), 2);
        if (mComposedChosen > 0) underline(caretAt, mComposedChosen, 5);

        Rect place = places[size_t(caretAt)];
        bool isLit = std::fmod(Clock::unscaledTime() - mCaretPlaced, 1.0) < .5;
        Rect chosen = {corner.x, corner.y + (box.height - textSize.y) / 2, std::min(textSize.x, box.width), textSize.y};
        Rect caret = {corner.x + place.x, corner.y + place.y, place.width, place.height};
        if (mIsAllChosen) list.fill(chosen, palette::faded(palette::kAccent, .3f));
        else if (isLit && !mComposedChosen) list.fill(caret, mLabel->color());
    }
    Selectable::End(list);
}

void InputField::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const InputField&>(other);
    characterLimit = from.characterLimit;
    widthLimit = from.widthLimit;
    password = from.password;
    mText = from.mText;
}

namespace {

constexpr int kOverAll = 32000;  // the sorting order of a canvas that lies over all others
constexpr float kAnyWidth = -1;  // in place of a width

struct Choice : Component {
    ELEMENT(Toggle, mToggle, entry);
};

// Lies over everything until somebody chooses. A tap beside it closes it, and so does the back key, which it gets as a Typist.
struct Choices : Component, Typist {
    ELEMENT(List<Choice>, mList);

    // Keeps taps away until the list has come in, or the second of a double tap would choose the row below the finger.
    void OnStart() override {
        mCover = &engine::kit::stretched(node(), "Cover");
        mCover->AddComponent<Image>()->SetColor(palette::kNothing);  // unseen, but it catches taps
    }
    void Open() {
        mCover->Destroy();
        node().AddComponent<Button>()->onClick = bind(this, &Choices::Close);  // a tap beside the list
    }
    void Close() {
        Input::SetTypist(nullptr);
        node().GetComponent<Animator>()->SetBool("MenuOut", true);
    }
    bool OnMessage(const String& method, const String&) override {
        if (method == "AnimInEnd") Open();
        else if (method == "AnimOutEnd") node().Destroy();
        return true;
    }

    void OnType(const String&) override {}
    void OnKey(Key key) override {
        if (key == Key::Back) Close();
    }
    void OnLeave() override {}

private:
    Node* mCover = nullptr;
};

}  // namespace

void DropDown::SetOptions(const Array<String>& options) {
    mOptions = options;
    SetText(mOptions.get(mValue));
}

void DropDown::SetValue(int value) {
    value = std::clamp(value, 0, std::max(mOptions.size() - 1, 0));
    SetText(mOptions.get(value));
    if (value == mValue) return;
    mValue = value;
    onValueChanged(value);
}

void DropDown::OnPointerClick(PointerEvent&) {
    if (!usable() || mOpenList) return;

    auto* choices = CreateFromTemplate<Choices>("Choices", Look::Dialog);
    mOpenList = &choices->node();
    choices->node().GetComponent<Canvas>()->SetSortingOrder(kOverAll);
    Input::SetTypist(choices);

    choices->mList.Show(mOptions, bind(this, [this, choices](Choice& row, String& option, int index) {
        row.mToggle->SetText(option);
        row.mToggle->SetIsOnWithoutNotify(index == mValue);
        row.mToggle->onValueChanged = bind(this, [this, choices, index] {
            SetValue(index);
            choices->mList->Refresh();  // marks the new row, which is still seen while the list goes away
            choices->Close();
        });
    }));

    // As high as all rows together, if there is room.
    choices->mList->node().GetComponent<LayoutElement>()->SetPreferred(
        {kAnyWidth, choices->mList->scroll()->content()->rect().height});
    choices->mList->ScrollTo(mValue);
}

void DropDown::OnDisable() {
    if (mOpenList) mOpenList->Destroy();
    Selectable::OnDisable();
}

void DropDown::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const DropDown&>(other);
    mOptions = from.mOptions;
    mValue = from.mValue;
}
