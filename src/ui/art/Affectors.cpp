/*
 * Reshapes a node's particles in place after each advance of their stream. Enabling an affector
 * hooks step() to onAdvanced, and step() hands the particles to the Affect of the subclass.
 * Affectors on one node edit the same particles, so each works on what those called before it left
 * behind. placeOf() brings node positions into the measure of the particles, and playTime() is the
 * clock for rules that follow the emission.
 */
#include "ui/art/Affectors.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

namespace RORUR::Art::Particle {

using namespace engine;

static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr float kTiny = .0001f;  // what is no larger counts as 0

static Vec3 reflect(Vec3 way, Vec3 normal) { return way - normal * (2 * dot(way, normal)); }

// The rotation that makes something look along a way, twisted about it by so many degrees.
static Quat along(Vec3 way, float twist) {
    constexpr float kNoWay = .001f;  // what is no longer has no direction
    return way.length() > kNoWay ? Quat::around(unit(way), twist) * Quat::euler(anglesOf(way)) : Quat();
}

// Between two keys lies a cubic that has their slopes.
float Curve::operator()(float time) const {
    // Needs keys sorted by time. The key before the one found is no later than `time`, so the span
    // below is greater than 0 even if two keys share a time.
    auto next = std::find_if(keys.begin(), keys.end(), [time](auto& key) { return key.time > time; });
    if (next == keys.end()) return keys.empty() ? 0 : keys.back().value;
    if (next == keys.begin()) return next->value;
    const Key& a = next[-1];
    const Key& b = *next;
    float span = b.time - a.time;
    float t = (time - a.time) / span;
    float level = std::lerp(a.value, b.value, t * t * (3 - 2 * t));  // as if both slopes were 0
    // Slopes are per unit of time while t runs from 0 to 1, hence the factor span. From a key (0,
    // 1) to (1, 0), both with slopes of -1.5, time .25 gives .844 - .141 = .703.
    return level + span * t * (1 - t) * (a.outTangent * (1 - t) - b.inTangent * t);
}

void Affector::OnEnable() {
    m_System = node().GetComponent<Particles>();
    if (m_System) m_System->onAdvanced += bind(this, &Affector::step);
}

void Affector::OnDisable() {
    if (m_System) m_System->onAdvanced -= bind(this, &Affector::step);
}

void Affector::step() { Affect(stream().particles()); }

Vec3 Affector::placeOf(const Node* other) const {
    Vec3 inWorld = other ? other->position() : node().position();
    // Only the position is taken off, not rotation or scale. With the node at x = 5 and the other
    // at x = 8, this gives 3 for particles that follow and 8 for those that don't.
    return stream().emission.follows ? inWorld - node().position() : inWorld;
}

float Affector::playTime() const {
    const Emission& e = stream().emission;
    float time = std::max(stream().time() - e.delay, 0.f);
    // With a delay of 1 and a duration of 4, a stream time of 10 gives 9 mod 4 = 1 if it loops,
    // else 4. The test for a duration above 0 keeps fmod from yielding NaN.
    return e.loops && e.duration > 0 ? std::fmod(time, e.duration) : std::min(time, e.duration);
}

// Comparing floats exactly works here, as std::min returns the duration itself and fmod stays
// below it.
bool Affector::hasRunOut() const { return playTime() == stream().emission.duration; }  // where playTime() stops

void AimToVelocity::Affect(All& particles) {
    if (hasRunOut()) return;
    for (auto& p : particles) {
        p.angle = std::atan2(-p.velocity.x, p.velocity.y);                      // turns its picture, as seen from the front
        p.rotation = along(p.velocity, playTime() * twistRotateAngle).euler();  // for a node that flies along with it
    }
}

void BounceInSphere::Affect(All& particles) {
    Vec3 middle = placeOf(nullptr);
    for (auto& p : particles) {
        Vec3 away = p.place - middle;
        if (bounceOnGround && away.y < groundLevel) {
            // Lifting it to the ground matters as much as the flip: a slow particle still below it
            // in the next frame would have its velocity turned down again.
            away.y = groundLevel;
            p.velocity.y = -p.velocity.y;
        }
        if (away.length() > bounceRadius) {
            p.velocity = reflect(p.velocity, unit(away));
            away = unit(away) * bounceRadius;
        }
        p.place = middle + away;
    }
}

void MagnetToTarget::Affect(All& particles) {
    Vec3 goal = target ? placeOf(target.get()) : Vec3(0, 0, 0);
    float share = playTime() / std::max(stream().emission.duration, kTiny);
    // The frame time makes the pull an acceleration: a curve value of 1 and a scale of 6 add a
    // speed of .12 in a frame of .02 seconds.
    float pull = magnetPowerCurve(share) * magnetPowerScale * Clock::deltaTime();
    float fastest = maxSpeedCurve(share) * maxSpeedScale;
    for (auto& p : particles) {
        p.velocity = p.velocity + unit(goal - p.place) * pull;
        if (p.velocity.length() > fastest) p.velocity = unit(p.velocity) * fastest;
    }
}

void PlaceToGrid::OnEnable() {
    Affector::OnEnable();
    // The grid is built once and kept, so changes to its fields or to the node's rotation show
    // only after it is enabled again.
    m_PosList.clear();
}

// How far aside a line of the grid lies. With a share of .5, that is 0, half a step, 0, half a step …, and never a whole one.
Vec3 PlaceToGrid::CalcOffset(Vec3 shares, int line) const {
    auto aside = [line](float step, float share) {
        float total = step * share * float(line);
        return step > kTiny ? std::fmod(total, step) : total;
    };
    return {aside(step.x, shares.x), aside(step.y, shares.y), aside(step.z, shares.z)};
}

const std::vector<Vec3>& PlaceToGrid::grid() {
    if (!m_PosList.empty()) return m_PosList;
    // Counts whole steps and leaves out the far end: a range of 2 with a step of .5 gives 4
    // points, at 0, .5, 1 and 1.5 from min. At least one remains, so Affect can divide by the
    // grid's size.
    auto cells = [](float range, float step) { return step > kTiny ? int(std::max(1.f, std::abs(range) / step)) : 1; };
    Quat turn = stream().emission.follows ? Quat() : node().rotation();  // particles that follow a node don't turn with it
    Vec3 range = max - min;

    for (int x = 0; x < cells(range.x, step.x); ++x)
        for (int y = 0; y < cells(range.y, step.y); ++y)
            for (int z = 0; z < cells(range.z, step.z); ++z) {
                Vec3 shift = CalcOffset(stepOffsetX, x) + CalcOffset(stepOffsetY, y) + CalcOffset(stepOffsetZ, z);
                m_PosList.push_back(turn * (min + step * Vec3(float(x), float(y), float(z)) + shift));
            }

    if (random) std::shuffle(m_PosList.begin(), m_PosList.end(), std::minstd_rand(uint32_t(Clock::wallMilliseconds())));
    return m_PosList;
}

void PlaceToGrid::Affect(All& particles) {
    for (auto& p : particles) p.place = grid()[p.seed % grid().size()];
}

void PlaceToSphere::Affect(All& particles) {
    if (hasRunOut()) return;
    for (size_t i = 0; i < particles.size(); ++i) {
        float placeOnLine = particleDensity(float(i) / float(maxParticles));                     // from 0 to 1
        // At the middle of the line, .5, this is half of pi, the equator; with a thetaScale of 28
        // the line has then wound round 14 times.
        float down = (minimumRadiusOffset + placeOnLine * (1 - 2 * minimumRadiusOffset)) * kPi;  // the angle from the upper pole
        float around = placeOnLine * thetaScale * 2 * kPi;                                       // the angle about the axis
        particles[i].place = Vec3(std::sin(down) * std::sin(around), std::cos(down), std::sin(down) * std::cos(around)) * radius;
    }
}

void Tornado::Affect(All& particles) {
    Vec3 middle = placeOf(tornadoCenter.get());
    for (auto& p : particles) {
        Quat turn = Quat::euler(rotateVector * (velocity(p.age / p.life) * velocityScale * Clock::deltaTime()));
        p.place = turn * (p.place - middle) + middle;
        // The velocity turns too, or the particle would keep flying its old way while its place
        // circles.
        p.velocity = turn * p.velocity;
    }
}

void TransferTransformToOtherObject::Affect(All& particles) {
    auto sprites = stream().sprites();
    Vec3 origin = node().position() - placeOf(nullptr);  // the point of the world from which the particles' places are measured
    for (size_t i = 0; i < transforms.size(); ++i) {
        Node* other = transforms[i].get();
        if (other) other->SetActive(i < sprites.size());
        if (!other || i >= sprites.size()) continue;
        if (transferPosition) other->SetPosition(origin + sprites[i].place);
        if (transferRotation) other->SetEulerAngles(particles[i].rotation);  // a sprite has none
        if (transferScale) other->SetLocalScale(Vec3(1, 1, 1) * sprites[i].size);
        if (transferColor) tint(i, sprites[i].color);
    }
}

void TransferTransformToOtherObject::tint(size_t index, Color color) {
    auto* renderer = transforms[index]->GetComponent<MeshRenderer>();
    if (!renderer || !renderer->materials.get(0)) return;
    materials.resize(transforms.size());
    // Copies just once: later frames find the renderer still showing the copy. If it has been
    // given another material since, that one is copied in turn.
    bool hasOwnCopy = materials[index].get() == renderer->materials[0].get();
    if (!hasOwnCopy) {
        materials[index] = renderer->materials[0]->Copy();
        renderer->materials = renderer->materials.copy();  // the array is shared, too
        renderer->materials[0] = materials[index];
    }
    materials[index]->SetColor("_Color", color);
}

void TweenToTarget::Affect(All& particles) {
    Vec3 goal = placeOf(target.get());
    for (auto& p : particles) {
        Vec3 from = p.place + p.velocity * accelScale;
        // Starts from the place the last frame left, so the shares add up: with a resting goal and
        // no accelScale, a curve value of .1 takes a distance of 10 to 9, then to 8.1.
        p.place = from + (goal - from) * std::clamp(lerpCurve(p.age / p.life), 0.f, 1.f);
    }
}

void WarpToSide::Affect(All& particles) {
    if (hasRunOut()) return;
    nextWarpDirection.resize(ParticleStream::kMostParticles);
    std::uniform_real_distribution<float> share(0, 1);
    for (size_t i = 0; i < particles.size(); ++i) {
        if (share(mDice) <= frequency) continue;
        Quat turn = along(particles[i].velocity, std::lerp(twistAngleMin, twistAngleMax, share(mDice)));
        // With an unchanged velocity and twist, a throw of (1, 0, 0) is undone by the next of (-1,
        // 0, 0).
        Vec3 side = nextWarpDirection[i] ? warpVector * Vec3(-1, -1, 1) : warpVector;  // z is the way ahead, and stays
        particles[i].place = particles[i].place + turn * side * warpDistance;
        nextWarpDirection[i].flip();
    }
}

}  // namespace RORUR::Art::Particle
