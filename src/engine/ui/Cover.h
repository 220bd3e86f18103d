#pragma once

#include "engine/Component.h"

// Lets the RawImage beside it fill its place without losing its proportions: what hangs over is cut off.
class Cover : public Component {
public:
    void OnFrame() override;
};
