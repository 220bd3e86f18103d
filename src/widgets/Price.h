#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::Shared {

// What the user has, and what he is about to pay. It stands directly above the buttons.
class Price : public Component, public OwnLook {
public:
    void Set(const String& owned, const String& required);  // both amounts come with the icon of their currency
    // For what is paid with an item, whose picture stands beside both amounts.
    void Set(const Ref<HttpRequest::SSvPrize>& item, const String& owned, const String& required);
    void SetCaptions(const String& owned, const String& required);  // changes the words beside the two amounts
    void Dress() override;

protected:
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Label, mOwnedTtlTxt, text("dialog_owned"));
    ELEMENT(Label, mOwnedValTxt);
    ELEMENT(Label, mRequiredTtlTxt, text("dialog_required"));
    ELEMENT(Label, mRequiredValTxt);
};

}  // namespace Palvo::Scenes::Shared
