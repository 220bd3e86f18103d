#include "matchcore/GoalNet.h"

#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

namespace {

constexpr float kPost = Pitch::PALVO_GOAL_MOUTH_X, kBar = Pitch::PALVO_GOAL_MOUTH_Y;
constexpr float kLine = Pitch::PALVO_PITCH_Z, kNet = Pitch::PALVO_PITCH_Z + Pitch::PALVO_GOAL_MOUTH_Z;

// Where the segments a and b meet; touching counts.
std::optional<Vec2> calcIntersectSegment(Vec2 a1, Vec2 a2, Vec2 b1, Vec2 b2) {
    auto cross = [](Vec2 u, Vec2 v) { return u.x * v.y - u.y * v.x; };
    Vec2 a = a2 - a1;
    Vec2 b = b2 - b1;
    float turn = cross(a, b);  // 0 when they are parallel

    // They don't meet if both ends of one lie on the same side of the other.
    bool isBBesideA = cross(a, b1 - a1) * cross(a, b2 - a1) > 0;
    bool isABesideB = cross(b, a1 - b1) * cross(b, a2 - b1) > 0;
    if (turn == 0 || isBBesideA || isABesideB) return {};
    return a1 + a * (cross(b1 - a1, b) / turn);
}

// Where the middle of the ball stops when it flies at a point of the net. The ball gets as far as this point is away in x and z
// alone, less its radius.
Vec3 calcBallPosRadius(Vec3 from, Vec3 point) {
    Vec3 way = point - from;
    float length = way.length();
    return length > 0 ? from + way * ((MTC_LengthVector3DXZ(way) - Pitch::kBallRadius) / length) : from;
}

std::optional<Vec3> wallPoint(Vec3 from, Vec3 to, Vec2 edgeStart, Vec2 edgeEnd) {
    auto point = calcIntersectSegment({from.x, from.z}, {to.x, to.z}, edgeStart, edgeEnd);
    return point ? std::optional(Vec3(point->x, from.y, point->y)) : std::nullopt;
}

// The rebound from each part of the net.
constexpr Vec3 kOffBack = {0.15f, 0.3f, -0.015f};
constexpr Vec3 kOffSide = {-0.05f, 0.3f, 0.15f};
constexpr Vec3 kOffRoof = {0.35f, -0.3f, 0.35f};

}  // namespace

std::optional<GoalNetHit> calcGoalNetCollision(Vec3 from, Vec3 to) {
    if (Pitch::isInside(to) || (from.y > kBar && to.y > kBar)) return {};
    float end = to.z < 0 ? -1 : 1;
    float line = end * kLine;
    float net = end * kNet;

    // Of all parts of the net that the ball meets, the one with the least rank counts. The rank of a wall is its distance in
    // millimetres. That of the roof is its distance in whole metres, so that the roof goes before the walls.
    std::optional<GoalNetHit> first;
    int leastRank = INT32_MAX;
    auto offer = [&](int rank, Vec3 position, Vec3 rebound) {
        if (rank < leastRank) {
            first = {position, rebound};
            leastRank = rank;
        }
    };

    if (auto back = wallPoint(from, to, {-kPost, net}, {kPost, net}))
        offer(int(std::abs(from.z - back->z) * 1000), calcBallPosRadius(from, *back), kOffBack);
    for (float post : {-kPost, kPost})
        if (auto side = wallPoint(from, to, {post, line}, {post, net}))
            offer(int(std::abs(from.x - side->x) * 1000), calcBallPosRadius(from, *side), kOffSide);

    // The ball meets the roof if it does so both as seen from the front (x and y) and as seen from the side (y and z).
    auto frontView = calcIntersectSegment({from.x, from.y}, {to.x, to.y}, {-kPost, kBar}, {kPost, kBar});
    auto sideView = calcIntersectSegment({from.y, from.z}, {to.y, to.z}, {kBar, line}, {kBar, net});
    if (frontView && sideView) {
        Vec3 frontPoint = {frontView->x, frontView->y, from.z};
        Vec3 sidePoint = {from.x, sideView->x, sideView->y};
        Vec3 position = calcBallPosRadius(from, frontPoint);
        position.z = calcBallPosRadius(from, sidePoint).z;  // which can't be seen from the front
        offer(int(std::abs(from.y - frontView->y)), position, kOffRoof);
    }
    return first;
}
