#pragma once

#include "engine/Component.h"

// Lets the RawImage beside it fill its place without losing its proportions: what hangs over is cut off.
class Cover : public Component {
public:
    float mBelow = .3f;  // how much of the cut is made at the lower edge: little, as people stand there
    void OnFrame() override;
};
