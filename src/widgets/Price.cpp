/*
 * Lays out and fills a bar that sets an owned amount beside a required one. Dress() gives the
 * elements their sizes and styles; the setters change the texts and decide whether an item's icon
 * is seen.
 */
#include "widgets/Price.h"

#include "api/Prize.h"
#include "engine/ui/Kit.h"

WIDGET(Palvo::Scenes::Shared::Price)

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

void Price::Dress() {
    constexpr float kHeight = 64, kIcon = 52, kLine = 44;
    row(plate(node(), kNavy), {.x = 20, .y = 6});
    room(node(), {.width = 1, .height = kHeight, .minHeight = kHeight, .growX = 1, .growY = 0});
    put(node(), mItemIcon, mOwnedTtlTxt, mOwnedValTxt, mRequiredTtlTxt, mRequiredValTxt);
    sized(mItemIcon, kIcon, kIcon);
    say(mOwnedTtlTxt, 22, kSoft, kLeft, kRegular);
    say(mOwnedValTxt, 28, kWhite, kLeft, kRegular);
    say(mRequiredTtlTxt, 22, kSoft, kRight, kRegular);
    say(mRequiredValTxt, 32, kWhite, kRight);
    // The owned amount takes the spare width, which pushes the required pair to the right.
    room(*mOwnedValTxt.node(), {.height = kLine, .growX = 1});
}

void Price::Set(const String& owned, const String& required) {
    mItemIcon->SetActive(false);
    mOwnedValTxt->SetText(owned);
    mRequiredValTxt->SetText(required);
}

void Price::Set(const Ref<HttpRequest::SSvPrize>& item, const String& owned, const String& required) {
    // Comes first, because the shorter Set() hides the icon; called last, it would take the item's
    // picture away again.
    Set(owned, required);
    mItemIcon->SetActive(true);
    mItemIcon->UpdateWithoutCount(item);
}

void Price::SetCaptions(const String& owned, const String& required) {
    mOwnedTtlTxt->SetText(owned);
    mRequiredTtlTxt->SetText(required);
}

}  // namespace Palvo::Scenes::Shared
