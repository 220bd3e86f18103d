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

// A caption, the icon of a ticket, and a number.
struct TickerAtHand : Component, OwnLook {
    ELEMENT(Label, mTitleTxt, text("gacha_ticket_text"));
    ELEMENT(Shared::TicketSmallIcon, mTicketIcon);
    ELEMENT(Label, mValueTxt);

    void Set(const Ref<HttpRequest::SSvPrize>& ticket);  // shows how many of these the user has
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

// An id that is too long for the request would be cut short, and name another entry. In that case this is none, and the user is
// told.
Ref<HttpRequest::HumanRsrc::GachaExchangeExecRequest> ExchangeRequest(int exchangeId, const ExchangeEntry& entry, int num);

}  // namespace Palvo::Scenes::Gacha
