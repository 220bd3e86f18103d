#pragma once

#include "engine/space/Particles.h"

#include <random>

// Rules that reshape the particles of their node every frame. Their places are measured from the middle of the world, or from the
// node if its emission `follows` it. PlaceToGrid and PlaceToSphere put particles around that point, wherever the node is.
namespace RORUR::Art::Particle {

// A value that changes with time: a smooth curve through its keys.
struct Curve {
    struct Key {
        float time, value, inTangent = 0, outTangent = 0;
    };
    std::vector<Key> keys = {{0, 1}};
    float operator()(float time) const;
};

// Base of the rules: calls Affect each frame, once the particles have moved.
class Affector : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

protected:
    using Particle = engine::ParticleStream::Particle;
    using All = std::vector<Particle>;
    virtual void Affect(All& particles) = 0;
    engine::ParticleStream& stream() const { return m_System->stream; }
    Vec3 placeOf(const Node* other) const;  // measured like the places of the particles; nullptr stands for the affector's node
    float playTime() const;                 // seconds since the emission began, or began again
    // Whether the emission is over; one that loops never is. Rules that don't ask this go on until the last particle is gone.
    bool hasRunOut() const;

private:
    void step();
    Handle<Particles> m_System;
};

// Turns the particles to where they fly.
class AimToVelocity : public Affector {
public:
    float twistRotateAngle = 0;  // degrees a second

private:
    void Affect(All& particles) override;
};

// Keeps the particles in a sphere around the node: they bounce off its inside, and off the ground.
class BounceInSphere : public Affector {
public:
    float bounceRadius = 1;
    float groundLevel = 0;  // how high the ground is above the node
    bool bounceOnGround = false;

private:
    void Affect(All& particles) override;
};

// Pulls the particles towards a target. Its curves run over the time of the emission.
class MagnetToTarget : public Affector {
public:
    Handle<Node> target;  // none: the origin
    Curve magnetPowerCurve, maxSpeedCurve;
    float magnetPowerScale = 6, maxSpeedScale = 1;

private:
    void Affect(All& particles) override;
};

// Puts each particle onto a point of a grid.
class PlaceToGrid : public Affector {
public:
    Vec3 min = {-1, -1, 0}, max = {1, 1, 0}, step = {.1f, .1f, 0};
    // Each step along x, y or z also moves the points aside, by these shares of a step. By default every second row lies half a
    // step aside.
    Vec3 stepOffsetX = {0, 0, 0}, stepOffsetY = {.5f, 0, 0}, stepOffsetZ = {0, 0, 0};
    bool random = true;  // deals the points out in any order
    const std::vector<Vec3>& grid();
    void OnEnable() override;

private:
    void Affect(All& particles) override;
    Vec3 CalcOffset(Vec3 shares, int line) const;
    std::vector<Vec3> m_PosList;
};

// Lines the particles up on a sphere, in a spiral from pole to pole.
class PlaceToSphere : public Affector {
public:
    float radius = 1;
    float minimumRadiusOffset = .02f;  // how far from the poles their line begins and ends: a share of the way from pole to pole
    float thetaScale = 28;             // how often their line winds round the sphere
    // Where on this line each particle has its place, from the first one to the last: 0 is the upper end, 1 the lower.
    Curve particleDensity = {{{0, 1, 0, -1.5f}, {1, 0, -1.5f, 0}}};
    int maxParticles = 1000;  // how many particles fill the sphere

private:
    void Affect(All& particles) override;
};

// Whirls the particles round a centre.
class Tornado : public Affector {
public:
    Handle<Node> tornadoCenter;
    Vec3 rotateVector = {0, 1, 0};  // degrees a second about each axis, times `velocity` and `velocityScale`
    Curve velocity;                 // over the life of a particle
    float velocityScale = 60;

private:
    void Affect(All& particles) override;
};

// Lets nodes fly as the particles do.
class TransferTransformToOtherObject : public Affector {
public:
    std::vector<Handle<Node>> transforms;
    bool transferPosition = true, transferRotation = false, transferScale = false, transferColor = false;

private:
    void Affect(All& particles) override;
    void tint(size_t index, Color color);
    std::vector<Ref<Material>> materials;  // a copy for each of the `transforms`, since clones of a node share their materials
};

// Brings the particles to a target during their life.
class TweenToTarget : public Affector {
public:
    Handle<Node> target;
    Curve lerpCurve;
    float accelScale = 0;  // each frame first moves a particle on, as far as it flies in so many seconds

private:
    void Affect(All& particles) override;
};

// Throws the particles from one side to the other, so that they zigzag like lightning.
class WarpToSide : public Affector {
public:
    Vec3 warpVector = {1, 0, 0};
    float warpDistance = 1, twistAngleMin = 0, twistAngleMax = 360;
    float frequency = .5f;  // the share of the frames in which a particle is left alone

private:
    void Affect(All& particles) override;
    std::vector<bool> nextWarpDirection;  // for each particle, whether it is thrown to the other side next
    std::minstd_rand mDice;
};

}  // namespace RORUR::Art::Particle
