/*
 * Lays out a hint above a row of buttons and gives them their looks, while the text and what a tap
 * does come from the screen that owns them.
 */
#include "scenes/photo/Shutter.h"

#include "engine/ui/Kit.h"

namespace Palvo::Scenes::RorizIrodi {

using namespace engine::kit;

void Shutter::Dress() {
    constexpr float kSize = 140;
    put(column(node()), mDescription);
    mDescription->SetStyle(text(26, kWhite, kCenter));
    room(*mDescription.node(), {.width = 300, .height = 100, .minWidth = 0, .minHeight = 100, .growX = 1});

    Node& buttons = put(box(node(), "Buttons"), mBtnShot, mBtnChangeCamera);
    room(buttons, {.width = 300, .height = kSize, .minWidth = 0, .minHeight = kSize, .growX = 1});

    mBtnShot->label()->SetActive(false);
    // The radius is half the side, so the square becomes a circle: 70 for a side of 140.
    mBtnShot.node()->GetComponent<Image>()->SetShape({.radius = kSize / 2,
        .border = 8,
        .fill = kBad,
        .borderColor = kWhite,
        .icon = "camera",
        .iconShare = .42f,
        .iconColor = kWhite});
    pin(*mBtnShot.node(), {.5f, .5f}, {kSize, kSize});

    face(mBtnChangeCamera, "refresh");
    pin(*mBtnChangeCamera.node(), {.85f, .5f}, {kControl, kControl});
}

}  // namespace Palvo::Scenes::RorizIrodi
