#include "engine/space/Trail.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

using namespace engine;

constexpr float kLeastStep = .02f;  // metres between two points of a trail

void Line::OnCreate() {
    mesh = New<Mesh>();
    inWorld = true;
    if (!materials.empty()) return;
    auto plain = New<Material>();
    plain->shader = "Palvo/Sprite";
    plain->transparent = plain->twoSided = true;
    plain->SetFloat("_Softness", 1);
    materials.add(plain);
}

void Line::SetPoints(const std::vector<Vec3>& points) {
    if (!mesh) OnCreate();  // a node that has never been active hasn't called it
    mesh->clear();
    mesh->margin = std::max(startWidth, endWidth);  // more than enough: the shader moves corners by half a width

    // The corner of the ribbon beside a point; `side` is -1 or 1.
    auto edge = [&](size_t i, float side) {
        float share = float(i) / float(points.size() - 1);
        auto between = [share](float from, float to) { return from + (to - from) * share; };
        Vec3 before = points[i ? i - 1 : 0];
        Vec3 after = points[std::min(i + 1, points.size() - 1)];
        Vec3 along = unit(after - before);
        // The shader moves the corner to the side by this normal, so that the ribbon faces the camera.
        Vec3 normal = along * (side * between(startWidth, endWidth) / 2);
        Vec2 uv = {share, (side + 1) / 2};
        Mesh::Vertex vertex = {points[i], normal, uv};
        const Color& a = startColor;
        const Color& b = endColor;
        return vertex.paint({between(a.r, b.r), between(a.g, b.g), between(a.b, b.b), between(a.a, b.a)});
    };

    for (size_t i = 0; i + 1 < points.size(); ++i) mesh->addQuad(edge(i, -1), edge(i, 1), edge(i + 1, 1), edge(i + 1, -1));
}

void Line::CopyFrom(const Component& other) {
    auto& from = static_cast<const Line&>(other);
    materials = from.materials.copy();
    startWidth = from.startWidth;
    endWidth = from.endWidth;
    startColor = from.startColor;
    endColor = from.endColor;
}

void Trail::Clear() {
    mPoints.clear();
    SetPoints({});
}

void Trail::OnLateFrame() {
    Vec3 here = node().position();
    double now = Clock::time();
    if (mPoints.empty() || (here - mPoints.front().place).length() >= kLeastStep) mPoints.push_front({here, now});
    while (!mPoints.empty() && now - mPoints.back().when > time) mPoints.pop_back();
    std::vector<Vec3> points;
    for (auto& point : mPoints) points.push_back(point.place);
    SetPoints(points);
}

void Trail::CopyFrom(const Component& other) {
    Line::CopyFrom(other);
    time = static_cast<const Trail&>(other).time;
}
