#pragma once

#include "engine/space/Motion.h"
#include "sandbox/content/figures/People.h"

namespace content {

// How a body is held, by the angles of its bones. (Stance.h has the other way: by where hands and feet are.)
// Degrees from standing upright with hanging arms. By x the trunk leans forward and limbs swing back, so that an arm or a leg goes
// ahead with a negative x. y turns, z goes outwards; a knee or an elbow bends by x.
struct Pose {
    Vec3 turns[kBones];
    Vec3 shift;  // metres that the hips have moved

    Pose& turn(int bone, Vec3 degrees);
    Pose& both(int rightBone, Vec3 degrees);                           // turns the bones on both sides, mirrored
    Pose& arm(int upperArm, Vec3 raise, float elbow, Vec3 hand = {});  // `raise` turns the upper arm
    Pose& twist(int upperArm, float inwards);  // swings a bent forearm, as if the upper arm turned about itself
    Pose& arms(Vec3 raise, float elbow, Vec3 hand = {});
    Pose& move(Vec3 metres);
    Pose& crouch(float metres);  // sinks by so many metres; the feet stay
};

Pose between(const Pose& a, const Pose& b, float share);
Pose mirrored(const Pose& pose);

struct PoseKey {
    float time;
    Pose pose;
};
// Moves softly from key to key. A motion that loops ends where it began.
Ref<engine::Motion> moveBody(const String& name, float length, bool loops, const std::vector<PoseKey>& keys);
Ref<engine::Motion> moveBody(const String& name, float length, bool loops, const std::function<Pose(float share)>& pose);

// A face: how far the lids are closed, the brows raised and slanted, the mouth smiles, is open and is pursed.
struct Mien {
    float lids = 0, brows = 0, slant = 0, smile = 0, open = 0, purse = 0;
};
Ref<engine::Motion> moveFace(const String& name, float length, bool loops, const std::function<Mien(float time)>& mien);

// ---- Motions.cpp: the motions of each bundle

using Motions = std::vector<Ref<engine::Motion>>;
void addCommonMotions(Motions& to);
void addSecretaryMotions(Motions& to);
void addDollMotions(Motions& to);
void addTrainingMotions(Motions& to);
inline constexpr int kStar = 5;                     // stands for a star of any position
void addShowMotions(Motions& to, int position);     // what a player shows with his ball
void addFaceMotions(Motions& to, const char* who);  // `who` is a part of their names, such as "sec"
void addIdleFaces(Motions& to);                     // what the secretary's face does on the home screen

}  // namespace content
