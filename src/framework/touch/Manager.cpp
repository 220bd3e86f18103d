#include "framework/touch/Manager.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"
#include "engine/ui/Pointer.h"

namespace RORUR::Touch {
namespace {

float distance(const Info& a, const Info& b) { return (b.currentPosition - a.currentPosition).length(); }
float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
float angle(Vec2 a, Vec2 b) { return std::abs(std::atan2(cross(a, b), a.x * b.x + a.y * b.y)) * engine::kDegreesPerRadian; }

}  // namespace

Info Manager::Finger::infoOf(const ::Touch& touch) const {
    Vec2 way = touch.position - init;
    Vec2 moved = touch.position - last;
    float length = way.length();
    float dt = Clock::deltaTime();
    return {touch.position, init, length > 0 ? way * (1 / length) : Vec2(), moved, dt > 0 ? moved.length() / dt : 0};
}

bool Manager::IsSamePosition(Vec2 a, Vec2 b) const {
    return std::abs(a.x - b.x) <= offsetTouch && std::abs(a.y - b.y) <= offsetTouch;
}

void Manager::OnLateFrame() {
    auto touches = Input::touches();
    if (touches.size() == 1) oneFinger(touches[0]);
    if (touches.size() == 2) twoFingers(touches[0], touches[1]);

    bool staysSingle = simpleTap && eventTap && Clock::time() > timeTap;
    if (staysSingle) {
        simpleTap = false;
        eventTap(tapInfo);
    }
}

void Manager::oneFinger(const ::Touch& touch) {
    if (touch.phase == ::Touch::Began) mFirst = {.init = touch.position, .last = touch.position};
    Info finger = mFirst.infoOf(touch);
    if (touch.phase == ::Touch::Began) start(finger);
    if (touch.phase == ::Touch::Moved) eventMove(finger);
    if (touch.phase == ::Touch::Stationary) stay(finger);
    if (touch.phase == ::Touch::Ended) {
        swipe(finger);
        release(finger);
    }
    mFirst.last = touch.position;
}

void Manager::start(const Info& finger) {
    double now = Clock::time();
    eventStart(finger);

    timeTap = now + elapsedTimeTap;
    if (eventDoubleTap && now <= timeDoubleTap && IsSamePosition(finger.currentPosition, lastPosition)) {
        simpleTap = false;
        eventDoubleTap(finger);
    } else {
        timeDoubleTap = now + elapsedTimeDoubleTap;
    }
    if (eventLongPress) simpleTap = false;  // the new touch may become a long press, and the tap before it is forgotten
    timeLongTap = now + timeLongTouch;
}

void Manager::stay(const Info& finger) {
    // A long press is told again in each frame, until the finger goes.
    if (IsSamePosition(mFirst.init, finger.currentPosition) && Clock::time() > timeLongTap) eventLongPress(finger);
    eventStationary(finger);
}

void Manager::swipe(const Info& finger) const {
    Vec2 way = finger.currentPosition - finger.initPosition;
    float least = float(minMoveToSwipe);  // exactly this far counts to the right and upwards, but not to the left and downwards
    bool right = way.x >= least;
    bool left = way.x < -least;
    bool up = way.y >= least;
    bool down = way.y < -least;
    if (right) eventSwipeRight(finger);
    if (left) eventSwipeLeft(finger);
    if (up) eventSwipeUp(finger);
    if (down) eventSwipeDown(finger);
    if (right || left || up || down) eventSwipe(finger);
}

void Manager::release(const Info& finger) {
    eventRelease(finger);
    if (Clock::time() <= timeTap && IsSamePosition(finger.currentPosition, finger.initPosition)) {
        if (eventDoubleTap) {
            // The second touch of a double tap waits here like any other, so a tap follows it.
            simpleTap = true;
            tapInfo = finger;
        } else eventTap(finger);
    }
    lastPosition = mFirst.init;
}

void Manager::twoFingers(const ::Touch& first, const ::Touch& second) {
    if (first.phase == ::Touch::Began) mFirst = {.init = first.position, .last = first.position};
    if (second.phase == ::Touch::Began) mSecond = {.init = second.position, .last = second.position};
    Info a = mFirst.infoOf(first);
    Info b = mSecond.infoOf(second);

    auto either = [&](::Touch::Phase phase) { return first.phase == phase || second.phase == phase; };
    if (either(::Touch::Began)) {
        startTwo(a, b);
    } else if (either(::Touch::Moved)) {
        moveTwo(a, b);
    } else if (either(::Touch::Stationary)) {
        initDistance = distance(a, b);
        eventStopTwo(a, b, initDistance, 0);
    }
    if (first.phase == ::Touch::Ended) release(a);  // a second finger that goes is no release
    mFirst.last = first.position;
    mSecond.last = second.position;
}

void Manager::startTwo(const Info& a, const Info& b) {
    initDistance = distance(a, b);

    // From now on, the way of each finger counts from where it lies now.
    mFirst.init = a.currentPosition;
    mSecond.init = b.currentPosition;

    // Where nobody listens to two fingers, the first one counts alone.
    if (eventStartTwo) eventStartTwo(a, b, initDistance, 0);
    else start(a);
}

void Manager::moveTwo(const Info& a, const Info& b) const {
    // Where nobody listens to two moving fingers, the first one counts alone.
    if (!eventPinch && !eventRotation && !eventMoveTwo) return eventMove(a);

    float apart = distance(a, b);
    eventPinch(a, b, apart - initDistance, 0);
    Vec2 line = b.currentPosition - a.currentPosition;
    Vec2 moved = b.deltaPosition - a.deltaPosition;  // how b has moved, as seen from a
    // Fingers that pinch inwards move at 180 degrees to the line between them: they also count as turning, by hardly anything.
    if (angle(moved, line) > minAngleRotation) eventRotation(a, b, apart, cross(moved, line));
    eventMoveTwo(a, b, apart, 0);
}

}  // namespace RORUR::Touch
