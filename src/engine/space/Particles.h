// Particles: what an emitter is told, their flight, and the component that shows them in space.
#pragma once

#include "engine/Callback.h"
#include "engine/space/Mesh.h"

namespace engine {

// One row of a table of effects. Lengths are metres (canvas units when drawn flat), times seconds.
struct Emission {
    enum Facing : uint8_t { Camera, Ground, Along, Tumbling };  // Along: stretched in the direction in which it flies
    struct Range {
        float from = 0, to = 0;
    };
    int burst = 0;       // how many are born at once, at the start
    float rate = 0;      // how many are born each second
    float delay = 0;     // seconds before the start
    float duration = 1;  // for how many seconds particles are born
    bool loops = false;
    bool prewarmed = false;  // begins as if it had run for a lifetime
    bool follows = false;    // moves with its node; else a particle stays where it was born
    Facing facing = Camera;
    Range life = {1, 1};
    // Particles are born on a level ring around `origin`, up to `box` away from it to each side.
    Vec3 origin = {0, 0, 0}, box = {0, 0, 0};
    float ring = 0;  // its radius; with 0, it is the origin itself
    Vec3 velocity = {0, 0, 0};
    float scatter = 0;  // additional speed, in any direction
    float outward = 0;  // additional speed, away from the middle of the ring
    float gravity = 0, drag = 0;
    float swirl = 0;  // degrees a second around an upright axis through where it was born
    float sway = 0;   // how far it swings from side to side
    Range size = {.1f, .1f};
    float growth = 1;                   // how many times as large it is at the end as at the start
    float stretch = 1;                  // how many times as long as wide it is
    float spin = 0;                     // up to so many degrees a second
    float fadeIn = .1f, fadeOut = .4f;  // the shares of its life in which it fades in and out
    Color colors[3] = {};               // each particle has one of them
    Rect cell = {0, 0, 1, 1};           // the part of the picture that it shows
};

// The particles that an emission has brought forth: where they are now, and how they look there.
class ParticleStream {
public:
    struct Sprite {
        Vec3 place, velocity;
        float size, angle;  // the angle is in radians
        Color color;
    };
    explicit ParticleStream(const Emission& emission = {}, uint32_t seed = 1) : emission(emission), mRandom(seed) {}
    Emission emission;

    void restart();
    void stop() { mStopped = true; }  // no more are born; those that live fly on
    bool playing() const;
    void advance(float seconds, Vec3 source = {});  // `source`: around which place particles are born now
    std::vector<Sprite> sprites() const;
    // Draws them on the canvas; their x and y are multiplied by `scale`.
    void drawFlat(DrawList& list, const Material* material = nullptr, float scale = 1) const;

    struct Particle {
        Vec3 place, velocity;
        Vec3 axis;  // a place on the upright axis around which it swirls
        float age, life, size, angle, spin;
        uint8_t color;
        uint32_t seed;  // a random number that it keeps, for those who place or turn particles by rules of their own
        Vec3 rotation;  // degrees; it doesn't turn the particle itself, but a node that flies along with it may take it over
    };
    static constexpr size_t kMostParticles = 2000;
    std::vector<Particle>& particles() { return mParticles; }  // in the same order as sprites()
    float time() const { return mTime; }

private:
    bool emits() const;
    void step(float seconds, Vec3 from, Vec3 to);
    void emit(Vec3 source);
    float random(float from, float to);

    std::vector<Particle> mParticles;
    Vec3 mSource;
    float mTime = 0;
    float mOwed = 0;  // particles that are still to be born; a part of one waits for the next step
    uint32_t mRandom;
    bool mBegun = false;
    bool mHasBurst = false;  // whether the particles that are born at once have been born
    bool mStopped = false;
};

}  // namespace engine

// Shows a stream of particles from its node, in one draw call; starts again when it is switched on. Its material has the
// shader "Palvo/Sprite".
class Particles : public MeshRenderer {
public:
    engine::ParticleStream stream;
    Callback<> onAdvanced;  // called each frame, after they have moved and before they are drawn

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void CopyFrom(const Component& other) override;
};
