#pragma once

#include "engine/space/Motion.h"

#include <span>

namespace engine {

// Each bone of a skeleton as its parent sees it.
using BonePose = std::vector<Motion::Key>;

// Bones in an array, parents first, so that a pose can be sampled, mirrored and bent before it is written to the nodes.
class Skeleton {
public:
    Skeleton() = default;
    // Finds the nodes with these names below the root; those that aren't there are left out.
    Skeleton(const Node& root, std::span<const char* const> names);
    void add(const String& name, int parent, Node* node = nullptr);

    int size() const { return int(mBones.size()); }
    int find(std::string_view name) const;                                              // -1 when there is none
    int parent(int bone) const { return bone < 0 ? -1 : mBones[size_t(bone)].parent; }  // -1 when there is none

    BonePose read() const;  // the pose in which the nodes stand now
    void write(const BonePose& pose) const;
    // Bones without a track keep what the pose has. A loop begins again, any other motion holds its end.
    void sample(const Motion& motion, float time, BonePose& pose) const;
    // Mirrors the pose across x: bones that begin with "L_" and "R_" change places. A bone without its twin stays.
    void mirror(BonePose& pose) const;

    // Where a bone is, as seen from the parent of the first bone.
    Motion::Key placeOf(const BonePose& pose, int bone) const;
    void turnTo(BonePose& pose, int bone, const Quat& rotation) const;  // as seen from the parent of the first bone, too
    // Two-bone IK: turns the two bones above `end` so that it stands at the target, or as near as they reach, and keeps its
    // own rotation. `pole` and `bend` are directions: the way that the joint between the two bones has to point, and the way that
    // it points while no bone is turned.
    void reach(BonePose& pose, int end, Vec3 target, Vec3 pole, Vec3 bend) const;

private:
    struct Bone {
        String name;
        int parent;  // the bone above it, or -1
        int twin;    // the same bone on the other side; one in the middle is its own twin; -1 when there is none
        Handle<Node> node;
    };
    std::vector<Bone> mBones;
};

float degreesBetween(const Quat& a, const Quat& b);

}  // namespace engine
