#include "match/actors/Sidesteps.h"

#include <algorithm>

namespace {

constexpr float kRoom = .55f;      // metres between two hips, as close as the men of a wall stand
constexpr float kFurthest = .8f;   // metres beside his way
constexpr float kLookAhead = .5f;  // seconds
constexpr float kReaction = .08f;  // seconds that he takes to make room at the least
constexpr float kReturn = .5f;     // seconds in which he makes up most of the way back
constexpr float kFastest = 11;     // m/s; who moves faster has not run but been put there
constexpr float kStepSpeed = 3;    // m/s at which he steps aside at the most
constexpr float kTiny = .01f;      // what is shorter has no direction

Vec3 limited(Vec3 v, float length) { return v.length() > length ? v * (length / v.length()) : v; }

// The velocity with which somebody gets out of another's way. `gap` and `velocity`: where he is and how he moves, as the other
// one sees him.
Vec3 evasion(Vec3 gap, Vec3 velocity) {
    float squared = velocity.x * velocity.x + velocity.z * velocity.z;

    // When the two will be closest, and how far apart they are then.
    float time = squared > kTiny ? std::clamp(-(gap.x * velocity.x + gap.z * velocity.z) / squared, 0.f, kLookAhead) : 0;
    Vec3 miss = gap + velocity * time;
    float metres = miss.length();
    if (metres >= kRoom) return {};

    // If they would meet head on, he keeps to one side of the other's way. When nobody moves there is no way, and kTiny alone makes
    // the direction.
    Vec3 oneSide = {velocity.z, 0, -velocity.x + kTiny};
    Vec3 aside = metres > kTiny ? miss : oneSide;

    // So fast that the missing room is there by that time.
    return aside * ((kRoom - metres) / (aside.length() * std::max(time, kReaction)));
}

}  // namespace

void Sidesteps::update(const std::array<Player, kPlayers>& players, float seconds) {
    std::array<Vec3, kPlayers> velocities{}, pushes{};
    for (size_t i = 0; i < kPlayers; ++i) {
        Vec3 way = players[i].place - mPlaces[i];
        mPlaces[i] = players[i].place;
        float furthestRun = kFastest * seconds;  // metres
        if (way.length() <= furthestRun && seconds > 0) velocities[i] = way * (1 / seconds);

        // Whom a scene moves, or who was put far away, stands exactly there. A jump no longer than a sidestep isn't far.
        bool wasPutFar = way.length() > furthestRun + kFurthest;
        if (!players[i].yields || seconds < 0 || wasPutFar) mOffsets[i] = {};
    }
    if (seconds <= 0) return;

    // Two who come too close push each other aside.
    for (size_t i = 0; i < kPlayers; ++i)
        for (size_t j = 0; j < i; ++j) {
            if (!players[i].plays || !players[j].plays) continue;
            Vec3 push = evasion(mPlaces[i] + mOffsets[i] - mPlaces[j] - mOffsets[j], velocities[i] - velocities[j]);
            if (players[i].yields && players[j].yields) push = push * .5f;
            pushes[i] = pushes[i] + push;
            pushes[j] = pushes[j] - push;
        }

    // Who is no longer pushed goes back to his place.
    for (size_t i = 0; i < kPlayers; ++i) {
        if (!players[i].yields) continue;
        Vec3& offset = mOffsets[i];
        bool isPushed = pushes[i] != Vec3();
        float stepsFor = std::min(seconds, kReaction);  // seconds; a whole long frame would take him too far
        if (isPushed) offset = offset + limited(pushes[i], kStepSpeed) * stepsFor;
        else offset = offset * std::exp(-seconds / kReturn);
        offset = limited(offset, kFurthest);
    }
}
