#pragma once

#include "engine/ui/Pointer.h"

namespace DaskExtensions::DaskInput {

// Finds the swipes of one finger anywhere on the screen. Call one of the checks once a frame.
class TouchGesture {
public:
    TouchGesture(float minSwipeDist, float maxSwipeTime) : mMinSwipeDist(minSwipeDist), mMaxSwipeTime(maxSwipeTime) {}
    void Check(const Callback<Vec2>& verdict);  // `verdict` gets the way that the finger has made
    void CheckVerticleSwipes(const Callback<>& up, const Callback<>& down);
    void CheckHorizontalSwipes(const Callback<>& left, const Callback<>& right);
    void CheckSwipes(const Callback<>& left, const Callback<>& right, const Callback<>& up, const Callback<>& down);
    bool isContinouslyStationary(int frames) const { return frames <= mStationaryForFrames; }

private:
    bool isASwipe(const Touch& touch) const;
    float mMinSwipeDist, mMaxSwipeTime;
    double mSwipeStartTime = 0;
    Vec2 mStartPos;
    int mStationaryForFrames = 0;
    bool mCouldBeSwipe = false;
};

}  // namespace DaskExtensions::DaskInput
