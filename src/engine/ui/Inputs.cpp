#include "engine/ui/Inputs.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Template.h"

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

void Slider::follow(PointerEvent& event) {
    if (!usable() || !mArea) return;
    Rect area = mArea->rect();
    float x = (mArea->world().inverse() * Vec3(event.position)).x - area.x;
    SetValue(minValue + (maxValue - minValue) * std::clamp(x / std::max(area.width, 1.0f), 0.0f, 1.0f));
}

void Slider::OnEnable() { show(); }
void Slider::OnInitializePotentialDrag(PointerEvent& event) { event.useDragThreshold = false; }
void Slider::OnDrag(PointerEvent& event) { follow(event); }

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    follow(event);
}

void Slider::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const Slider&>(other);
    minValue = from.minValue;
    maxValue = from.maxValue;
    wholeNumbers = from.wholeNumbers;
    mValue = from.mValue;
}

void InputField::SetText(const String& text) {
    std::u32string characters = Format::codePoints(text);
    if (characterLimit > 0 && int(characters.size()) > characterLimit) characters.resize(size_t(characterLimit));
    String cut = Format::utf8(characters);
    if (cut == mText) return;
    mText = cut;
    show();
    onValueChanged(mText);
}

void InputField::show() {
    Selectable::show();
    size_t count = Format::codePoints(mText).size();
    if (mLabel) mLabel->SetText(password ? Format::utf8(std::u32string(count, U'•')) : std::string(mText));
    if (mPlaceholder) mPlaceholder->SetActive(mText.empty() && !mFocused);
}

void InputField::Focus() {
    if (!usable()) return;
    mFocused = true;
    Input::SetTypist(this);
    show();
}

void InputField::OnType(const String& text) { SetText(mText + text); }

void InputField::OnKey(Key key) {
    std::u32string characters = Format::codePoints(mText);
    if (key == Key::Erase && !characters.empty()) {
        characters.pop_back();
        SetText(Format::utf8(characters));
    }
    if (key == Key::Enter && multiLine) SetText(mText + "\n");
    else if (key == Key::Enter) Input::SetTypist(nullptr);
}

void InputField::OnLeave() {
    mFocused = false;
    show();
    onEndEdit(mText);
}

void InputField::OnDisable() {
    if (mFocused) Input::SetTypist(nullptr);
    Selectable::OnDisable();
}

void InputField::End(engine::DrawList& list) const {
    if (mFocused && mLabel && std::fmod(Clock::unscaledTime(), 1.0) < .5) {
        const TextLayout& layout = mLabel->layout();
        Rect box = mLabel->node().rect();
        Vec2 corner = mLabel->node().localPosition().xy() + Vec2{box.x, box.y};
        Rect last = layout.glyphs.empty() ? Rect{0, (box.height - 34) / 2, 0, 34} : layout.glyphs.last().place;
        list.fill({corner.x + last.right() + 2, corner.y + last.y, 2, last.height}, mLabel->color());
    }
    Selectable::End(list);
}

void InputField::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const InputField&>(other);
    characterLimit = from.characterLimit;
    multiLine = from.multiLine;
    password = from.password;
    mText = from.mText;
}

namespace {

constexpr int kOverAll = 32000;

struct Choice : Component {
    ELEMENT(Toggle, mToggle, entry);
};

struct Choices : Component {
    ELEMENT(List<Choice>, mList);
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
    if (!usable() || mOpened) return;

    auto* choices = CreateFromTemplate<Choices>("Choices", Look::Dialog);
    mOpened = &choices->node();
    choices->node().GetComponent<Canvas>()->SetSortingOrder(kOverAll);
    choices->node().AddComponent<Button>()->onClick =
        bind(choices, [choices] { choices->node().Destroy(); });  // a tap beside the list closes it

    choices->mList.Show(mOptions, bind(this, [this](Choice& row, String& option, int index) {
        row.mToggle->SetText(option);
        row.mToggle->SetIsOnWithoutNotify(index == mValue);
        row.mToggle->onValueChanged = bind(this, [this, index] {
            SetValue(index);
            mOpened->Destroy();
        });
    }));

    choices->mList->node().GetComponent<LayoutElement>()->SetPreferred({-1, choices->mList->scroll()->content()->rect().height});
    choices->mList->ScrollTo(mValue);
}

void DropDown::OnDisable() {
    if (mOpened) mOpened->Destroy();
    Selectable::OnDisable();
}

void DropDown::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    auto& from = static_cast<const DropDown&>(other);
    mOptions = from.mOptions;
    mValue = from.mValue;
}
