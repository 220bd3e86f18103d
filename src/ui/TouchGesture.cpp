/*
 * Recognises swipes from the phases of touches. Check() notes where and when a touch begins, drops
 * it as a candidate if it rests too long, and reports its way when it ends far and soon enough.
 * The other methods wrap Check() and turn that way into a call for a direction.
 */
#include "ui/TouchGesture.h"

#include "engine/Clock.h"

namespace DaskExtensions::DaskInput {

static constexpr int kLongestRest = 6;  // frames

bool TouchGesture::isASwipe(const Touch& touch) const {
    Vec2 way = touch.position - mStartPos;
    return mCouldBeSwipe && Clock::time() - mSwipeStartTime < mMaxSwipeTime &&
           std::max(std::abs(way.x), std::abs(way.y)) > mMinSwipeDist;
}

// Call just one of the checks, once a frame: a second would count resting frames twice and miss a
// swipe that the first has reported.
void TouchGesture::Check(const Callback<Vec2>& onSwipe) {
    for (const Touch& touch : Input::touches()) {
        if (touch.phase == Touch::Began) {
            mCouldBeSwipe = true;
            mStartPos = touch.position;
            mSwipeStartTime = Clock::time();
        }
        // Any movement starts the count anew; the seventh resting frame in a row rules the swipe
        // out.
        mStationaryForFrames = touch.phase == Touch::Stationary ? mStationaryForFrames + 1 : 0;
        if (mStationaryForFrames > kLongestRest) mCouldBeSwipe = false;
        if (touch.phase != Touch::Ended || !isASwipe(touch)) continue;
        mCouldBeSwipe = false;
        onSwipe(touch.position - mStartPos);
    }
}

// Calls the first for a way that leads right or up, else the second.
static void tell(float way, const Callback<>& forwards, const Callback<>& backwards) {
    if (way >= 0) forwards();
    else backwards();
}

void TouchGesture::CheckVerticleSwipes(const Callback<>& up, const Callback<>& down) {
    Check(unbound([up, down](Vec2 way) { tell(way.y, up, down); }));
}

void TouchGesture::CheckHorizontalSwipes(const Callback<>& left, const Callback<>& right) {
    Check(unbound([left, right](Vec2 way) { tell(way.x, right, left); }));
}

void TouchGesture::CheckSwipes(const Callback<>& left, const Callback<>& right, const Callback<>& up, const Callback<>& down) {
    Check(unbound([=](Vec2 way) {
        // The longer side decides, and a tie counts as vertical: (-80, 30) is left, (50, 50) is
        // up.
        bool isSideways = std::abs(way.y) < std::abs(way.x);
        if (isSideways) tell(way.x, right, left);
        else tell(way.y, up, down);
    }));
}

}  // namespace DaskExtensions::DaskInput
