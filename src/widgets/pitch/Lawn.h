#pragma once

#include "engine/ui/Graphic.h"

// A football pitch from above, attacked upwards.
class Lawn : public RawImage {
public:
    void SetField(const Rect& shares) { mField = shares; }  // where the lines of the pitch lie, as shares of the node
    void Draw(engine::DrawList& list) const override;       // without a picture, draws a lawn itself

private:
    Rect mField = {.05f, .03f, .9f, .94f};
};
