#pragma once

#include "engine/ui/Label.h"

// A text on a plate, which is as wide as the text wants it.
class Tag : public Label {
public:
    void SetPlate(Color color) { mPlate = color; }
    void SetRadius(float radius) { mRadius = radius; }
    void SetMargin(Vec2 margin) { mMargin = margin; }

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;
    void CopyFrom(const Component& other) override;

protected:
    Color mPlate = {.09f, .14f, .23f, .82f};
    Vec2 mMargin = {6, 2};
    float mRadius = 6;
};
