#pragma once

#include "engine/Array.h"
#include "engine/space/Particles.h"
#include "engine/ui/Visual.h"

namespace Palvo::Scenes::HomeTop {

// What moves over the background, such as snow: the emitters of effects, drawn flat from the middle of the upper edge.
class BgEffects : public engine::Visual {
public:
    void Show(const Array<String>& names);  // names of bundles that are loaded
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    std::vector<engine::ParticleStream> mShown;
};

}  // namespace Palvo::Scenes::HomeTop
