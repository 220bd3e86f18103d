#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

class Label;

// Base of the controls: can be switched off, and shows its state.
class Selectable : public engine::Visual {
public:
    enum class State : uint8_t { Normal, Highlighted, Pressed, Disabled };  // nothing gets Highlighted: fingers don't hover
    enum class Transition : uint8_t { None, ColorTint, Animation };
    struct Colors {
        Color normal, highlighted, pressed = {.8f, .8f, .8f, 1}, disabled = {1, 1, 1, .4f};
    };
    struct Triggers {
        String normal = "Normal", highlighted = "Highlighted", pressed = "Pressed", disabled = "Disabled";
    };

    bool interactable() const { return mInteractable; }
    void SetInteractable(bool interactable);
    bool usable() const;  // a tap works: it is on, isn't what is chosen already, and no group above it is off
    bool groupsAllowInput() const;
    void FakeInteractable(bool interactable);  // looks on or off, and works all the same
    State state() const;
    Transition transition() const { return mTransition; }
    void SetTransition(Transition transition);
    const Colors& colors() const { return mColors; }
    void SetColors(const Colors& colors);
    const Triggers& animationTriggers() const { return mTriggers; }
    void SetAnimationTriggers(const Triggers& triggers) { mTriggers = triggers; }
    Graphic* targetGraphic() const { return mTargetGraphic; }
    void SetTargetGraphic(Graphic* graphic);

    void Begin(engine::DrawList& list) const override;  // fades all of it with the alpha of its state's colour
    void End(engine::DrawList& list) const override;
    void OnEnable() override { show(); }
    void OnDisable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void CopyFrom(const Component& other) override;

protected:
    virtual void show();      // takes on the look of its state
    bool mIsCurrent = false;  // whether it stands for what is chosen already: see Captioned::SetCurrent()
    ELEMENT(Graphic, mTargetGraphic);

private:
    friend class GroupAlpha;  // a group switches all controls below it
    Colors mColors;
    Triggers mTriggers;
    Color mTint;  // the colour of its present state
    Transition mTransition = Transition::ColorTint;
    bool mInteractable = true, mPressed = false, mLooksOff = false;
};

// A control with words on it.
class Captioned : public Selectable {
public:
    String text() const;
    void SetText(const String& text);
    Label* label() const { return mLabel; }
    // Marks it as what is chosen already, such as "In use": cream with a golden edge, and nobody can tap it.
    void SetCurrent(bool current);

protected:
    ELEMENT(Label, mLabel);

private:
    Handle<Node> mCurrentGround;  // made when it is first needed; shown while the control is current
    Color mUsualColor;            // the colour of its words while it isn't current
};

class Button : public Captioned {
public:
    Callback<> onClick;
    void OnPointerClick(PointerEvent& event) override;
};

class Toggle;

// At most one of its toggles is on. A tap can't switch that one off, unless `allowSwitchOff` is set.
class ToggleGroup : public Component {
public:
    bool allowSwitchOff = false;
    const std::vector<Toggle*>& toggles() const { return mToggles; }  // the active toggles
    void CopyFrom(const Component& other) override;

private:
    friend class Toggle;
    std::vector<Toggle*> mToggles;
};

// A control that is on or off.
class Toggle : public Captioned {
public:
    Callback<bool> onValueChanged;
    bool isOn() const { return mIsOn; }
    void SetIsOn(bool on);
    // Doesn't call its onValueChanged. If another toggle of the group goes off for it, that one does call its own.
    void SetIsOnWithoutNotify(bool on);
    ToggleGroup* group() const { return mGroup; }
    void SetGroup(ToggleGroup* group);

    void OnEnable() override;
    void OnDisable() override;
    void OnPointerClick(PointerEvent& event) override;
    void CopyFrom(const Component& other) override;

protected:
    void show() override;
    ELEMENT(Graphic, mCheckmark);  // seen while it is on
    ELEMENT(ToggleGroup, mGroup);

private:
    bool mIsOn = false;
};
