/*
 * Puts a 3D secretary above a bubble with her words: Dress() lays out both, and Say() sets the
 * words, frames her upper body and fades her in.
 */
#include "widgets/SpeakingSecretary.h"

#include "chara3d/MdlSetting.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Shared {

using namespace engine::kit;
using Base::Sim3D::Sim3DScene;

Base::Sim3D::Sim3DChara& SpeakingSecretary::Say(int modelId, const String& words) {
    mSpeech->SetText(words);
    m3dModelViewport->SetFrame(Sim3DScene::UpperBody);
    constexpr float kFade = .5f;  // seconds
    return *Present(*m3dModelViewport, Base::Sim3D::MdlSettingSecretary(modelId), kFade);
}

// ---- Looks

void SpeakingSecretary::Dress() {
    column(node(), {.bottom = 16, .x = 16}, 0);
    paint(node(), kAccent, {.radius = kRound, .foot = {.34f, .38f, .5f}});
    // The column stacks its children in the order in which they are added, so the viewport has to
    // come before the bubble.
    put(node(), m3dModelViewport);
    room(*m3dModelViewport.node(), {.width = 600, .height = 400, .growX = 1});
    Node& bubble = plate(box(node()), kWhite, 20);
    column(bubble, {.x = 20, .y = 14});
    put(bubble, mSpeech);
    mSpeech->SetStyle(text(28, kInk, kCenter, kBold));
}

}  // namespace Palvo::Scenes::Shared
