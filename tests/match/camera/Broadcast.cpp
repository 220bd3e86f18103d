// The cameras over a real match, and what drawing it costs.
#include "api/Replay.h"
#include "engine/Format.h"
#include "engine/space/Quality.h"
#include "engine/space/Vectors.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/stadium/MatchStadium.h"
#include "tests/Hand.h"
#include "tests/Screens.h"
#include "tests/match/director/Showcase.h"

#include <gtest/gtest.h>

namespace {

// Plays a showcase match with its real cameras and samples them from outside. One helper starts a
// match, picks a camera through the button and counts how often the ball leaves the picture,
// polling as the match plays on. Another waits for open play in midfield, which the button test
// and the budget test start from. The budget test then holds the match, changes the stadium under
// it and counts what each camera draws. The match belongs to the showcase helpers, and the
// functions here work on references to it.
constexpr float kUpright = 750.f / 1334;

// Viewport x runs over the whole width, so multiplying by the aspect turns the offset into parts
// of the picture's height. Whatever the shape of the screen, only the upright strip in its middle
// counts: with an aspect of 1.778, x has to be within about .158 of the centre, and with 750:1334
// within .5.
bool shows(const Camera& camera, Vec3 point) {
    Vec3 seen = camera.WorldToViewport(point);
    return seen.z > 0 && std::abs(seen.x - .5f) * camera.aspect() < kUpright / 2 && std::abs(seen.y - .5f) < .5f;
}

// The stands rise by half a metre in each, from a wall with people on it.
bool isInStand(Vec3 eye) {
    // Distance beyond a box of 24 by 34 metres around the centre, negative inside it. At x = 30
    // and z = 0 it is 6, so the stand reaches up to 2.6 + 3 = 5.6 metres there. More than 8 metres
    // out, no height will do.
    float depth = std::max(std::abs(eye.x) - 24, std::abs(eye.z) - 34);
    return depth > 0 && (eye.y < 2.6f + depth / 2 || depth > 8);
}

bool isInPlayer(MatchManager& match, Vec3 eye) {
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < 11; ++ridx)
            if ((match.GetMatchPlayer(team, ridx)->bip()->position() - eye).length() < 1.3f) return true;
    return false;
}

void expectTheBallInThePicture(int presses, MTC_MATCH_SPEED speed = MTC_MATCH_SPEED_NORMAL) {
    MatchManager& match = watchShowcase(0);
    MatchCameras& cameras = match.cameras();
    ASSERT_TRUE(playUntil([&] { return !match.m_startwait; }));

    // The presses count from the camera a match begins with. The button test below shows the round
    // they go through.
    for (int i = 0; i < presses; ++i) cameras.OnChangeMatchCameraBtn();

    int live = 0, lost = 0;
    std::map<int, int> lostBy;
    // The predicate does the measuring, once for every poll, and its result merely ends the run:
    // at the end of the match, after 4000 counted polls or at the first failure.
    playUntil([&] {
        if (match.m_palvo_match_end || live >= 4000) return true;
        match.SkipEventPlay();
        match.setMatchSpeed_3D(speed);
        MatchCameraBase& rig = *cameras.cameraOf(cameras.m_current_camera_type);
        // Only polls in which the rig of the current type is the one on air are counted. A scene's
        // camera, a pause or the wait before the start would tell nothing about the rig.
        if (cameras.camera() != rig.m_cam.get() || match.m_is_pause() || match.m_startwait) return false;

        Vec3 eye = rig.m_cam->node().position();
        EXPECT_FALSE(isInStand(eye) || isInPlayer(match, eye)) << "camera " << int(cameras.m_current_camera_type);
        ++live;
        if (!shows(*rig.m_cam, match.GetMatchBall()->m_trans_ball_model->position())) {
            ++lost;
            ++lostBy[int(cameras.m_current_camera_type)];
        }
        // Without this, a camera stuck in a stand would report the same failure thousands of
        // times.
        return testing::Test::HasFailure();
    });

    // The limit below is a share, so a run with few samples would prove little. The division is in
    // whole numbers: of 4000, at most 79 may be lost.
    EXPECT_GT(live, 1000);
    EXPECT_LT(lost, live / 50) << "of " << live << ", by camera: " << testing::PrintToString(lostBy);
}

MatchManager& inOpenPlay() {
    // Near a goal, a corner could gather everybody before a camera.
    constexpr float kMidfield = 8;  // metres from the halfway line
    MatchManager& match = watchShowcase(20);
    playUntil([&] {
        bool isInMidfield = std::abs(match.getWorkBall().position.z) < kMidfield;
        return isInMidfield && !match.m_startwait && !match.m_HistorySkipMode && !match.m_is_pause();
    });
    // One and a half seconds of play. The ball's place is checked before them and not again.
    for (int frame = 0; frame < 45; ++frame) pass(1.f / 30);

    MatchCameras& cameras = match.cameras();
    // Callers rely on the camera on air being the rig of the current type, so whatever event has
    // taken over is skipped first.
    playUntil([&] {
        match.SkipEventPlay();
        return cameras.camera() == cameras.cameraOf(cameras.m_current_camera_type)->m_cam.get();
    });
    return match;
}

void moveTo(MatchManager& match, int stadium_id) {
    MatchStadium& stadium = match.stadium();
    // Loading and dressing are routines that take their time, so each is waited for by what it
    // leaves behind: the grass and the controller, then a billboard. Dressing needs the loaded
    // stadium, and the cameras get the grass only once the new one is there.
    stadium.UnloadStadium();
    stadium.SetStadiumName(stadium_id);
    stadium.StartRoutine(stadium.LoadMatchStadium());
    playUntil([&] { return stadium.m_grass && stadium.m_stadium_ctrl; });
    stadium.StartRoutine(stadium.DressStadium(match.m_res_init_param));
    playUntil([&] { return stadium.node().GetComponentInChildren<BillboardAnim>(); });
    match.cameras().SetGrass(stadium.m_grass);
}

}  // namespace

TEST(Broadcast, theLongCameraKeepsTheBall) { expectTheBallInThePicture(0); }
TEST(Broadcast, theLongCameraKeepsUpWithTheHighestSpeed) { expectTheBallInThePicture(0, MTC_MATCH_SPEED_HIGHEST); }
TEST(Broadcast, theNearCameraKeepsTheBall) { expectTheBallInThePicture(1); }
TEST(Broadcast, theDynamicCamerasKeepTheBall) { expectTheBallInThePicture(2); }
TEST(Broadcast, theSpiderKeepsTheBall) { expectTheBallInThePicture(3); }

TEST(Broadcast, theButtonGoesRoundAndADigestOverrulesIt) {
    using enum CAMERA_TYPE;
    MatchCameras& cameras = inOpenPlay().cameras();
    for (CAMERA_TYPE next : {CONSTANT_MID, CENTER_L, CONSTANT_SPIDER, CONSTANT_LONG}) {
        cameras.OnChangeMatchCameraBtn();
        EXPECT_EQ(cameras.m_current_camera_type, next);
    }
    // In this mode the camera named here has to stay on air, even though a free kick then asks for
    // a change.
    cameras.ChangeCameraSystemMode(MatchCameras::UnchangeableCamera, CONSTANT_TOP);
    cameras.m_req_restart_cam_change = MTC_RESTART_FREEKICK;
    cameras.RequestCameraChange_Restart();
    EXPECT_EQ(cameras.camera(), cameras.cameraOf(CONSTANT_TOP)->m_cam.get());
    EXPECT_EQ(std::ranges::count_if(cameras.node().GetComponentsInChildren<Camera>(), &Camera::enabled), 1);

    // The match races on before it, so it may not follow the ball.
    Camera& camera = *cameras.camera();
    auto view = [&] { return std::tuple(camera.node().position(), camera.node().eulerAngles(), camera.fieldOfView); };
    auto before = view();
    pass(1);
    EXPECT_TRUE(view() == before);
}

// In the smallest stadium by day at low detail, and the largest by night at high detail.
// `./test --pictures everyCamera` shows them all.
TEST(Broadcast, everyCameraKeepsTheBudget) {
    MatchManager& match = inOpenPlay();
    startDrawing();
    // With the match held, each camera draws the same moment, and the counts can be compared.
    match.m_is_pause_debug = true;

    for (auto [stadium, triangles] : {std::pair{100, 150'000}, {1401, 350'000}}) {
        // The first stadium is drawn at the detail in force on entry, so the small one has to come
        // first.
        if (stadium > 100) MatchLodCtrl::SetLodForHighend();
        moveTo(match, stadium);
        for (int type = 0; type < int(CAMERA_TYPE::MAX); ++type) {
            match.cameras().ExecCameraChange(CAMERA_TYPE(type));
            pass(.1f);

            Camera& camera = *match.cameras().camera();
            picture(Format::text("camera_{0}_{1:D2}", stadium, type).view());
            camera.target = engine::Texture::target(75, 133);
            // Clears the count and keeps a reference to it, so that it holds just the one Render
            // that follows. The small target has nearly the shape of kUpright: 75 / 133 is about
            // .564.
            engine::DrawCount& count = engine::DrawCount::current() = {};
            camera.Render();
            camera.target = nullptr;
            // The lower bound catches a camera that draws next to nothing, which would otherwise
            // keep to any budget.
            EXPECT_TRUE(count.calls > 10 && count.calls <= 300 && count.triangles <= triangles)
                << "camera " << type << ": " << count.calls << " calls, " << count.triangles << " triangles";
        }
    }
}
