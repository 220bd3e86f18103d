/*
 * Draws the lane of the trial tower and fills its prize cards. SetFocus sets which stage lies in
 * the middle, Play starts the light at the foot, and OnFrame moves the share of the way that Draw
 * turns into heights, so Draw changes no state. Focus and light are set apart: the lane can move
 * on while the light still sinks.
 */
#include "scenes/tower/TrialLane.h"

#include "api/Prize.h"
#include "engine/Draw.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EventTrialTower {

using namespace palette;

String Background(bool isSpecial) {
    return AbName::ChampionRoad::ChampionRoadBg(
        isSpecial ? "bg_event_toweroftrials_sptop.png" : "bg_event_toweroftrials_top.png");
}

// A null prize leaves the name empty, while the slot is still told to show it.
void NamedPrize::Show(const String& caption, const Stage::PrizeRecord& prize, bool isReceived) {
    mStageText->SetText(caption);
    mRewardItemIcon->Show(prize, isReceived);
    mRewardItemText->SetText(prize ? Stage::PrizeName(*prize) : String(""));
}

void TrialTowerLaneAnimation::SetFocus(int stage, int stages) {
    mFocusId = stage;
    mStages = stages;
}

void TrialTowerLaneAnimation::Play(int reachedStage, bool isFocusCleared, bool isSpecial) {
    mReached = reachedStage;
    mIsCleared = isFocusCleared;
    mIsSpecial = isSpecial;
    mShare = 0;
    mSpeed = 1;
}

// A full climb takes half a second. A reversal starts from the share reached so far, so a
// half-risen light sinks in a quarter second.
void TrialTowerLaneAnimation::OnFrame() {
    constexpr float kLength = .5f;  // seconds
    mShare = std::clamp(mShare + mSpeed * Clock::deltaTime() / kLength, 0.f, 1.f);
}

void TrialTowerLaneAnimation::Draw(engine::DrawList& list) const {
    constexpr float kWidth = 34, kArrowSpeed = 60, kArrowGap = 44;
    Rect area = node().rect();
    Vec2 center = area.center();
    Color light = mIsSpecial ? Color::hex(0xCD2200) : kBoost;
    // The stage in focus is in the middle. Those that are too far away to be seen all lie just outside.
    auto heightOf = [&](int stage) {
        // With a height of 1100, stages lie 100 apart. From focus 20, stage 1 is clamped from -19
        // to -6, which is 600 below the center and 50 past the edge.
        float stages = float(std::clamp(stage - mFocusId, -STOP_STAGE_MAX - 1, STOP_STAGE_MAX + 1));
        return center.y + stages * area.height / (2 * STOP_STAGE_MAX + 1);
    };
    float foot = heightOf(1);
    float left = center.x - kWidth / 2;
    Rect lit = {left, foot, kWidth, (heightOf(mReached) - foot) * mShare};

    list.pushClip(area);
    list.fill({left, foot, kWidth, heightOf(mStages) - foot}, kPlate);
    list.fill(lit, light);

    list.pushClip(lit);
    // Arrows start up to one gap below the area and rise by less than a gap before fmod wraps. As
    // they stand one gap apart, the jump back can't be seen.
    float lowestArrow = area.y - kArrowGap + float(std::fmod(Clock::time() * kArrowSpeed, kArrowGap));
    for (float y = lowestArrow; y < lit.y + lit.height; y += kArrowGap)
        list.icon("angle-up", {left, y, kWidth, kWidth}, faded(kWhite, .7f));
    list.popClip();

    // Drawn after the light, so that the discs cover it. With focus 3 of 20 stages, this runs from
    // 1 to 8.
    for (int stage = std::max(mFocusId - STOP_STAGE_MAX, 1); stage <= std::min(mFocusId + STOP_STAGE_MAX, mStages); ++stage) {
        bool isFocus = stage == mFocusId;
        // Discs get smaller with the distance from the focus. The disc in focus grows as the light climbs.
        float radius = isFocus ? 36 + 12 * mShare : std::abs(stage - mFocusId) == 1 ? 26 : 12;

        // The ring of the stage in focus lights up once the light has climbed all its way.
        bool isLit = isFocus && mShare >= 1;
        Color litRing = mIsCleared ? Color::hex(0xFFEC7E) : kWhite;
        Color ring = isLit ? litRing : kFaint;
        list.panel(
            {center.x - radius, heightOf(stage) - radius, 2 * radius, 2 * radius}, isFocus ? light : kNavy, ring, radius, 4);
    }
    list.popClip();
}

// ---- Looks

void NamedPrize::Dress() {
    Stage::darkCard(node(), 124);
    Stage::place(mRewardItemIcon, {.left = 16, .top = 12, .width = 100, .height = 100});
    Stage::sayAt(mStageText, {.left = 136, .right = 16, .top = 14, .height = 40}, 26, kGold);
    Stage::sayAt(mRewardItemText, {.left = 136, .right = 16, .top = 58, .height = 50}, 30);
}

}  // namespace Palvo::Scenes::EventTrialTower
