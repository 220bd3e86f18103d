#include "engine/space/Physics.h"

#include "engine/space/Cloth.h"
#include "engine/space/Vectors.h"

#include <optional>

namespace engine {
namespace {

constexpr float Vec3::*kAxes[] = {&Vec3::x, &Vec3::y, &Vec3::z};

// What share of the way lies before the box is entered; none if the way misses it.
std::optional<float> entersBox(Vec3 from, Vec3 way, const Bounds& box, float margin) {
    float enters = 0, leaves = 1;
    for (auto axis : kAxes) {
        float low = box.min.*axis - margin - from.*axis;
        float high = box.max.*axis + margin - from.*axis;
        if (way.*axis == 0) {
            bool runsBeside = low > 0 || high < 0;
            if (runsBeside) return {};
            continue;
        }
        enters = std::max(enters, std::min(low / way.*axis, high / way.*axis));
        leaves = std::min(leaves, std::max(low / way.*axis, high / way.*axis));
    }
    return enters <= leaves ? std::optional(enters) : std::nullopt;
}

// What share of the way lies before the sphere is entered; none if the way misses it.
std::optional<float> entersSphere(Vec3 from, Vec3 way, Vec3 middle, float radius) {
    // Where the distance from the middle is the radius: a * share * share + 2 * b * share + c is 0.
    Vec3 away = from - middle;
    float a = dot(way, way);
    float b = dot(away, way);
    float c = dot(away, away) - radius * radius;
    if (c <= 0) return 0;                    // begins inside
    if (b >= 0 || b * b < a * c) return {};  // leads away from it, or past it
    float share = (-b - std::sqrt(b * b - a * c)) / a;
    return share <= 1 ? std::optional(share) : std::nullopt;
}

Bounds boundsOf(const BoxCollider& box) {
    Matrix world = box.node().world();
    Bounds bounds = {world.origin, world.origin};
    for (float x : {-.5f, .5f})
        for (float y : {-.5f, .5f})
            for (float z : {-.5f, .5f}) bounds.include(world * (box.size * Vec3(x, y, z)));
    return bounds;
}

}  // namespace

bool Bounds::contains(Vec3 point) const {
    return std::all_of(
        std::begin(kAxes), std::end(kAxes), [&](auto axis) { return point.*axis >= min.*axis && point.*axis <= max.*axis; });
}

void Bounds::include(Vec3 point) {
    for (auto axis : kAxes) {
        min.*axis = std::min(min.*axis, point.*axis);
        max.*axis = std::max(max.*axis, point.*axis);
    }
}

std::vector<Hit> sphereCast(Vec3 from, Vec3 to, float radius, uint32_t layers) {
    std::vector<Hit> hits;

    for (Node* root : {Node::SceneRoot(), Node::KeptRoot()}) {
        for (auto* box : root->GetComponentsInChildren<BoxCollider>()) {
            Bounds bounds = boundsOf(*box);
            if (auto share = entersBox(from, to - from, bounds, radius))
                hits.push_back({.node = &box->node(), .bounds = bounds, .radius = 0, .share = *share});
        }
        for (auto* sphere : root->GetComponentsInChildren<SphereCollider>()) {
            Vec3 middle = sphere->node().position();
            Vec3 reach = Vec3(1, 1, 1) * sphere->radius;
            if (auto share = entersSphere(from, to - from, middle, sphere->radius + radius))
                hits.push_back({&sphere->node(), {middle - reach, middle + reach}, sphere->radius, *share});
        }
    }

    std::erase_if(hits, [layers](auto& hit) { return !(layers >> hit.node->layer() & 1); });
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.share < b.share; });
    return hits;
}

}  // namespace engine
