#include "engine/space/Particles.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

namespace engine {
namespace {

constexpr float kWarmingStep = .1f;    // seconds
constexpr float kLongestWarming = 60;  // seconds
constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr Vec2 kCorners[4] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};

Vec2 turned(Vec2 v, float radians) {
    float c = std::cos(radians);
    float s = std::sin(radians);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

Vec3 turnedLevel(Vec3 v, float radians) {
    Vec2 level = turned({v.x, v.z}, radians);
    return {level.x, v.y, level.y};
}

Vec2 uvOf(const Rect& cell, Vec2 corner) {
    return {cell.x + cell.width * (corner.x + 1) / 2, cell.y + cell.height * (corner.y + 1) / 2};
}

// Where a corner lies as seen from the sprite's middle, in its own plane. Paper that tumbles turns over while it spins, and so is
// seen edge on at times.
Vec2 offsetOf(const Emission& emission, const ParticleStream::Sprite& sprite, Vec2 corner) {
    constexpr float kTurnsOver = 2.3f;  // times as fast as it spins
    float width = emission.facing == Emission::Tumbling ? std::cos(sprite.angle * kTurnsOver) : 1;
    return turned(corner * Vec2{width, emission.stretch} * (sprite.size / 2), sprite.angle);
}

// The shader turns sprites towards the camera: the `normal` tells it how far to move a corner over the screen.
Mesh::Vertex vertexOf(const Emission& emission, const ParticleStream::Sprite& sprite, Vec3 place, Vec2 corner) {
    Mesh::Vertex vertex = {.place = place, .normal = {0, 0, 0}, .uv = uvOf(emission.cell, corner), .light = 0};
    Vec2 offset = offsetOf(emission, sprite, corner);
    if (emission.facing == Emission::Ground) {
        vertex.place = place + Vec3(offset.x, 0, offset.y);
    } else if (emission.facing == Emission::Along) {
        Vec3 along = unit(sprite.velocity) * (sprite.size / 2);
        vertex.place = place + along * (corner.y * emission.stretch);
        vertex.normal = along * corner.x;
        vertex.light = 1;  // tells the shader that the normal runs along a ribbon, and is as long as half its width
    } else {
        vertex.normal = offset;
    }
    return vertex.paint(sprite.color);
}

}  // namespace

float ParticleStream::random(float from, float to) {
    mRandom = mRandom * 1664525 + 1013904223;
    // If its bits weren't mixed, every twelfth number would be much like the last one.
    uint32_t mixed = (mRandom ^ mRandom >> 16) * 0x7FEB352Du;
    return from + (to - from) * float(mixed >> 8) / float(1 << 24);
}

// Goes on with its random numbers, so that no start looks like the one before.
void ParticleStream::restart() { *this = ParticleStream(emission, mRandom); }

// A frame may take longer than the whole emission: the burst comes all the same.
bool ParticleStream::emits() const {
    return !mStopped && (emission.loops || !mHasBurst || mTime < emission.delay + emission.duration);
}
bool ParticleStream::playing() const { return emits() || !mParticles.empty(); }

void ParticleStream::emit(Vec3 source) {
    const Emission& e = emission;
    if (mParticles.size() >= kMostParticles) return;

    auto within = [this](Vec3 half) { return Vec3{random(-half.x, half.x), random(-half.y, half.y), random(-half.z, half.z)}; };
    Vec3 out = turnedLevel({1, 0, 0}, random(0, kTurn));

    Particle& p = mParticles.emplace_back();
    p.axis = source + e.origin;
    p.place = p.axis + within(e.box) + out * e.ring;
    p.velocity = e.velocity + unit(within({1, 1, 1})) * e.scatter + out * e.outward;

    p.life = std::max(random(e.life.from, e.life.to), 1e-3f);
    p.size = random(e.size.from, e.size.to);
    p.angle = e.spin > 0 ? random(0, kTurn) : 0;
    p.spin = random(-e.spin, e.spin) / kDegreesPerRadian;
    p.seed = mRandom >> 8;
    p.color = uint8_t(random(0, std::size(e.colors) - .001f));  // is rounded down, and never becomes the number of colours
}

void ParticleStream::step(float seconds, Vec3 from, Vec3 to) {
    const Emission& e = emission;

    for (Particle& p : mParticles) {
        p.age += seconds;
        p.velocity = (p.velocity - Vec3(0, e.gravity * seconds, 0)) * std::exp(-e.drag * seconds);
        p.place = p.place + p.velocity * seconds;
        if (e.swirl != 0) p.place = p.axis + turnedLevel(p.place - p.axis, e.swirl * seconds / kDegreesPerRadian);
        p.angle += p.spin * seconds;
    }

    std::erase_if(mParticles, [](const Particle& p) { return p.age >= p.life; });

    bool emitting = emits();  // when the step begins: it may be longer than the rest of the emission
    mTime += seconds;
    if (!emitting || mTime < e.delay) return;
    if (!std::exchange(mHasBurst, true))
        for (int i = 0; i < e.burst; ++i) emit(to);
    // Spread over the way since the last step, so that a fast ball leaves no clumps.
    mOwed = std::min(mOwed + e.rate * seconds, float(kMostParticles));
    for (; mOwed >= 1; mOwed -= 1) emit(from + (to - from) * random(0, 1));
}

void ParticleStream::advance(float seconds, Vec3 source) {
    if (!std::exchange(mBegun, true)) {
        mSource = source;
        int steps = emission.prewarmed ? int(std::min(emission.life.to, kLongestWarming) / kWarmingStep) : 0;
        for (int i = 0; i < steps; ++i) step(kWarmingStep, source, source);
    }
    Vec3 before = std::exchange(mSource, source);
    step(seconds, before, source);
}

std::vector<ParticleStream::Sprite> ParticleStream::sprites() const {
    const Emission& e = emission;
    std::vector<Sprite> all;
    for (const Particle& p : mParticles) {
        float share = p.age / p.life;
        float eased = 1 - (1 - share) * (1 - share);
        Color color = e.colors[p.color];
        float fadeIn = e.fadeIn > 0 ? share / e.fadeIn : 1;
        float fadeOut = e.fadeOut > 0 ? (1 - share) / e.fadeOut : 1;
        color.a *= std::min({1.f, fadeIn, fadeOut});

        constexpr float kSwaying = 1.7f;  // radians a second
        // Each swings at its own time, since no two live equally long. Any large factor makes much of that small difference.
        float phase = p.life * 97;
        Vec3 place = p.place + Vec3(e.sway * std::sin(p.age * kSwaying + phase), 0, 0);
        all.push_back({place, p.velocity, p.size * (1 + (e.growth - 1) * eased), p.angle, color});
    }
    return all;
}

void ParticleStream::drawFlat(DrawList& list, const Material* material, float scale) const {
    for (Sprite sprite : sprites()) {
        if (emission.facing == Emission::Along) sprite.angle = std::atan2(-sprite.velocity.x, sprite.velocity.y);

        Vec2 corners[4], uv[4];
        for (int i = 0; i < 4; ++i) {
            corners[i] = (sprite.place.xy() + offsetOf(emission, sprite, kCorners[i])) * scale;
            uv[i] = uvOf(emission.cell, kCorners[i]);
        }

        Color c = sprite.color;
        bool isDot = !material && emission.facing == Emission::Camera;
        if (isDot) {
            float size = sprite.size * scale;
            list.fill({sprite.place.x * scale - size / 2, sprite.place.y * scale - size / 2, size, size}, c, size / 2);
        } else {
            list.quad(
                material ? material->GetTexture("_MainTex") : nullptr, corners, uv, {c, c, c, c}, material && material->additive);
        }
    }
}

}  // namespace engine

using namespace engine;

void Particles::OnCreate() {
    static uint32_t made = 0;
    uint32_t seed = ++made * 2654435761u;  // far from that of the emitter before, so that the two don't look alike
    stream = ParticleStream(stream.emission, seed);
    mesh = New<Mesh>();
    inWorld = true;
}

void Particles::OnEnable() {
    MeshRenderer::OnEnable();
    stream.restart();
    mesh->clear();
}

void Particles::OnLateFrame() {
    const Emission& e = stream.emission;
    Vec3 here = node().position();
    // Particles that follow the node count their places from there.
    stream.advance(Clock::deltaTime(), e.follows ? Vec3() : here);
    onAdvanced();
    mesh->clear();
    mesh->margin = e.size.to * std::max(1.f, e.growth) * std::max(1.f, e.stretch);
    for (auto& sprite : stream.sprites()) {
        Vec3 place = e.follows ? here + sprite.place : sprite.place;
        auto corner = [&](int i) { return vertexOf(e, sprite, place, kCorners[i]); };
        mesh->addQuad(corner(0), corner(1), corner(2), corner(3));
    }
}

void Particles::CopyFrom(const Component& other) {
    auto& from = static_cast<const Particles&>(other);
    materials = from.materials.copy();
    stream.emission = from.stream.emission;
}
