#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"

namespace engine {

class DrawList;

// The room that something wants in one direction; negative where it doesn't say.
struct Extent {
    float min = -1, preferred = -1;
    float flexible = -1;  // its share of the room that is left over
};

// A component that has a part in what is seen. Its points and areas are measured on its node.
class Visual : public Component {
public:
    // How much is seen of everything that is drawn on this node and below, whichever component draws it.
    virtual float alpha() const { return 1; }

    // Before and after everything that is drawn on this node and below.
    virtual void Begin(DrawList&) const {}
    virtual void End(DrawList&) const {}

    // Whether a finger at this point reaches the node and what lies below it; whether this component then stops it.
    virtual bool CanBeTouched(Vec2 /*point*/) const { return true; }
    virtual bool Catches(Vec2 /*point*/) const { return false; }

    virtual bool HasOwnOrder() const { return false; }  // is drawn by its own order, not with its parent
    virtual bool Framed() const { return false; }       // has edges of its own: no panel is made around it

    virtual void Draw(DrawList&) const {}

    // What the layout asks: the room it wants, to take its own size, and to place the children.
    virtual Extent Width() const { return {}; }
    virtual Extent Height(float /*width*/) const { return {}; }
    virtual void Fit() {}
    virtual void Arrange() {}
    virtual bool Arranges() const { return false; }  // whether Fit() or Arrange() does something
};

}  // namespace engine
