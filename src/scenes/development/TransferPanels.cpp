/*
 * Fills and lays out the panels that the transfer pages share: a player with the clubs of his
 * earlier stays, and a slot with its state. DetailsTraining passes each result place to a
 * DestinationPos, which shows a club, a lock or a sign for no transfer. SlotCell takes its slot
 * and callbacks in PopulateData, and ShowStatus derives texts, buttons and timer from the slot's
 * status. When the countdown ends, it calls ShowStatus again, while OnFrame moves the gauge in
 * between.
 */
#include "scenes/development/TransferPanels.h"

#include "api/EventNurture.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/ext/Countdown.h"
#include "model/ext/Players.h"
#include "model/ext/Prizes.h"

namespace Palvo::Scenes::TransferTraining {

using namespace HttpRequest;
using namespace engine::kit;

// ---- A result's club

void DestinationPos::Set(int emblemId, const String& detail) {
    // Set and SetSign each settle all three parts, so a place can change from one look to the
    // other without remains of the last.
    mEmblemPi->SetActive(true);
    mEmblemPi->SetInfo(emblemId);
    mNoTransferTxt->SetActive(false);
    mDetailTxt->SetText(detail);
}

void DestinationPos::SetSign(const String& sign) {
    mEmblemPi->SetActive(false);
    mNoTransferTxt->SetActive(true);
    mNoTransferTxt->SetText(sign);
    mDetailTxt->SetText("");
}

void DestinationPos::SetLock() { SetSign("[cus icon=lock]"); }
void DestinationPos::SetNoTransfer() { SetSign(T("transfer_training_minus")); }

// ---- The player

void DetailsTraining::SetCommon(const PlayerRef& player) {
    mShield->PopulateData(player);
    mPosDiagram->Set(player);
    mSkillName->SetText(PlayStyleName(player));
}

void DetailsTraining::Set(const PlayerRef& player) {
    SetCommon(player);
    for (int i = 0; i < kResultPlaces; ++i) {
        // Places count from 1 in the results and from 0 here: i = 0 looks for slot_idx 1. The
        // search goes by that number, not by the order of the list.
        auto* result = player->loan_ress.find([&](auto& one) { return one->slot_idx() == i + 1; });
        auto club = result ? BaseData::Loandeal().get((*result)->loan_id) : nullptr;
        // The lock is tested first, so a place without a result, or with one not yet unlocked,
        // shows it whatever its club. An unlocked result whose club the base data doesn't know
        // shows the sign for no transfer.
        if (!result || (*result)->is_unlock() == 0) mDestinationPos[i]->SetLock();
        else if (club) mDestinationPos[i]->Set(club->emblem_id, T(Format::text("transfer_training_detail_{0}", i)));
        else mDestinationPos[i]->SetNoTransfer();
    }
}

void DetailsTraining::Set(const PlayerRef& player, const EventNurture::SSvEventNurtureCellChallengeInfo& challenge) {
    SetCommon(player);
    for (int i = 0; i < kResultPlaces; ++i) {
        // A challenge brings the emblems directly, so neither the base data nor a lock plays a
        // part. Zero or less means that there is no club for this place.
        int emblem = challenge.result_emblem_ids.get(i);
        if (emblem <= 0) mDestinationPos[i]->SetNoTransfer();
        else
            mDestinationPos[i]->Set(
                emblem, T(Format::text("event_starchallenge_ability_get_event_detail_opponent_header_{0}", i)));
    }
}

void DetailsTraining::SetInTransferOverwrite(const PlayerRef& player) {
    // This must come before Set, which hands the record to the shield. The change stays in the
    // record the caller holds, unlike in SlotCell::PopulateData, which works on a clone.
    player->is_loan = 0;  // in his own record, since it is out of date
    Set(player);
}

// ---- A slot

namespace {

// One row for each status, in their order.
constexpr struct {
    // ShowStatus uses the status as the index, so a new status needs its row at the same position.
    // Null has a meaning here: without a button text the button is hidden, and without an icon the
    // slot counts as taken.
    const char *status, *button, *icon;
    Color color;
} kLooks[] = {
    {"transfer_top_state_abroad", "transfer_top_state_abroad_btn", nullptr, Color::hex(0x00FFF2)},  // Abroad
    {"transfer_top_state_home", nullptr, nullptr, kBonus},                                          // Home
    {"transfer_top_state_open", nullptr, "plane", kWhite},                                          // Open
    {"transfer_top_state_lock", "transfer_top_state_lock_btn", "lock", kWhite},                     // LockedButCanUnlock
    {"transfer_top_state_lock", "transfer_top_state_lock_btn", "lock", kWhite},                     // LockedButCantUnlock
};

}  // namespace

int SlotCell::CalcProgress(int totalSec, int64_t remainingSec) {
    // Comes before the division, so that a finished stay is full even when its total is 0.
    if (remainingSec < 1) return 100;
    // With 7200 seconds in total and 1800 remaining, 100 - 0.25 * 100 gives 75. A total of 0 with
    // time remaining gives 0 instead of dividing by it.
    return totalSec == 0 ? 0 : int(100 - float(remainingSec) / float(totalSec) * 100);
}

// The callbacks are copied into the icon and the buttons here, so they must be set before this
// call. The slot must not be null, since ShowStatus reads it at once; the player may be.
void SlotCell::PopulateData(const SlotRef& slot, const PlayerRef& player) {
    mSlot = slot;
    mPlayerIcon->SetActive(bool(player));
    if (player) {
        auto shown = clone(player);
        shown->is_loan = 0;  // the slot says that he is away, so his card needn't
        mPlayerIcon->PopulateData(shown);
    }
    mPlayerIcon->mOnClick = mOnClickPlayer;
    mPlayerIcon->mOnLongPress = mOnClickPlayer;
    mProceedBtn->onClick = mOnClickProceed;
    // Both buttons do the same. They are not seen together: the complete button belongs to Home,
    // whose row has no text for the other one.
    mCompleteBtn->onClick = mOnClickProceed;
    ShowStatus();
}

void SlotCell::ShowStatus() {
    auto status = ExtGetStatus(mSlot).status;
    auto& look = kLooks[int(status)];
    bool isTaken = !look.icon;  // instead of an icon, the player is seen
    // Abroad and Home show the destination, the other three the number of the slot.
    mTtlTxt->SetText(isTaken ? ExtGetDestinationName(mSlot) : T("transfer_top_slot_idx", mSlot->slot_idx));
    mEmptyIconGo->SetActive(!isTaken);
    if (!isTaken)
        mEmptyIconGo->SetShape({.radius = kRound,
            .border = 3,
            .fill = kNothing,
            .borderColor = faded(kSoft, .4f),
            .icon = look.icon,
            .iconColor = kSoft});

    mStatusTxt->SetText(T(look.status));
    mStatusTxt->SetColor(look.color);
    mProgressGauge->SetActive(isTaken);
    mOpenTxt->SetActive(status == SlotStatus::Open);

    mCompleteBtn->SetActive(status == SlotStatus::Home);
    mProceedBtn->SetActive(look.button);
    if (look.button) mProceedBtn->SetText(T(look.button));
    // The button names the price that unlocks the slot. What a shorter stay costs, only the next window tells.
    auto cost = mSlot->cost_prize_list.get(0);
    // The price is left out for a taken slot, although its list may hold one.
    mProceedBtn->SetPrice(isTaken ? String("") : CostText(cost), HasEnuf(cost));

    String prefix = T("transfer_top_remaining_prefix");
    String noTime = prefix + T("transfer_top_remaining_none");
    // An earlier countdown is stopped before the text is written, or it could go on writing over
    // the new one.
    mRemainingTimer->AbortCountDown();
    mRemainingTimer->SetText(status == SlotStatus::Open ? T("transfer_top_remaining_open") : noTime);
    // At the end of the countdown the status is read afresh, so the cell passes from Abroad to
    // Home without being populated again.
    if (status == SlotStatus::Abroad)
        mRemainingTimer->StartTimer(mSlot->end_tm, prefix + "[time]", noTime, bind(this, &SlotCell::ShowStatus));
}

void SlotCell::OnFrame() {
    // Frames can come before PopulateData has set a slot. Without a player in the slot the gauge
    // is left alone.
    if (mSlot && mSlot->player_uniq_id != 0)
        mProgressGauge->SetValue(float(CalcProgress(ExtGetTotalSec(mSlot), ExtGetStatus(mSlot).estimateSec)) / 100);
}

// ---- Looks

void DestinationPos::Dress() {
    column(plate(node(), kPlate), {.top = 8, .bottom = 6, .x = 6}, 2, kCenter);
    put(node(), mEmblemPi, mNoTransferTxt, mDetailTxt);
    // The minimum equals the size, so a narrow row can't squeeze the place.
    room(node(), {.width = 140, .height = 124, .minWidth = 140, .minHeight = 124});
    crest(mEmblemPi, 76);
    say(mNoTransferTxt, 40, kOff);
    sized(mNoTransferTxt, 76, 76);
    say(mDetailTxt, 20, kSoft);
    sized(mDetailTxt, 124, 26);
}

void DetailsTraining::Dress() {
    row(plate(node(), kRaised), {.x = 14, .y = 12}, 14);
    put(node(), mShield, mPosDiagram);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    sized(mShield, 144, 192);
    sized(mPosDiagram, 150, 180);

    Node& beside = column(box(node()), {}, 10);
    put(beside, mSkillName);
    say(mSkillName, 28);
    sized(mSkillName, 290, 40);
    Node& results = row(box(beside));
    // The two places are put in by hand, while the loops above run to kResultPlaces. Whoever
    // changes that number must change this line, too.
    put(results, mDestinationPos[0], mDestinationPos[1]);
}

void SlotCell::Dress() {
    constexpr float kInner = 196, kButton = 68;
    column(plate(node(), kRaised), {.top = 8, .bottom = 10, .x = 8}, 4);
    put(node(), mTtlTxt, mPlayerIcon, mEmptyIconGo, mStatusTxt, mRemainingTimer, mProgressGauge, mOpenTxt, mProceedBtn,
        mCompleteBtn);
    room(node(), {.width = 1, .growX = 1});
    sized(mPlayerIcon, 114, 152);
    // As large as the player's card, since one stands in for the other and the rest of the column
    // shouldn't move.
    sized(mEmptyIconGo, 114, 152);

    auto line = [&](const engine::ElementBase& label, float size, Color color, float height) {
        say(label, size, color);
        sized(label, kInner, height);
    };

    line(mTtlTxt, 22, kWhite, 30);
    line(mStatusTxt, 24, kWhite, 30);
    line(mRemainingTimer, 20, kSoft, 26);
    // As high as a button, because an open slot shows this text where others have theirs.
    line(mOpenTxt, 22, kGoodOnDark, kButton);

    sized(mProgressGauge, kInner, 10);  // thin: full and thick, it would look like a button
    mProgressGauge.node()->GetComponent<Image>()->SetColor(kTroughOnDark);
    sized(mProceedBtn, kInner, kButton);
    sized(mCompleteBtn, kInner, kButton);
}

}  // namespace Palvo::Scenes::TransferTraining
