#pragma once

#include "chara3d/Sim3DScene.h"

namespace Palvo::Scenes {

// A stage on which a player stands on grass, under floodlights.
class Podium : public Base::Sim3D::Sim3DScene {
public:
    void Draw(engine::DrawList& list) const override;

private:
    virtual void DrawBackdrop(engine::DrawList&) const {}  // lies between the night sky and the grass
};

}  // namespace Palvo::Scenes
