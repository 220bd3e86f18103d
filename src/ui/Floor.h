#pragma once

#include "engine/ui/Visual.h"

// Cuts off what its node, and all in it, would show below a line across the screen.
class Floor : public engine::Visual {
public:
    void Begin(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;

protected:
    virtual float height() const = 0;  // of that line, as seen from the node
    float lowerEdgeOf(const Node& other) const;
    float upperEdgeOf(const Node& other) const;
};
