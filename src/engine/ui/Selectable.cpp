#include "engine/ui/Selectable.h"

#include "engine/Node.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/Skin.h"

WIDGET(Selectable)
WIDGET(Button)
WIDGET(Toggle)
WIDGET(ToggleGroup)

void Selectable::SetInteractable(bool interactable) {
    mInteractable = interactable;
    show();
}

void Selectable::FakeInteractable(bool interactable) {
    mLooksOff = !interactable;
    show();
}

bool Selectable::usable() const { return mInteractable && !mIsCurrent && running() && groupsAllowInput(); }

bool Selectable::groupsAllowInput() const {
    for (const Node* n = &node(); n; n = n->parent())
        if (auto* group = n->GetComponent<GroupAlpha>(); group && !group->interactable()) return false;
    return true;
}

Selectable::State Selectable::state() const {
    if (!usable()) return State::Disabled;
    return mPressed ? State::Pressed : State::Normal;
}

void Selectable::SetTransition(Transition transition) {
    mTransition = transition;
    show();
}

void Selectable::SetColors(const Colors& colors) {
    mColors = colors;
    show();
}

void Selectable::SetTargetGraphic(Graphic* graphic) {
    mTargetGraphic.bind(graphic ? &graphic->node() : nullptr);
    show();
}

void Selectable::show() {
    if (!running()) return;
    State look = state();
    if (mIsCurrent) look = State::Normal;  // it can't be tapped, but doesn't look switched off
    if (mLooksOff) look = State::Disabled;

    int index = int(look);  // in the two lists below
    if (mTransition == Transition::Animation) {
        const String* triggers[] = {&mTriggers.normal, &mTriggers.highlighted, &mTriggers.pressed, &mTriggers.disabled};
        if (auto* animator = node().GetComponent<Animator>()) animator->SetTrigger(*triggers[index]);
    }
    const Color colors[] = {mColors.normal, mColors.highlighted, mColors.pressed, mColors.disabled};
    mTint = mTransition == Transition::ColorTint ? colors[index] : Color();
    if (mTargetGraphic) mTargetGraphic->SetTint({mTint.r, mTint.g, mTint.b, 1});  // Begin() applies the alpha, to all of it
}

void Selectable::Begin(engine::DrawList& list) const { list.pushAlpha(mTint.a); }
void Selectable::End(engine::DrawList& list) const { list.popAlpha(); }

void Selectable::OnDisable() { mPressed = false; }

void Selectable::OnPointerDown(PointerEvent&) {
    mPressed = true;
    show();
}

void Selectable::OnPointerUp(PointerEvent&) {
    mPressed = false;
    show();
}

// mTargetGraphic is an element: Node::Clone() links it to the graphic in the copy. mIsCurrent and mLooksOff are left out:
// they are set on single controls, and never on the template from which these are copied.
void Selectable::CopyFrom(const Component& other) {
    auto& from = static_cast<const Selectable&>(other);
    mColors = from.mColors;
    mTriggers = from.mTriggers;
    mTransition = from.mTransition;
    mInteractable = from.mInteractable;
}

String Captioned::text() const { return mLabel ? mLabel->text() : String(); }
void Captioned::SetText(const String& text) { mLabel->SetText(text); }

void Captioned::SetCurrent(bool current) {
    if (current == mIsCurrent) return;
    mIsCurrent = current;
    if (!mCurrentGround) mCurrentGround = &engine::skin::currentGround(node());
    mCurrentGround->SetActive(current);
    if (current) mUsualColor = mLabel->style().color;
    mLabel->SetColor(current ? palette::kInk : mUsualColor);
    show();
}

void Button::OnPointerClick(PointerEvent&) {
    if (usable()) onClick();
}

void Toggle::SetIsOn(bool on) {
    if (mIsOn == on) return;
    SetIsOnWithoutNotify(on);
    onValueChanged(on);
}

void Toggle::SetIsOnWithoutNotify(bool on) {
    mIsOn = on;
    show();
    if (!on || !mGroup || !running()) return;
    // A copy: what is done when another toggle goes off may take toggles out of the group.
    for (Toggle* other : std::vector(mGroup->toggles()))
        if (other != this) other->SetIsOn(false);
}

// A group knows its active toggles only: one that is inactive now joins it in OnEnable().
void Toggle::SetGroup(ToggleGroup* group) {
    if (mGroup && running()) std::erase(mGroup->mToggles, this);
    mGroup.bind(group ? &group->node() : nullptr);
    if (mGroup && running()) mGroup->mToggles.push_back(this);
}

void Toggle::OnEnable() {
    if (mGroup) mGroup->mToggles.push_back(this);
    Selectable::OnEnable();
}

void Toggle::OnDisable() {
    if (mGroup) std::erase(mGroup->mToggles, this);
    Selectable::OnDisable();
}

void Toggle::OnPointerClick(PointerEvent&) {
    bool lastOfGroup = mIsOn && mGroup && !mGroup->allowSwitchOff;
    if (usable() && !lastOfGroup) SetIsOn(!mIsOn);
}

void Toggle::show() {
    Selectable::show();
    if (mCheckmark) mCheckmark->SetActive(mIsOn);
}

void Toggle::CopyFrom(const Component& other) {
    Selectable::CopyFrom(other);
    mIsOn = static_cast<const Toggle&>(other).mIsOn;
}

void ToggleGroup::CopyFrom(const Component& other) { allowSwitchOff = static_cast<const ToggleGroup&>(other).allowSwitchOff; }
