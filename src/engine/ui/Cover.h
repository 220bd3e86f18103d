#pragma once

#include "engine/Component.h"

// Lets the RawImage beside it fill its place without losing its proportions: what hangs over is cut off.
class Cover : public Component {
public:
    float mBelow = .3f;  // the share of what is cut off that lies below: people stand in the lower part of a picture
    void OnFrame() override;
};
