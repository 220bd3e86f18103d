#pragma once

#include "engine/ui.h"
#include "model/open/Shop.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::Shop {

// What an exchange of items takes and what it gives, side by side.
class Trade : public Component, public OwnLook {
public:
    void Show(const ShopOrder& order, int count);
    void Dress() override;

    struct ItemCell : Component, OwnLook {
        ELEMENT(Label, mTitle);
        ELEMENT(ItemIcon, mIcon);
        ELEMENT(Label, mItemName);
        ELEMENT(Label, mResouceText);  // "Spent" or "Received"
        ELEMENT(Label, mNum);
        void Dress() override;
    };

private:
    ELEMENT(ItemCell, mConsumptionItem);
    ELEMENT(ItemCell, mExchangeItem);
};

}  // namespace Palvo::Scenes::Shop
