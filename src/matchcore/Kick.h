#pragma once

#include "matchcore/Requests.h"

// How a ball must leave the foot to be where the history has it in time.
struct KickCourse {
    Vec3 velocity, accel;  // per frame
};

// `boundRate` is how far into its way the ball lands first, for kicks that bounce on.
KickCourse calcKickCourse(const MTC_KickRequest& request, Vec3 src, float boundRate);

float GetKickSpeed(MTC_KICK_TYPE kick, float distance);  // metres a frame
