#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Visual.h"

// Moves its content behind a viewport: by finger, by wheel, and on by its own speed. Others may pass drags on to it.
class ScrollRect : public engine::Visual {
public:
    enum class Movement : uint8_t { Unrestricted, Elastic, Clamped };
    Callback<Vec2> onValueChanged;  // the normalised position

    bool horizontal = false, vertical = true;
    Movement movementType = Movement::Elastic;
    bool inertia = true;
    float elasticity = .1f;          // seconds that it takes to spring back
    float decelerationRate = .135f;  // what is left of the speed after a second
    float scrollSensitivity = 50;    // units a step of the wheel; a notch has several
    bool leavesSwipes = false;       // a swipe across its direction ends the drag: it is meant for what lies around

    Node* content() const { return mContent; }
    Node* viewport() const { return mViewport; }
    Vec2 velocity() const { return mVelocity; }
    void SetVelocity(Vec2 velocity) { mVelocity = velocity; }
    Vec2 normalizedPosition() const;  // 0, 0 shows the lower left end of the content, 1, 1 the upper right
    void SetNormalizedPosition(Vec2 position);
    bool dragging() const { return mDragging; }
    void Shift(Vec2 way);  // moves the content at once, also under a finger that drags it

    void OnInitializePotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnLateFrame() override;
    void OnDisable() override;
    void End(engine::DrawList& list) const override;  // shades its lower edge while more follows below
    bool Catches(Vec2 point) const override;          // a finger can also hold it where nothing lies in it
    engine::Extent Width() const override;            // asks for as much as the content wants; less will do
    engine::Extent Height(float width) const override;
    void CopyFrom(const Component& other) override;

protected:
    ELEMENT(Node, mViewport);
    ELEMENT(Node, mContent);

private:
    Vec2 room() const;           // how much larger the content is than the viewport
    Vec2 gap(Vec2 moved) const;  // the way back, if this move takes the content beyond its edge
    Vec2 inViewport(Vec2 point) const;
    ScrollRect* outerAcrossThis() const;
    float wantedShade() const;
    void moveTo(Vec2 position);
    void glide(float& position, float& velocity, float gap, float dt) const;

    Vec2 mVelocity;
    Vec2 mDragFrom, mContentFrom;  // where finger and content were when the drag began
    Vec2 mLast;                    // where the content was in the last frame
    float mShade = 0;              // how dark the lower edge is, up to 1
    bool mDragging = false;
};
