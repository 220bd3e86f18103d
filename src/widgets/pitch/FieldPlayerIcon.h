#pragma once

#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/pitch/FieldPlayerState.h"

#include <cmath>

namespace Palvo::Scenes::Organization {

// What the icons on a pitch tell. A user goes through those before MAX; LevelUp is for after a match.
enum class FieldDisplayMode { Condition, Face, PlayStyle, Tactics, NationalFlag, Club, MAX, LevelUp };

// A player on the pitch or its bench, or a free place there.
class FieldPlayerIcon : public Common::UI::PlayerDetailShield {
public:
    static constexpr Vec2 kSize = {118, 102};  // in units of the pitch
    struct UpdateArgument {
        Full mDetail;  // his card; none, or an empty one, for a free place
        FieldDisplayMode mDisplayMode = FieldDisplayMode::Condition;
        bool mCanEnhance = false;  // marks him as one who could be made better
        ExtraInfo mExtraInfo = {};
        bool mIsNoReactWhenEmpty = false;
        bool mHasFlames = true;             // shows whether his play style has burst
        Ref<FieldPlayerState> mState = {};  // without a state he has no marks, effects and gauge
    };
    void UpdateContents(const UpdateArgument& argument);
    void SwitchDisplay(FieldDisplayMode mode);
    const Full& GetDetailData() const { return mShown.mDetail; }
    const ExtraInfo& GetExtraInfo() const { return mShown.mExtraInfo; }
    bool IsEmpty() const;
    Vec2 mPlace;                         // where he belongs, also while he is dragged or slides there
    void SetEnableDraw(bool isEnabled);  // while it is off, he is dim

    // ---- What is special about him in this team

    // Whether he is the kind of player that the formation combo needs at his place.
    enum FComboEffectType : uint8_t {
        None,      // the combo needs nobody at his place
        NotClear,  // he is of another kind
        Clear,     // he is of this kind, but the combo isn't in force yet
        AllClear,  // he is of this kind, and the combo is in force
        PolClear,  // he is of this kind, and suits the policy of the manager as well
    };
    void SetFormationComboEffect(FComboEffectType type) { mState->combo = type; }
    // The signs on the icon.
    enum Mark : uint8_t {
        Assistant,  // the assistant makes him better
        Policy,     // the manager's policy gives him an ability
        OffenceKeyman,
        DefenceKeyman,
        CombinationHolder,  // he has an ability that joins him with players near him
        AreaHolder,         // he has an ability that works in an area of the pitch
    };
    void SetMark(Mark mark, bool isActive);
    bool HasMark(Mark mark) const { return mState->marks & 1 << mark; }

    enum Ability : uint8_t { Lane, Combination, Area };
    // Lets a frame grow around him, for an ability that he has or that reaches him; a highlighted one is golden. It goes on for
    // so many seconds, or until it is stopped. The frame for a lane always ends soon.
    void PlayEffect(Ability ability, bool isHighlighted, double seconds = INFINITY);
    void StopEffect(Ability ability) { mState->effects[ability] = {}; }
    bool IsPlaying(Ability ability) const;
    bool IsHighlighted(Ability ability) const { return IsPlaying(ability) && mState->effects[ability].isHighlighted; }

    // To be called after each step of his growth: shows the level that he has reached.
    void FollowGrowth();  // in FieldLevelUp.cpp

    void Begin(engine::DrawList& list) const override;  // draws what lies behind him
    void End(engine::DrawList& list) const override;    // draws what lies over him

protected:
    Vec2 size() const override { return kSize; }
    const Spot& spot(int part) const override;
    bool IsOnPitch() const override { return true; }

private:
    void showEmpty();
    void drawExplosion(engine::DrawList& list) const;
    void drawEffects(engine::DrawList& list) const;
    void drawGrowth(engine::DrawList& list) const;  // in FieldLevelUp.cpp
    UpdateArgument mShown;
    Ref<FieldPlayerState> mState = New<FieldPlayerState>();
    int mLevel = 0;  // the level that the icon shows
    bool mIsDimmed = false;
};

}  // namespace Palvo::Scenes::Organization
