#pragma once

#include "scenes/tower/StageParts.h"

// What the screens of the trial tower are made of.
namespace Palvo::Scenes::EventTrialTower {

constexpr Color kSpecialStage = Color::hex(0x8A1C08);  // the ground of what belongs to a special stage
String Background(bool isSpecial);

// A prize with its name under a caption.
struct NamedPrize : Component, OwnLook {
    ELEMENT(Stage::PrizeSlot, mRewardItemIcon);
    ELEMENT(Label, mStageText);
    ELEMENT(Label, mRewardItemText);

    void Show(const String& caption, const Stage::PrizeRecord& prize, bool isReceived);
    void Dress() override;
};

// The lane beside the stages, with the stage in focus at its middle. A light climbs it as far as the club has come.
class TrialTowerLaneAnimation : public engine::Visual {
public:
    static constexpr int STOP_STAGE_MAX = 5;  // how many stages are seen on either side

    void SetFocus(int stage, int stages);
    void Play(int reachedStage, bool isFocusCleared, bool isSpecial);
    void PlayReverse() { mSpeed = -1; }

    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    int mFocusId = 1, mStages = 1, mReached = 1;
    bool mIsCleared = false, mIsSpecial = false;
    float mShare = 0;  // how much of its way the light has climbed, from 0 to 1
    float mSpeed = 0;  // 1 while the light climbs, and -1 while it sinks
};

}  // namespace Palvo::Scenes::EventTrialTower
