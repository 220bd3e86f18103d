#pragma once

#include "engine/ui/Visual.h"

// A ring that spreads where a finger comes down.
class TouchEffect : public engine::Visual {
public:
    static void Create();  // lies over everything, for as long as the game runs
    static void End();     // the ring is gone at once
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    Vec2 mPlace;
    double mBegan = -1;  // when the finger came down; below 0, no ring is shown
};
