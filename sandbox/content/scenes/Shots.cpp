#include "sandbox/content/figures/Clay.h"
#include "sandbox/content/scenes/Staging.h"

#include <numbers>

namespace content {

std::function<Vec3(float)> fixed(Vec3 place) {
    return [place](float) { return place; };
}

// The mean of three moments: a cameraman evens out starts and stops.
std::function<Vec3(float)> following(const Part& part, float height) {
    return [part, height](float time) {
        return (part.placeAt(time - .2f) + part.placeAt(time) + part.placeAt(time + .2f)) * (1.f / 3) +
               Vec3(0, height + part.floor, 0);
    };
}

Ref<engine::Motion> cameraClip(const String& name, const std::vector<Shot>& shots, float length) {
    constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
    auto made = New<engine::Motion>();
    made->name = name;
    made->length = length;
    auto& track = made->tracks.emplace_back(engine::Motion::Track{"camera"});

    constexpr int kKeysASecond = 30;
    int steps = int(std::lround(length * kKeysASecond));
    size_t index = 0;
    for (int key = 0; key <= steps; ++key) {
        float time = length * float(key) / float(steps);
        while (index + 1 < shots.size() && shots[index + 1].time <= time) ++index;
        const Shot& shot = shots[index];

        float end = index + 1 < shots.size() ? shots[index + 1].time : length;
        // The camera sets out and arrives a little more softly than at an even pace. Until its first shot begins, it waits.
        float share = std::max(0.f, (time - shot.time) / (end - shot.time));
        share += (ramp(0, 1, share) - share) / 2;

        Vec3 eye = shot.subject(time) + shot.from + (shot.to - shot.from) * share;
        Vec3 aim = shot.aim ? shot.aim(time) : shot.subject(time);
        Vec3 way = aim - eye;
        float down = -std::atan2(way.y, std::hypot(way.x, way.z)) * kDegrees;
        float heading = std::atan2(way.x, way.z) * kDegrees;

        track.keys.push_back({eye, Quat::euler({down, heading, 0})});
        track.scales.push_back({std::lerp(shot.fov, shot.endFov, share), 1, 1});  // the x scale is the field of view
    }
    return made;
}

}  // namespace content
