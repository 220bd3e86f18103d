#include "matchcore/Kick.h"

#include "matchcore/HistoryDataLoader.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

#include <optional>

namespace {

using Pitch::kGravity;

constexpr float kBounceRate = -0.6f;  // a bounce multiplies the ball's vertical speed by this
constexpr float kShortestFlight = 2;  // frames

// The value at `at`, when it goes evenly from `from` at `atFrom` to `to` at `atTo`.
float between(float from, float to, float at, float atFrom, float atTo) {
    return from + (to - from) * (at - atFrom) / (atTo - atFrom);
}

// A share of an acceleration, cut to whole millimetres as the table has them. Returns metres.
float shareOf(int accel, float share) { return std::trunc(share * float(accel)) * 0.001f; }

bool curves(const KickTypeData& type, const MTC_KickRequest& request, Vec3 src, Vec3 dest, float sideways) {
    if (request.randVal % 100 > type.curve_prob) return false;

    // A kick that pulls the ball to one side must start it towards the other. Near the goal line, that must be the side of the
    // field, or the ball would leave it.
    bool isDeep = src.z > 0.9f * Pitch::PALVO_PITCH_Z;
    // A ball that flies to the left has the goal line on its right. If it is pulled there, with `sideways` below 0, it starts into
    // the field.
    bool startsIntoField = dest.x < src.x ? sideways <= 0 : sideways >= 0;
    return !isDeep || startsIntoField;
}

// Metres a frame.
float GetKickSpeed(const KickTypeData& type, float distance) {
    float speed = float(type.speed_max);
    float near = type.distance_min;
    float middle = type.distance_mid;
    float far = type.distance_max;
    if (distance < near) speed = float(type.speed_limit_min);
    else if (distance < middle) speed = between(type.speed_min, type.speed_mid, distance, near, middle);
    else if (distance < far) speed = between(type.speed_mid, type.speed_max, distance, middle, far);
    return std::max(speed, float(type.speed_limit_min)) / 30;  // the table has metres a second
}

// The speed at which something must start to be moved by `way` in `time` steps, each of which moves it and then accelerates it.
// The start makes up for what the acceleration does in `accelTime` steps, which usually are all of them.
float launch(float way, float accel, float time, float accelTime) { return way / time - accel * (accelTime - 1) / 2; }

// Upward speed with which the ball lands twice, the second time at its target. It starts at `height` metres above the ground.
// None when no such flight exists.
std::optional<float> twoBoundLaunch(float time, float height) {
    // The speed is a root of a quadratic equation: `divisor` is twice its first coefficient, and `square` its discriminant.
    constexpr float g = kGravity, b = kBounceRate;
    float steps = time - 1;
    float divisor = 4 * b * (b - 1);
    float fall = steps * g;
    float square = fall * fall + g * divisor * (steps * steps * g - 2 * height + 8 * b * height - 8 * b * b * height);
    if (square <= 0) return {};

    for (float root : {fall + std::sqrt(square), fall - std::sqrt(square)}) {
        float up = root / divisor;
        float landing = up * up + 2 * g * height;
        if (landing <= 0 || up <= 0) continue;

        // The two moments at which the ball has risen by `height` since its start: on its way up, and on its way down.
        float rising = (std::sqrt(landing) - up) / g;
        float falling = (-up - std::sqrt(landing)) / g;

        // At both it has risen by `height`, so this asks whether that is below half a metre. From higher up, it bounces on instead.
        auto heightAt = [&](float moment) { return up * moment + g * moment * moment / 2; };
        bool isLow = heightAt(rising) < 0.5f && heightAt(falling) < 0.5f;
        bool isInTime = (rising >= 0 && rising <= time) || (falling >= 0 && falling <= time);
        if (isInTime && isLow) return up;
    }
    return {};
}

}  // namespace

Vec3 calcKickAccel(const KickTypeData& type, const MTC_KickRequest& request, Vec3 src) {
    float distance = MTC_DistanceVector3DXZ(src, request.targetPos);
    float speed = GetKickSpeed(type, distance);
    if (speed <= 0 || distance <= 0) return {};

    // A kick that is slower than usual is also accelerated less.
    float share = distance / std::max(request.time, kShortestFlight) / speed;
    float sideways = shareOf(type.acc_x, share);
    float along = shareOf(type.acc_z, share);

    MTC_POSITION_SIDE side = request.kicker_mpidx.pos_side;
    Vec3 from = MTC_TransformVector(src, side);
    Vec3 to = MTC_TransformVector(request.targetPos, side);
    if (!curves(type, request, from, to, sideways)) sideways = 0;

    // `along` points the way of the ball, `sideways` stands at a right angle to it. Both are turned into x and z.
    Vec3 ahead = (to - from) * (1 / distance);
    return MTC_TransformVector({along * ahead.x - sideways * ahead.z, 0, along * ahead.z + sideways * ahead.x}, side);
}

KickCourse calcKickCourse(const MTC_KickRequest& request, Vec3 src, float boundRate) {
    float time = std::max(request.time, kShortestFlight);
    auto type = HistoryDataLoader::KickTypeDB(request.kickType);
    Vec3 way = request.targetPos - src;
    Vec3 accel = type ? calcKickAccel(*type, request, src) : Vec3();
    MTC_KICK_FUNCTION function = type ? type->function : MTC_KICK_FUNCTION::INVALID;
    if (function == MTC_KICK_FUNCTION::INVALID) function = MTC_KICK_FUNCTION::GROUNDER;

    if (function == MTC_KICK_FUNCTION::TWO_BOUND) {
        accel = {};
        if (auto up = twoBoundLaunch(time, src.y - Pitch::kBallRadius)) return {{way.x / time, *up, way.z / time}, accel};
        function = MTC_KICK_FUNCTION::MANY_BOUND;
    }

    // For how many steps the start makes up for the acceleration and for gravity. A very short grounder starts as if it were
    // longer. A ball that bounces on only flies to where it first lands.
    constexpr float kShortestGrounder = 9, kShortestBounce = 12;  // frames
    bool isGrounder = function == MTC_KICK_FUNCTION::GROUNDER;
    bool bouncesOn = function == MTC_KICK_FUNCTION::MANY_BOUND;
    float accelTime = isGrounder ? std::max(time, kShortestGrounder) : time;
    float gravityTime = bouncesOn ? std::max(time * boundRate, kShortestBounce) : accelTime;

    float up = launch(way.y, kGravity, time, gravityTime);
    return {{launch(way.x, accel.x, time, accelTime), up, launch(way.z, accel.z, time, accelTime)}, accel};
}
