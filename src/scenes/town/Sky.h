#pragma once

#include "engine/ui/Visual.h"
#include "model/Context2.h"

// What moves over the picture of the town.
namespace Palvo::Scenes::Town {

// Sunbeams and birds, drifting clouds, or rain, all over its node.
class Weather : public engine::Visual {
public:
    Context2::TownWeather mKind = Context2::TownWeather::Sunny;
    void Draw(engine::DrawList& list) const override;
};

// Falls within its node.
class Confetti : public engine::Visual {
public:
    void Draw(engine::DrawList& list) const override;
};

}  // namespace Palvo::Scenes::Town
