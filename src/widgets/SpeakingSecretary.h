#pragma once

#include "chara3d/Sim3DScene.h"
#include "engine/ui.h"

namespace Palvo::Scenes::Shared {

// The secretary at her desk, over what she has to say.
struct SpeakingSecretary : Component, OwnLook {
    ELEMENT(Base::Sim3D::Sim3DScene, m3dModelViewport);
    ELEMENT(Label, mSpeech);

    // Brings in the secretary who has this model, and returns her.
    Base::Sim3D::Sim3DChara& Say(int modelId, const String& words);
    void Dress() override;
};

}  // namespace Palvo::Scenes::Shared
