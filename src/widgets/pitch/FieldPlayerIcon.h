#pragma once

#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::Organization {

// What the icons on a pitch tell. A user goes through those before MAX; LevelUp is for after a match.
enum class FieldDisplayMode { Condition, Face, PlayStyle, Tactics, NationalFlag, Club, MAX, LevelUp };

// A player on the pitch or its bench, or a free place there.
class FieldPlayerIcon : public Common::UI::PlayerDetailShield {
public:
    static constexpr Vec2 kSize = {118, 102};               // in units of the pitch
    struct UpdateArgument {
        Full mDetail;
        FieldDisplayMode mDisplayMode = FieldDisplayMode::Condition;
        bool mCanEnhance = false;
        ExtraInfo mExtraInfo = {};
        bool mIsNoReactWhenEmpty = false;
    };
    void UpdateContents(const UpdateArgument& argument);
    void SwitchDisplay(FieldDisplayMode mode);
    const Full& GetDetailData() const { return mShown.mDetail; }
    const ExtraInfo& GetExtraInfo() const { return mShown.mExtraInfo; }
    bool IsEmpty() const;
    Vec2 mPlace;                                            // where he belongs, while he is somewhere else
    void SetEnableDraw(bool isEnabled);                     // or dimmed

    // ---- What is special about him in this team

    enum FComboEffectType : uint8_t { None, NotClear, Clear, AllClear, PolClear };
    void SetFormationComboEffect(FComboEffectType type) { mFCombo = type; }
    enum Mark : uint8_t { Assistant, Policy, OffenceKeyman, DefenceKeyman, CombinationHolder, AreaHolder };
    void SetMark(Mark mark, bool isActive);
    enum Ability : uint8_t { Lane, Combination, Area };
    void PlayEffect(Ability ability, bool isOwner);         // his, or it reaches him; until it is stopped
    void StopEffect(Ability ability) { mEffects[ability] = {}; }

    void Begin(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;

protected:
    Vec2 size() const override { return kSize; }
    const Spot& spot(int part) const override;
    bool IsOnPitch() const override { return true; }

private:
    struct Effect {
        bool isOn = false, isOwner = false;
        double since = 0;
    };
    void showEmpty();
    UpdateArgument mShown;
    Effect mEffects[3];
    FComboEffectType mFCombo = None;
    uint8_t mMarks = 0;
    bool mIsDimmed = false;
};

}  // namespace Palvo::Scenes::Organization
