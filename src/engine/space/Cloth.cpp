#include "engine/space/Cloth.h"

#include "engine/space/Vectors.h"

#include <set>

using namespace engine;

// What happens in each fixed step.
constexpr float kDamping = .95f;   // the share of its motion that a point keeps
constexpr float kReturn = .025f;   // the share of the way back to its place of rest that it goes
constexpr float kStiffness = .3f;  // the share of a thread's excess length by which it pulls at each end

constexpr float kLongestSweep = 3;  // metres between the colliders of a pair; further apart, the ball was put elsewhere

// Each edge between two vertices becomes a thread. The cloth moves a copy of the mesh, which is shared with the model.
void Cloth::weave() {
    auto* renderer = node().GetComponent<MeshRenderer>();
    if (!renderer || !renderer->mesh) return;
    mMesh = renderer->mesh->Copy();
    renderer->mesh = mMesh;
    for (auto& v : mMesh->vertices) mPoints.push_back({v.place, v.place, v.place, v.light});

    std::set<std::pair<uint32_t, uint32_t>> edges;  // each one once, although two triangles share it
    auto& indices = mMesh->indices;
    for (size_t i = 0; i + 2 < indices.size(); i += 3)
        for (size_t k = 0; k < 3; ++k) edges.insert(std::minmax(indices[i + k], indices[i + (k + 1) % 3]));
    for (auto [a, b] : edges) mThreads.push_back({a, b, (mPoints[a].rest - mPoints[b].rest).length()});
}

void Cloth::OnEnable() {
    if (!mMesh) weave();
}

void Cloth::OnDisable() {
    for (Point& p : mPoints) p.place = p.before = p.rest;
    OnLateFrame();  // once more, to put the mesh there
}

// Threads only pull; a slack one does nothing.
void Cloth::pull() {
    for (const Thread& thread : mThreads) {
        Point& a = mPoints[thread.a];
        Point& b = mPoints[thread.b];
        Vec3 way = b.place - a.place;
        float length = way.length();
        if (length <= thread.length) continue;
        Vec3 step = way * (kStiffness * (length - thread.length) / length);
        a.place = a.place + step * a.freedom;
        b.place = b.place - step * b.freedom;
    }
}

// Pushes the points out of what lies within `radius` of the way between these two places.
void Cloth::collide(Vec3 from, Vec3 to, float radius) {
    Vec3 axis = to - from;
    float squared = std::max(dot(axis, axis), 1e-9f);
    for (Point& p : mPoints) {
        float share = std::clamp(dot(p.place - from, axis) / squared, 0.f, 1.f);  // of the way, where it is nearest to the point
        Vec3 away = p.place - (from + axis * share);
        float depth = radius - away.length();
        if (depth > 0) p.place = p.place + unit(away) * (depth * p.freedom);
    }
}

void Cloth::OnFixedFrame() {
    for (Point& p : mPoints) {
        Vec3 motion = (p.place - p.before) * kDamping + (p.rest - p.place) * kReturn;
        p.before = p.place;
        p.place = p.place + motion;
    }
    pull();
    Matrix toOwn = node().world().inverse();
    for (auto& [first, second] : sphereColliders) {
        if (!first || !first->running()) continue;
        Vec3 from = toOwn * first->node().position();
        Vec3 to = second ? toOwn * second->node().position() : from;
        if ((to - from).length() > kLongestSweep) to = from;
        collide(from, to, first->radius + thickness);
    }
}

void Cloth::OnLateFrame() {
    if (!mMesh) return;
    for (size_t i = 0; i < mPoints.size(); ++i) mMesh->vertices[i].place = mPoints[i].place;
    mMesh->changed();
}

float Cloth::largestOffset() const {
    float largest = 0;
    for (const Point& p : mPoints) largest = std::max(largest, (p.place - p.rest).length());
    return largest;
}
