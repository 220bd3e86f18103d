#pragma once

#include "engine/Array.h"
#include "engine/space/Particles.h"
#include "engine/ui/Visual.h"

namespace Palvo::Scenes::HomeTop {

// What moves over the background, by the names that it has: snow, paper, the light of the evening.
class BgEffects : public engine::Visual {
public:
    void Show(const Array<String>& names);
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    struct Shown {
        engine::ParticleStream flakes;
        Color light;
    };
    std::vector<Shown> mShown;
};

}  // namespace Palvo::Scenes::HomeTop
