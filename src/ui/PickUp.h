#pragma once

#include "engine/Callback.h"
#include "engine/ui/Visual.h"

// What tutorials and guides lead people with. It stands in the UI group "Tutorial", unless another is named, and goes with it.
namespace Palvo::Util::UI {

// Lies over the screen, the header and the open windows, unseen, and takes every tap until it is destroyed. What opens
// later can be tapped.
Node* CreateFullScreenButton(const Callback<>& onClick = {}, const String& group = "Tutorial");
// The full-screen buttons that exist now let taps through for as long as `other` lives.
void YieldFullScreenButtonsTo(Component& other);

enum class IndicaterPos { TOP_RIGHT, TOP_LEFT, MID_RIGHT, MID_RIGHT_2 };  // the last one is a little higher than the middle

// A frame around something, and a hand that points at it.
class Pointer : public engine::Visual {
public:
    void Release();  // fades out, then goes

    void Draw(engine::DrawList& list) const override;
    bool Catches(Vec2 point) const override;
    bool OnMessage(const String& method, const String& argument) override;

private:
    friend Pointer* PointAt(Node& target, IndicaterPos pos);
    friend Pointer* PickUpObject(Node& target, IndicaterPos pos);
    friend Pointer* PointAlong(Node& from, Node& to);
    Rect frame() const;
    struct Hand {
        Vec2 tip;
        Vec2 ahead;  // where it points
    };
    Hand draggingHand() const;
    Hand handAt(const Rect& frame) const;  // while it points at this frame
    Handle<Node> mTarget;
    Handle<Node> mTo;   // to where the hand drags the target; none when it only points
    double mSince = 0;  // when the hand began to drag something
    IndicaterPos mPos = IndicaterPos::TOP_RIGHT;
    bool mAlone = false;  // all but the target is dark and can't be tapped
};

Pointer* PointAt(Node& target, IndicaterPos pos = IndicaterPos::TOP_RIGHT);
// The hand drags something to another place, again and again.
Pointer* PointAlong(Node& from, Node& to);
// The same as PointAt(), but all else is dark and can't be tapped.
Pointer* PickUpObject(Node& target, IndicaterPos pos = IndicaterPos::TOP_RIGHT);

}  // namespace Palvo::Util::UI
