#pragma once

#include "matchcore/LogicTables.h"
#include "matchcore/Requests.h"

// How a ball must leave the foot to be where the history has it in time.
struct KickCourse {
    Vec3 velocity, accel;  // per frame
};

// `boundRate` is for kicks that bounce on: after which share of its way the ball first touches the ground.
KickCourse calcKickCourse(const MTC_KickRequest& request, Vec3 src, float boundRate);

// The acceleration of its own that a kick keeps all its way: it makes the ball curve.
Vec3 calcKickAccel(const KickTypeData& type, const MTC_KickRequest& request, Vec3 src);
