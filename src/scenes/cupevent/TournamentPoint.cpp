/*
 * Draws the gauge of TP, either live with a countdown and a button, or as a still preview of a
 * recovery. Both go through ShowOnlyIcon() for the bar and the number. The live form counts up by
 * itself: when a countdown ends, it adds one TP to the shared resource and shows itself again,
 * until the gauge is full. TakeMoney() stands apart and brings the header's money up to date.
 */
#include "scenes/cupevent/TournamentPoint.h"

#include "api/ColorDef.h"
#include "api/EventPvpCup.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes::EventCCT {

using namespace engine::kit;

void TournamentPoint::ShowOnlyIcon(const Resource& resource, int shownNumber) {
    int most = resource->sche_en_max;
    mStaminaGauge->SetActive(resource->sche_en > 0);
    // The right anchor is the filled share of the width: 3 of 5 TP give 0.6, and 7 of 5 are capped
    // at 1. The bar follows sche_en even when shownNumber is another number.
    mStaminaGauge.node()->SetAnchorMax({std::min(Div(resource->sche_en, float(most)), 1.f), 1});
    mTounamentNumText->SetText(
        T(shownNumber > most ? "power_recovery_top_tp_num_over" : "power_recovery_top_tp_num", shownNumber, most));
}

void TournamentPoint::Show(const Resource& resource, const Callback<>& onClickRecover, bool keepsTimer) {
    ShowOnlyIcon(resource, resource->sche_en);
    mRecoveryBeforeNumText->SetActive(false);
    // The limit is recovery_tp_max, not the gauge, so a full gauge alone doesn't block the button.
    mRecoverBtn->SetInteractable(resource->sche_en < resource->recovery_tp_max);
    mRecoverBtn->onClick = onClickRecover;

    bool isFull = resource->sche_en >= resource->sche_en_max;
    mRecoveryTimer->SetActive(!isFull);
    // A countdown left running would still add a TP at its end, so it is stopped even with
    // keepsTimer.
    if (isFull) return mRecoveryTimer->AbortCountDown();
    if (keepsTimer) return;

    String form = T("pvp_common_bp_recovery_time_prefix") + "[time]";
    String finishText = "";
    // Show() is called without keepsTimer, so it starts the next countdown. With 3 of 5 TP, 40
    // seconds left and 600 per TP, the fourth comes after 40 seconds and the fifth 600 later; then
    // the gauge is full and the chain ends.
    Callback<> addOne = bind(this, [this, resource, onClickRecover] {
        ++resource->sche_en;
        resource->sche_en_surplus_sec = resource->sche_en_recovery_sec;  // until the next TP
        Show(resource, onClickRecover);
    });
    mRecoveryTimer->StartCountDown(resource->sche_en_surplus_sec, form, finishText, addOne);
}

// Only a preview, the resource isn't changed. With 4 of 5 TP and 3 more, it reads "4 →" and then 7
// in the wording for too many, while the bar stays at 0.8.
void TournamentPoint::ShowNumText(const Resource& resource, int recoveryNum) {
    ShowOnlyIcon(resource, resource->sche_en + recoveryNum);
    mRecoveryBeforeNumText->SetText(Format::text("{0} →", resource->sche_en));
    bool isOverfull = resource->sche_en > resource->sche_en_max;
    if (isOverfull) mRecoveryBeforeNumText->SetColor(ColorDef::TextColor_Blue);
    mRecoveryTimer->SetActive(false);
    mRecoverBtn->SetActive(false);
}

// ---- Looks

void TournamentPoint::Dress() {
    row(plate(node(), kNavy), {.left = 16, .right = 10, .y = 8}, kGap);
    room(node(), {.width = 0, .height = 76, .growX = 1, .growY = 0});

    Node& gauge = plate(box(node()), kRaised, 10);
    room(gauge, {.width = 100, .height = 20, .growX = 1, .growY = 0});
    put(gauge, mStaminaGauge);
    paint(*mStaminaGauge.node(), kGoodOnDark, {.radius = 10});
    // With no offset and no size of its own, the bar spans exactly its anchors, so ShowOnlyIcon()
    // can set its width by the right anchor alone.
    mStaminaGauge.node()->SetAnchorMin({0, 0});
    mStaminaGauge.node()->SetAnchoredPosition({});
    mStaminaGauge.node()->SetSizeDelta({});

    Node& numbers = row(box(node()));
    put(numbers, mRecoveryBeforeNumText, mTounamentNumText, mRecoveryTimer, mRecoverBtn);
    say(mNameTxt, 28, kGold);
    say(mRecoveryBeforeNumText, 28);
    say(mTounamentNumText, 28);
    say(mRecoveryTimer, 22, kSoft);
    sized(mRecoverBtn, 140, 60);
}

void TakeMoney(const Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo>& resource) {
    if (!resource || !Context::GetResourceInfo()) return;
    // A copy is changed and then set as a whole, so whoever holds the old record doesn't see it
    // change.
    auto money = clone(Context::GetResourceInfo());
    money->cp = resource->cp;
    money->coin = resource->coin;
    Context::SetResourceInfo(money);
}

}  // namespace Palvo::Scenes::EventCCT
