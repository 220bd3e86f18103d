#pragma once

#include "engine/space/Skeleton.h"
#include "sandbox/matches/Movement.h"

#include <functional>

namespace content {

using sandbox::matches::Shape;

// A pose by where hips, feet and hands are; solve() finds the angles of the bones. (The Pose of Moves.h has those angles itself.)
// Pairs are left, then right. Angles are degrees: x leans forward, y turns right, z leans left.
struct Stance {
    Vec3 hips;         // how far they are, in metres, from where they are when he stands upright
    Vec3 tilt;         // the angles of the hips
    Vec3 chest, head;  // their angles: of the chest from the hips, of the head from the chest
    Vec3 hands[2];     // where they would be if he stood upright; they move with the chest
    Vec3 soles[2];     // where the balls of the feet are
    Vec3 feet[2];      // their angles

    Stance mirrored() const;
    Stance between(const Stance& other, float share) const;
};

const engine::Skeleton& skeleton();            // the same for everybody; its bones have the numbers of `Bone`
engine::BonePose solve(const Stance& stance);  // the hips sink as far as a planted foot needs it

// The stance of a shape. A shape that says nothing of the legs, such as a cheer, takes them from `running`. Without `running`, he
// stands.
Stance stanceOf(Shape shape, const Stance& running);
Stance stanceOf(Shape shape);

// Makes a motion out of poses, in this number of steps; 0 stands for 30 steps a second.
Ref<engine::Motion> bake(
    const String& name, float seconds, bool loops, const std::function<engine::BonePose(float share)>& pose, int steps = 0);

}  // namespace content
