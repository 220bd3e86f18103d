/*
 * Fills, fades and draws the speech bubble, and fills the display of mission progress. A mission
 * goes through Say(), which reduces the bubble to words and fades it in; Set() then adds the
 * reward. The progress display shares no state with the bubble and hands its pickups to item
 * slots.
 */
#include "scenes/home/Speech.h"

#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;

void Speech::Set(const Ref<SSvMission>& mission, const Callback<>& onTap) {
    if (!mission) return;
    // This has to come first: Say() hides the reward, and the lines below bring it back. Only the
    // first prize is shown.
    Say(mission->name, mission->info, onTap);
    auto reward = mission->prize_list.get(0);
    mMultiIcon->SetActive(bool(reward));
    mRewardTitle->SetActive(bool(reward));
    if (!reward) return;
    mMultiIcon->SetUp({.mPrize = reward->prize, .mPlayer = reward->player, .mManager = reward->headcoach, .mIsTouchable = false});
}

void Speech::Say(const String& comment, const String& more, const Callback<>& onTap) {
    mMission->SetText(comment);
    mMissionTitle->SetText(more);
    mMissionTitle->SetActive(!more.empty());
    mMultiIcon->SetActive(false);
    mRewardTitle->SetActive(false);
    // Set on every call, even when empty, so that a tap meant for earlier words doesn't outlive
    // them.
    EventListener::Get(node()).mOnClick = onTap;
    DaskExtensions::AlphaIn(node());
}

void Speech::AnimOut() {
    if (node().active()) DaskExtensions::AlphaOut(node());
}

void SpeechMission_Progress::Item::Set(const SSvMissionPickupPrize& pickup) {
    mCaption->SetText(pickup.caption);
    // Each pickup must carry a prize, as nothing here checks for null.
    auto& prize = *pickup.prize;
    mMultiIcon->Show({.mPrize = prize.prize, .mPlayer = prize.player, .mManager = prize.headcoach, .mIsWearTapDetail = true});
    mComplete->SetActive(pickup.flag_complete == 1);
}

void SpeechMission_Progress::Set(const SSvMissionHomeProgress& progress) {
    mProgress->SetText(T("home_mission_progress", progress.now, progress.total));
    mProgressBar->maxValue = float(progress.total);
    mProgressBar->SetValue(float(progress.now));
    FillSlots(mItems, progress.pickup_list, [](Item& slot, SSvMissionPickupPrize& pickup) { slot.Set(pickup); });
}

// The bubble points down to the secretary.
void Speech::Draw(engine::DrawList& list) const {
    constexpr float kTail = 64;
    constexpr float kAcross = .25f;   // where the tail is, as a share of the bubble's width
    constexpr float kOutside = .68f;  // the share of the tail that is below the bubble
    Rect area = node().rect();
    // Centres the tail on its share of the width: in a bubble 400 wide at x = 0, it spans 68 to
    // 132. About 43.5 of its 64 units hang below the edge, and the rest overlaps the bubble.
    float x = area.x + area.width * kAcross - kTail / 2;
    float y = area.y - kTail * kOutside;
    list.icon("caret-down", {x, y, kTail, kTail}, palette::kWhite);
}

// ---- Looks

void Speech::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = kMargin, .y = 8}, kGap);
    Node& mission = column(box(node(), "Mission"), {}, 4, kLeft);
    put(mission, mMission, mMissionTitle);
    // The words take the width that the reward leaves, but at least 200.
    room(mission, {.width = 0, .minWidth = 200, .growX = 1});
    put(column(box(node(), "Reward"), {}, 0), mRewardTitle, mMultiIcon);
    mMission->SetStyle(text(28, kInk, kLeft, kBold));
    mMissionTitle->SetStyle(text(22, kFaint, kLeft));
    say(mRewardTitle, 18, kFaint);
    sized(mRewardTitle, kControl, 24);
    sized(mMultiIcon, kControl, kControl);
}

}  // namespace Palvo::Scenes::HomeTop
