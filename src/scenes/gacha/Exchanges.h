#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Gacha.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest::HumanRsrc {
struct GachaExchangeExecRequest;
}

// What the exchanges for players and for managers share.
namespace Palvo::Scenes::Gacha {

// Tells how many tickets the user has.
struct TickerAtHand : Component, OwnLook {
    ELEMENT(Label, mTitleTxt, text("gacha_ticket_text"));
    ELEMENT(Shared::TicketSmallIcon, mTicketIcon);
    ELEMENT(Label, mValueTxt);

    void Set(const Ref<HttpRequest::SSvPrize>& ticket);  // the kind of ticket, and how many there are; hidden without one
    void Dress() override;
};

// The button that takes an entry, with its price.
struct PriceButton : Component, OwnLook {
    ELEMENT(Shared::TicketSmallIcon, mPriceIcon);
    ELEMENT(Label, mPriceTxt);
    ELEMENT(Button, mExchangeBtn, text("shop_exchange"), filled);

    void Set(const HttpRequest::SSvPrize& cost, const Callback<>& onClick);
    void Dress() override;
};

// The request to exchange tickets for an entry, `num` times. None if the entry's id is too long for it: cut short, it would name
// another entry. The user is told that he can't have this one.
Ref<HttpRequest::HumanRsrc::GachaExchangeExecRequest> ExchangeRequest(int exchangeId, const ExchangeEntry& entry, int num);

}  // namespace Palvo::Scenes::Gacha
