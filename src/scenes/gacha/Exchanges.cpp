/*
 * Shows how many tickets the user holds and what an entry costs, and builds the request that
 * trades them. Both widgets keep only what their last Set() wrote, so a changed amount appears
 * only after another call. ExchangeRequest() checks the entry's id before any request exists.
 */
#include "scenes/gacha/Exchanges.h"

#include "api/HumanRsrc.h"
#include "api/Prize.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "shell/scene/Base.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::Gacha {

using namespace HttpRequest;
using namespace engine::kit;

void TickerAtHand::Set(const Ref<SSvPrize>& ticket) {
    // Without a ticket the icon and amount keep their former values, unseen, until the next Set()
    // with one.
    SetActive(bool(ticket));
    if (!ticket) return;
    mTicketIcon->SetInfo(ticket->id);
    mValueTxt->SetText(Format::number(int64_t(ticket->num)));
}

void PriceButton::Set(const SSvPrize& cost, const Callback<>& onClick) {
    mPriceIcon->SetInfo(cost.id);
    mPriceTxt->SetText(LocalizedNumberFormat(cost.num));
    mExchangeBtn->onClick = onClick;
}

Ref<HumanRsrc::GachaExchangeExecRequest> ExchangeRequest(int exchangeId, const ExchangeEntry& entry, int num) {
    // With a 32-bit int, an id of 4294967301 would be cut to 5, so it is tested before the cast.
    if (std::in_range<int>(entry->lineup_uniq_id))
        return HumanRsrc::GachaExchangeExecRequest::Create(
            {.exchange_id = exchangeId, .uniq_id = int(entry->lineup_uniq_id), .num = num});
    Scene::Base::QuickDialog(T("ticket_exchange_unavailable"));
    // Callers must check for null before sending; the dialog has already told the user why.
    return nullptr;
}

// ---- Looks

void TickerAtHand::Dress() {
    row(plate(node(), kNavy), {.x = 20, .y = 6}, 10, kLeft);
    room(node(), {.width = 400, .height = 60, .minHeight = 60, .growX = 1, .growY = 0});
    say(mTitleTxt, 26, kSoft, kLeft);
    room(*mTitleTxt.node(), {.width = 100, .growX = 1});
    sized(mTicketIcon, 44, 44);
    say(mValueTxt, 32);
}

void PriceButton::Dress() {
    column(node(), {}, 0, kCenter);
    room(node(), {.width = 170, .minWidth = 170, .growX = 0});
    Node& price = plate(box(node()), kPlate, 19);
    put(row(price, {}, 6), mPriceIcon, mPriceTxt);
    sized(mPriceIcon, 34, 34);
    say(mPriceTxt, 26);
    Shared::PricedButton::Place(*mExchangeBtn.node(), price);
    price.SetSizeDelta({130, 38});  // the button is narrower than others
}

}  // namespace Palvo::Scenes::Gacha
