// Particles: what an emitter is told, their flight, and the component that shows them in space.
#pragma once

#include "engine/Callback.h"
#include "engine/space/Mesh.h"

namespace engine {

// One row of a table of effects. Lengths are metres (canvas units when drawn flat), times seconds.
struct Emission {
    enum Facing : uint8_t { Camera, Ground, Along, Tumbling };  // Along: stretched the way it flies
    struct Range {
        float from = 0, to = 0;
    };
    int burst = 0;       // at once, at the start
    float rate = 0;      // a second
    float delay = 0;     // before the start
    float duration = 1;  // of the emission
    bool loops = false;
    bool prewarmed = false;  // begins as if it had run for a lifetime
    bool follows = false;    // moves with its node; else stays where it was born
    Facing facing = Camera;
    Range life = {1, 1};
    Vec3 origin = {0, 0, 0}, box = {0, 0, 0};  // born within this half size
    float ring = 0;                            // and on a level circle of this radius
    Vec3 velocity = {0, 0, 0};
    float scatter = 0;  // more speed, any way
    float outward = 0;  // more speed, away from the ring's middle
    float gravity = 0, drag = 0;
    float swirl = 0;  // degrees a second about the upright through where it began
    float sway = 0;   // from side to side
    Range size = {.1f, .1f};
    float growth = 1;                   // its size at the end, as a multiple
    float stretch = 1;                  // length for a width of 1
    float spin = 0;                     // degrees a second, at most
    float fadeIn = .1f, fadeOut = .4f;  // shares of its life
    Color colors[3] = {};               // each has one of them
    Rect cell = {0, 0, 1, 1};           // of the picture
};

class ParticleStream {
public:
    struct Sprite {
        Vec3 place, velocity;
        float size, angle;  // radians
        Color color;
    };
    explicit ParticleStream(const Emission& emission = {}, uint32_t seed = 1) : emission(emission), mRandom(seed) {}
    Emission emission;

    void restart();
    void stop() { mStopped = true; }  // those that live fly on
    bool playing() const;
    void advance(float seconds, Vec3 source = {});
    std::vector<Sprite> sprites() const;
    // On the canvas, x and y times `scale`.
    void drawFlat(DrawList& list, const Material* material = nullptr, float scale = 1) const;

    struct Particle {
        Vec3 place, velocity, axis;
        float age, life, size, angle, spin;
        uint8_t color;
        uint32_t seed;
        Vec3 rotation;  // degrees; for those who follow a particle
    };
    static constexpr size_t kMostParticles = 2000;
    std::vector<Particle>& particles() { return mParticles; }  // in the order of sprites()
    float time() const { return mTime; }

private:
    bool emits() const;
    void step(float seconds, Vec3 from, Vec3 to);
    void emit(Vec3 source);
    float random(float from, float to);

    std::vector<Particle> mParticles;
    Vec3 mSource;
    float mTime = 0, mOwed = 0;
    uint32_t mRandom;
    bool mBegun = false, mBurst = false, mStopped = false;
};

}  // namespace engine

// Shows a stream of particles from its node, in one draw call; starts again when it is switched on. Its material has the
// shader "Palvo/Sprite".
class Particles : public MeshRenderer {
public:
    engine::ParticleStream stream;
    Callback<> onAdvanced;  // each frame, between their flight and their drawing

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void CopyFrom(const Component& other) override;
};
