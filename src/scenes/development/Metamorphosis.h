#pragma once

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "widgets/Change.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {

// The card of a player, and beside it that of what he becomes, each over a caption.
template <class After>
struct Metamorphosis : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mBefore);
    ELEMENT(After, mAfter);
    ELEMENT(Label, mBeforeTxt);
    ELEMENT(Label, mAfterTxt);

    void Dress() override {
        using namespace engine::kit;
        constexpr Vec2 kCard = {150, 200}, kCaption = {220, 32};
        room(plate(node(), kNavy), {.height = 262, .growX = 1, .growY = 0});
        pin(*mBefore.node(), {.27f, .57f}, kCard);
        pin(*mAfter.node(), {.73f, .57f}, kCard);
        pin(*mBeforeTxt.node(), {.27f, .1f}, kCaption);
        pin(*mAfterTxt.node(), {.73f, .1f}, kCaption);
        say(mBeforeTxt, 24, kSoft);
        say(mAfterTxt, 24, kGold);
        Shared::Change::PaintArrow(pin(box(node(), "Arrow"), {.5f, .57f}, {72, 72}));
    }
};

}  // namespace Palvo::Scenes
