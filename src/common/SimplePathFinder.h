#pragma once

#include "engine/Array.h"
#include "engine/space/Physics.h"

namespace DaskExtensions {

// Plans a short walk that goes round whatever is in the way on a level arc.
struct SimplePathFinder {
    struct SphereData {
        Vec3 pos;
        float radius;
        bool isIntercept(const SphereData& other) const;
    };
    struct Walk {
        Array<Vec3> path;  // empty when the way is free
        Vec3 nextPos;
        bool isSurrounded = false;
    };
    using Hits = std::vector<engine::Hit>;

    // Plans the way from s to e. In the way is whatever a ball with the radius castR would meet if it rolled there straight;
    // the path keeps avoidOffset away from it. nextPos is the first point of the path that is at least walkDist from s.
    // `layer` has a bit for each layer whose nodes can be in the way: as a rule all but layer 2. With a `tag`, only nodes
    // with that tag can. With a `smoothness` above 0, the path becomes a curve with so many times its points.
    static Walk Calc(Vec3 s, Vec3 e, float castR, float avoidOffset, float walkDist, float smoothness = 0, uint32_t layer = ~4u,
        const String& tag = {});
    static Walk BoundingBoxMethod(Vec3 s, Vec3 e, const Hits& hits, float avoidOffset);  // goes round all of them at once
    static Array<Vec3> IndividualSphereMethod(Vec3 s, Vec3 e, const Hits& hits);         // goes round one after the other
    // Adds the points of an arc round the circle, from the side that faces s to the side that faces e.
    static void FindMidPath(Vec3 s, Vec3 e, const SphereData& circle, Array<Vec3>& path);
};

}  // namespace DaskExtensions
