#pragma once

#include "common/Singleton.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"

struct Touch;

namespace RORUR::Touch {

// What one finger does in one frame. Positions and lengths are in canvas units.
struct Info {
    Vec2 currentPosition, initPosition;
    Vec2 direction;      // from initPosition to currentPosition, with a length of 1
    Vec2 deltaPosition;  // how far it has moved since the last frame
    float speed = 0;     // canvas units a second
};
using SingleAction = Callback<const Info&>;
// Gets both fingers, and two numbers:
// eventPinch     by how much the distance between them has grown since they last rested, and 0
// eventRotation  the distance, and a number that is above 0 when they turn clockwise, and else below 0
// all others     the distance, and 0
using DoubleAction = Callback<const Info&, const Info&, float, float>;

// Makes gestures of whatever fingers do anywhere on the screen: `Manager::eventPinch += bind(this, &View::OnPinch)`.
class Manager : public Common::Singleton<Manager> {
public:
    inline static SingleAction eventStart, eventMove, eventStationary, eventRelease;
    inline static SingleAction eventTap, eventDoubleTap, eventLongPress;
    inline static SingleAction eventSwipe, eventSwipeUp, eventSwipeDown, eventSwipeRight, eventSwipeLeft;
    inline static DoubleAction eventStartTwo, eventMoveTwo, eventStopTwo, eventPinch, eventRotation;

    int minMoveToSwipe = 50;           // canvas units
    float timeLongTouch = 1;           // seconds
    float offsetTouch = 11;            // two places that are no further apart than this, in x and in y, count as the same
    float elapsedTimeDoubleTap = .3f;  // seconds in which a second touch makes a double tap
    float elapsedTimeTap = .35f;       // seconds in which the finger must go, for a tap
    float minAngleRotation = 50;       // degrees: fingers that move at a smaller angle to the line between them don't turn

    void OnLateFrame() override;

private:
    struct Finger {
        Vec2 init;  // where the touch began
        Vec2 last;  // where it was in the frame before
        Info infoOf(const ::Touch& touch) const;
    };
    bool IsSamePosition(Vec2 a, Vec2 b) const;
    void oneFinger(const ::Touch& touch);
    void twoFingers(const ::Touch& a, const ::Touch& b);
    void start(const Info& finger);
    void stay(const Info& finger);
    void swipe(const Info& finger) const;
    void release(const Info& finger);
    void startTwo(const Info& a, const Info& b);
    void moveTwo(const Info& a, const Info& b) const;

    Finger mFirst, mSecond;
    Vec2 lastPosition;         // where the touch before this one began
    float initDistance = 0;    // how far apart two fingers were when they last rested
    double timeTap = 0;        // until when a finger that taps must go, and until when its tap waits for a second one
    double timeDoubleTap = 0;  // until when the next touch makes a double tap
    double timeLongTap = 0;    // from when on the touch is a long press
    bool simpleTap = false;    // a tap waits, in case a second one makes it a double tap
    Info tapInfo;              // the tap that waits
};

}  // namespace RORUR::Touch
