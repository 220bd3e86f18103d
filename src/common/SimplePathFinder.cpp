/*
 * Plans level detours round obstacles found by a sphere cast. Calc() collects the hits, drops
 * those with another tag, lets BoundingBoxMethod() lay one arc round the rest, smooths it if
 * asked, and then picks the next point to walk to. IndividualSphereMethod() is a separate way that
 * chains one arc per hit through FindMidPath(). Both take their points from onArc().
 */
#include "common/SimplePathFinder.h"

#include "common/DaskExt.h"

namespace DaskExtensions {

using Circle = SimplePathFinder::SphereData;

// A point of the way round a circle: with a share of 0 the one that faces the start, with 1 the one that faces the end.
static Vec3 onArc(Vec3 start, Vec3 end, const Circle& circle, float share) {
    // Both angles look from outside towards the centre, hence the minus below: it leads back to
    // the side that faces the start or end. All points get the height of the centre.
    float from = DirToAng(start, circle.pos);
    float angle = (from + ShortestIncrement(from, DirToAng(end, circle.pos)) * share) * kDegreesToRadians;
    return circle.pos - Vec3(std::sin(angle), 0, std::cos(angle)) * circle.radius;
}

bool Circle::isIntercept(const Circle& other) const { return HorizontalDistance(other.pos - pos) < radius + other.radius; }

void SimplePathFinder::FindMidPath(Vec3 s, Vec3 e, const Circle& circle, Array<Vec3>& path) {
    constexpr int kSteps = 9;
    // Gives ten points, with shares 0, 1/9 and so on up to 1. Without the cast, whole-number
    // division would give 0 for all but the last.
    for (int i = 0; i <= kSteps; ++i) path.add(onArc(s, e, circle, float(i) / kSteps));
}

SimplePathFinder::Walk SimplePathFinder::BoundingBoxMethod(Vec3 s, Vec3 e, const Hits& hits, float avoidOffset) {
    // With nothing in the way, the path is empty and the next position is the goal itself.
    if (hits.empty()) return {Array<Vec3>(0), e};
    engine::Bounds all = hits[0].bounds;
    for (auto& hit : hits) {
        all.include(hit.bounds.min);
        all.include(hit.bounds.max);
    }
    Vec3 size = all.max - all.min;
    // Half the longer side plus the offset: a box of 4 by 2 with an offset of 1 gives a radius of
    // 3.
    Circle around = {all.center(), std::max(size.x, size.z) / 2 + avoidOffset};

    Walk walk = {Array<Vec3>(0), e, all.contains(s)};
    constexpr int kSteps = 10;  // s and e take the place of the two ends of the arc
    walk.path.add(s);
    for (int i = 1; i < kSteps; ++i) walk.path.add(onArc(s, e, around, float(i) / kSteps));
    walk.path.add(e);
    return walk;
}

Array<Vec3> SimplePathFinder::IndividualSphereMethod(Vec3 s, Vec3 e, const Hits& hits) {
    Array<Vec3> path(0);
    if (hits.empty()) return path;

    std::vector<Circle> left;
    for (auto& hit : hits) {
        // Half the diagonal reaches the corners of a box: 3 by 4 gives 2.5.
        float halfDiagonal = HorizontalDistance(hit.bounds.max - hit.bounds.min) / 2;
        bool isBox = hit.radius <= 0;
        left.push_back({hit.node->position(), isBox ? halfDiagonal : hit.radius});
    }

    // Needs at least one circle in `left`, since callers use the result at once.
    auto nearest = [&](Vec3 to) {
        return std::min_element(left.begin(), left.end(),
            [to](auto& a, auto& b) { return HorizontalDistance(a.pos - to) < HorizontalDistance(b.pos - to); });
    };

    path.add(s);
    Vec3 at = s;
    while (!left.empty()) {
        auto next = nearest(at);
        // Copied first, since erase() makes the iterator invalid.
        Circle circle = *next;
        left.erase(next);
        // Each arc ends on the side that faces the next circle, and the last one on the side that
        // faces e.
        Vec3 goal = left.empty() ? e : nearest(circle.pos)->pos;
        FindMidPath(at, goal, circle, path);
        at = circle.pos;
    }
    path.add(e);
    return path;
}

SimplePathFinder::Walk SimplePathFinder::Calc(
    Vec3 s, Vec3 e, float castR, float avoidOffset, float walkDist, float smoothness, uint32_t layer, const String& tag) {
    Hits hits = engine::sphereCast(s, e, castR, layer);
    if (tag) std::erase_if(hits, [&](auto& hit) { return hit.node->tag() != tag; });
    Walk walk = BoundingBoxMethod(s, e, hits, avoidOffset);
    if (smoothness > 0) walk.path = MakeSmoothCurve(walk.path, smoothness);
    // Starts at 1 to pass over the start. If no point is far enough away, the last one stays
    // chosen; an empty path leaves nextPos at e.
    for (int i = 1; i < walk.path.size(); ++i) {
        walk.nextPos = walk.path[i];
        if (HorizontalDistance(walk.nextPos - s) >= walkDist) break;
    }
    return walk;
}

}  // namespace DaskExtensions
