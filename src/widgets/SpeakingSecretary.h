#pragma once

#include "chara3d/MdlSetting.h"
#include "chara3d/Sim3DScene.h"
#include "engine/ui.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Shared {

// The secretary at her desk, over what she has to say.
struct SpeakingSecretary : Component, OwnLook {
    ELEMENT(Base::Sim3D::Sim3DScene, m3dModelViewport);
    ELEMENT(Label, mSpeech);

    void Say(int modelId, const String& words) {
        mSpeech->SetText(words);
        m3dModelViewport->SetFrame(Base::Sim3D::Sim3DScene::UpperBody);
        Present(*m3dModelViewport, Base::Sim3D::MdlSettingSecretary(modelId), .5f);
    }

    void Dress() override {
        using namespace engine::kit;
        paint(column(node(), {16, 16, 0, 16}, 0), kAccent, {.radius = kRound, .foot = {.34f, .38f, .5f}});
        put(node(), m3dModelViewport);
        room(*m3dModelViewport.node(), 600, 400, 1);
        Node& bubble = plate(column(box(node()), {20, 20, 14, 14}), kWhite, 20);
        put(bubble, mSpeech);
        mSpeech->SetStyle(text(28, kInk, kCenter, true));
    }
};

}  // namespace Palvo::Scenes::Shared
