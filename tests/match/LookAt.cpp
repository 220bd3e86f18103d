/*
 * Tries the components that turn, move and synchronise cameras on bare nodes, without a match.
 * ObjectLookatTarget and AngleSmoothly are called directly, while the tracker and the syncs do
 * their work in engine::Loop::frame. Each test compares the resulting pose or lens with values
 * worked out by hand.
 */
#include "match/LookAt.h"

#include "engine/Loop.h"
#include "match/camera/CameraSyncs.h"
#include "match/camera/Trackers.h"

#include <gtest/gtest.h>

TEST(LookAt, turnsWithinItsLimits) {
    Node* eye = Node::Create("eye");
    Node* target = Node::Create("target");
    auto* look = eye->AddComponent<ObjectLookatTarget>();
    look->m_lookat_tgt = target;

    using Mode = ObjectLookatTarget::ROT_MODE;
    // An unturned eye looks along +z; a positive y turns it towards +x and a positive x tilts it
    // down. A target at (10, 0, 0) is thus 90 degrees away, and a ratio of .5 goes 45. To the
    // left, a most of 5 stops at -5, written 355. A target only .05 away causes no turn.
    const struct {
        Vec3 at;
        Mode mode;
        float ratio, most;
        Vec3 limits, expected;
    } cases[] = {
        {{10, 0, 0}, Mode::FULL_ROT, 1, 180, {180, 180, 180}, {0, 90, 0}},
        {{0, -10, 10}, Mode::FULL_ROT, 1, 180, {180, 180, 180}, {45, 0, 0}},
        {{10, -10, 0}, Mode::LOCAL_Y_ONLY, 1, 180, {180, 180, 180}, {0, 90, 0}},
        {{10, 0, 0}, Mode::FULL_ROT, .5f, 179, {180, 180, 180}, {0, 45, 0}},
        {{-10, 0, 0}, Mode::FULL_ROT, 1, 5, {180, 180, 180}, {0, 355, 0}},
        {{-10, -5, 0}, Mode::FULL_ROT, 1, 180, {0, 30, 0}, {0, 330, 0}},
        {{.05f, 0, 0}, Mode::FULL_ROT, 1, 180, {180, 180, 180}, {0, 0, 0}},
    };

    for (auto& c : cases) {
        eye->SetLocalEulerAngles({});
        target->SetPosition(c.at);
        look->m_rot_mode = c.mode;
        look->m_rot_hokan_ratio = c.ratio;
        look->m_max_rot_per_frame = c.most;
        look->m_limits = c.limits;
        look->SyncRot();
        Vec3 is = eye->localEulerAngles();
        // The remainder brings a difference into -180 to 180, so -5 and 355 count as equal.
        EXPECT_LT(Vec2(std::remainder(is.x - c.expected.x, 360.f), std::remainder(is.y - c.expected.y, 360.f)).length(), .01f)
            << is.x << " " << is.y;
    }
}

TEST(LookAt, followsOverTheGround) {
    Node* eye = Node::Create("eye");
    Node* player = Node::Create("player");
    eye->SetPosition({0, 8, 0});
    player->SetPosition({10, 1, -20});
    auto* tracker = eye->AddComponent<ObjectActorTracker>();
    tracker->SetTrackingObj(player);
    tracker->SetLookatObj(player);
    engine::Loop::frame(1.f / 30);
    // One frame covers 15% of the way on the ground, 1.5 of 10 and -3 of -20, and the eye keeps
    // its height of 8 although the player is at 1.
    EXPECT_LT((eye->position() - Vec3(1.5f, 8, -3)).length(), 1e-3f);
    EXPECT_NEAR(eye->eulerAngles().y, 5, .01f);  // no faster, and never tilted
    EXPECT_NEAR(eye->eulerAngles().x, 0, .01f);
    tracker->ResetPosition();
    EXPECT_EQ(eye->position(), Vec3(10, 8, -20));
}

TEST(LookAt, smoothsAYawTheShortWayAcrossTheSeam) {
    // From 170 to -150 is 40 degrees across the seam, so half of it ends at 190, which is -170. A
    // plain average would give 10.
    for (auto [from, to, half] : {std::array{10.f, 50.f, 30.f}, {170, -150, -170}, {-170, 150, 170}, {350, 30, 10}})
        EXPECT_FLOAT_EQ(AngleSmoothly::CalcSmooth(from, to, .5f), half) << from << " to " << to;
}

TEST(LookAt, camerasFollowWhatTheyAreSyncedWith) {
    Node* rig = Node::Create("rig");
    auto* first = Node::Create("first")->AddComponent<Camera>();
    auto* second = Node::Create("second")->AddComponent<Camera>();
    rig->SetLocalScale({1, 42, 1});
    rig->SetLocalEulerAngles({0, 70, 0});
    auto* lens = rig->AddComponent<CameraFovSync>();
    lens->m_tgt_trans = rig;
    lens->m_sync_type = CameraFovSync::LOCAL_SCALE_Y;
    lens->m_camera_list = {first};
    ObjectRotationSync::AddRotationSync(first->node(), rig);
    second->node().AddComponent<CameraParamSync>()->m_target_camera = first;
    // The values pass through two links, from the rig to the first camera and from there to the
    // second, so one frame need not be enough.
    for (int i = 0; i < 3; ++i) engine::Loop::frame(1.f / 30);
    EXPECT_EQ(second->fieldOfView, 42);
    EXPECT_NEAR(second->node().eulerAngles().y, 70, .01);
}
