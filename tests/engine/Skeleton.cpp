/*
 * Checks mirroring and reaching on a small pair of legs, where only the right one has a knee and a
 * foot. Poses hold places relative to the parent bone; placeOf() adds them up along the chain,
 * which lets the tests compare a foot with a target.
 */
#include "engine/space/Skeleton.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Bones are known by the order in which legs() adds them, so both lists must change together.
enum { kHips, kLeftThigh, kRightThigh, kKnee, kFoot };

Skeleton legs() {
    Skeleton made;
    made.add("Bip", -1);
    made.add("L_Thigh", kHips);
    made.add("R_Thigh", kHips);
    made.add("R_Calf", kRightThigh);
    made.add("R_Foot", kKnee);
    return made;
}

BonePose standing() { return {{{0, 1, 0}}, {{-.1f, 0, 0}}, {{.1f, 0, 0}}, {{0, -.5f, 0}}, {{0, -.4f, 0}}}; }

}  // namespace

TEST(Skeleton, mirrorsPairsAndLeavesABoneWithoutItsTwin) {
    BonePose pose = standing();
    pose[kHips] = {{.2f, 1, 0}, {.05f, .1f, .02f, .99f}};
    pose[kLeftThigh] = {{-.12f, -.05f, .02f}, {.1f, -.25f, -.3f, .915f}};
    // There is no L_Calf to swap with, so this rotation has to come out untouched.
    pose[kKnee].rotation = {0, .6f, 0, .8f};
    legs().mirror(pose);
    EXPECT_EQ(pose[kHips].position, Vec3(-.2f, 1, 0));
    EXPECT_EQ(pose[kHips].rotation, (Quat{.05f, -.1f, -.02f, .99f}));
    EXPECT_EQ(pose[kRightThigh].position, Vec3(.12f, -.05f, .02f));
    EXPECT_EQ(pose[kRightThigh].rotation, (Quat{.1f, .25f, .3f, .915f}));
    EXPECT_EQ(pose[kLeftThigh].position, Vec3(-.1f, 0, 0));
    EXPECT_EQ(pose[kKnee].rotation, (Quat{0, .6f, 0, .8f}));
}

TEST(Skeleton, reachesWithTheKneeTowardsThePoleAndTheFootAsItWas) {
    const Vec3 hip = {.1f, 1, 0}, ahead = {0, 0, 1};
    // The hip is at height 1 and the leg .5 + .4 = .9 long, so a target too far below leaves the
    // foot at .1. A target in the hip itself gives no direction, and the leg hangs straight down
    // too.
    struct {
        Vec3 target, ends;
    } rows[] = {
        {{.1f, .3f, 0}, {.1f, .3f, 0}},
        {{.4f, .5f, .4f}, {.4f, .5f, .4f}},
        {{0, .6f, -.5f}, {0, .6f, -.5f}},
        {{.1f, -2, 0}, {.1f, .1f, 0}},  // out of reach
        {hip, {.1f, .1f, 0}},
    };

    Skeleton skeleton = legs();
    for (auto& row : rows) {
        BonePose pose = standing();
        skeleton.reach(pose, kFoot, row.target, ahead, ahead);
        Motion::Key foot = skeleton.placeOf(pose, kFoot);
        EXPECT_LT((foot.position - row.ends).length(), .002f);
        EXPECT_LT(degreesBetween(foot.rotation, {}), .1f);
        EXPECT_GE(skeleton.placeOf(pose, kKnee).position.z, (hip + foot.position).z / 2);
        EXPECT_NEAR(pose[kKnee].rotation.y, 0, .001f);  // a knee is a hinge
        EXPECT_NEAR(pose[kKnee].rotation.z, 0, .001f);
    }
}
