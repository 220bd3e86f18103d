#pragma once

#include "engine/ui/Graphic.h"

// A football pitch from above, attacked upwards.
class Lawn : public RawImage {
public:
    void SetField(const Rect& shares) { mField = shares; }  // where its lines lie
    void Draw(engine::DrawList& list) const override;       // without a picture

private:
    Rect mField = {.05f, .03f, .9f, .94f};
};
