#pragma once

#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::HttpRequest {
struct SSvMatchResultPlayerExp;
}

namespace Palvo::Scenes::Organization {

// What the icons on a pitch tell. A user goes through those before MAX; LevelUp is for after a match.
enum class FieldDisplayMode { Condition, Face, PlayStyle, Tactics, NationalFlag, Club, MAX, LevelUp };

// A player on the pitch or its bench, or a free place there.
class FieldPlayerIcon : public Common::UI::PlayerDetailShield {
public:
    static constexpr Vec2 kSize = {118, 102};  // in units of the pitch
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
    Vec2 mPlace;                         // where he belongs, while he is somewhere else
    void SetEnableDraw(bool isEnabled);  // or dimmed

    // ---- What is special about him in this team

    enum FComboEffectType : uint8_t { None, NotClear, Clear, AllClear, PolClear };
    void SetFormationComboEffect(FComboEffectType type) { mFCombo = type; }
    enum Mark : uint8_t { Assistant, Policy, OffenceKeyman, DefenceKeyman, CombinationHolder, AreaHolder };
    void SetMark(Mark mark, bool isActive);
    enum Ability : uint8_t { Lane, Combination, Area };
    void PlayEffect(Ability ability, bool isOwner);  // his, or it reaches him; until it is stopped
    void StopEffect(Ability ability) { mEffects[ability] = {}; }

    // ---- What he has learnt in a match

    void InitLvUp(const Ref<HttpRequest::SSvMatchResultPlayerExp>& exp);  // none: without a gauge
    bool ExecuteLvUp();                                                   // a frame further; false while it rests
    bool GetExpAnimEnd() const { return mGrowth.isEnd; }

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
    struct Growth {
        bool isShown = false, isEnd = true;
        int from = 0, to = 0, level = 0;
        float amount = 0, target = 0;  // of the way to the next level
        double pause = 0;
    };
    void showEmpty();
    void showLevel();
    void drawGrowth(engine::DrawList& list) const;
    Growth mGrowth;
    UpdateArgument mShown;
    Effect mEffects[3];
    FComboEffectType mFCombo = None;
    uint8_t mMarks = 0;
    bool mIsDimmed = false;
};

}  // namespace Palvo::Scenes::Organization
