#pragma once

#include "engine/ui/Visual.h"

// What moves around the binder of the reveal. Each begins anew when its node is switched on.
namespace Palvo::Scenes::PremiumScout {

class Effect : public engine::Visual {
public:
    void OnEnable() override;

protected:
    float age() const;  // seconds since it began

private:
    double mBegan = 0;
};

// The things on the scout's desk, and the light on it.
class DeskParts : public Effect {
public:
    int mExpectation = 1;  // from 1 to 3: the more the scout expects, the more there is to see
    Color mLight;
    static Array<String> Pictures();  // must be loaded before it is drawn
    void Draw(engine::DrawList& list) const override;
};

// Bursts from the middle, and falls.
class Confetti : public Effect {
public:
    int mPieces = 0;
    void Draw(engine::DrawList& list) const override;
};

}  // namespace Palvo::Scenes::PremiumScout
