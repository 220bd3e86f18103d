/*
 * Tries out camera rigs one at a time, without a match. The fixture supplies a bare node as the
 * ball and hangs it on the rigs as their target; a test then moves the ball, lets frames of a
 * fixed length go by and reads the pose or the state of the rig. Since time passes only through
 * those frames, every count of frames below is an exact length of time. The last test needs no
 * rig: it feeds places on the pitch to the choice of the dynamic camera.
 */
#include "engine/Loop.h"
#include "match/camera/DynamicChoice.h"
#include "match/camera/FollowCameras.h"
#include "match/camera/Rails.h"
#include "match/camera/Trackers.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

using enum CAMERA_TYPE;

namespace {

struct Rigs : testing::Test {
    // GoogleTest builds a new fixture for each test, so each starts with a ball at the origin.
    // Rigs made within one test share it.
    Node* ball = Node::Create("ball");

    template <class T = MatchCameraBase>
    T& make(CAMERA_TYPE type) {
        Node* set = Node::Create("cameras");
        MatchCameraBase* made = MakeMatchCamera(type, *set);
        // Done for all rigs below the set and before the first frame, since a rig reads its target
        // as it runs.
        for (auto* rig : set->GetComponentsInChildren<MatchCameraBase>()) rig->m_tgt_pos = ball;
        // The cast to a reference throws if the type yields another class of rig, so a wrong
        // pairing ends the test at once.
        return dynamic_cast<T&>(*made);
    }
    static void run(int frames, float rate = 30) {
        for (int i = 0; i < frames; ++i) engine::Loop::frame(1 / rate);
    }

    // The camera of a replay that begins, and the goal that has been scored in.
    std::pair<ObjectActorTracker*, Node*> makeReplay() {
        auto& replay = make<ObjectActorTracker>(REPLAY);
        Node* goal = Node::Create("goal");
        goal->SetPosition({0, 0, -27});
        replay.SetTrackingObj(ball);
        replay.SetLookatObj(goal);
        // The order matters: the position is reset while the goal is looked at, and only then does
        // the ball take the goal's place as what to look at.
        replay.ResetPosition();
        replay.SetLookatObj(ball);
        return {&replay, goal};
    }
    void roll(Vec3 to, int frames) {
        // Moves in equal steps with one frame after each, so the number of frames sets the speed.
        // From the origin to {9, .2, 2} in 30 frames is about 9.2 metres in a second.
        Vec3 step = (to - ball->position()) * (1 / float(frames));
        for (int i = 0; i < frames; ++i) {
            ball->SetPosition(ball->position() + step);
            run(1);
        }
    }
};

}  // namespace

TEST_F(Rigs, moveAlikeAt30And60) {
    ball->SetPosition({7, 0, 9});
    for (CAMERA_TYPE type : {CONSTANT_LONG, CENTER_L, PENALTY_1, CONSTANT_SPIDER, SIDE_R}) {
        Vec3 seen[2], eye[2];
        for (int fast : {0, 1}) {
            Camera& camera = *make(type).m_cam;
            // Both rounds last .4 seconds: 12 frames at 30 a second, then 24 at 60. The rig is
            // made anew for each, so nothing carries over.
            run(12 << fast, float(30 << fast));
            seen[fast] = camera.WorldToViewport(ball->position());
            eye[fast] = camera.node().position();
        }
        EXPECT_LT((seen[0].xy() - seen[1].xy()).length(), .03f) << int(type);
        EXPECT_LT((eye[0] - eye[1]).length(), .25f) << int(type);
    }
}

TEST_F(Rigs, aBallInTheStandIsNotFollowed) {
    Camera& camera = *make(CRANE_1).m_cam;
    // Two seconds to come to rest. The rotations are compared exactly, so a camera still swinging
    // towards its first target would fail here.
    run(60);
    Quat before = camera.node().rotation();
    ball->SetPosition({20, 0, 0});
    run(5);
    EXPECT_EQ(camera.node().rotation(), before);
}

TEST_F(Rigs, thePenaltyZoomHoldsForHalfASecond) {
    auto& spot = make<MatchCameraSpot>(CONSTANT_LONG);
    ball->SetPosition({0, 0, 20});
    run(90);
    ball->SetPosition({});
    // 13 frames are .43 seconds, just within the half second for which the zoom is held, though
    // the ball has long left. After 60 more it must be back to normal.
    run(13);
    EXPECT_NEAR(spot.m_zoom_factor, spot.m_zoom_penality, .01f);
    run(60);
    EXPECT_NEAR(spot.m_zoom_factor, spot.m_zoom_normal, .01f);
}

TEST_F(Rigs, theSpiderComesBackFromEverySkill) {
    auto& spider = make<MatchCameraSpider2>(SPIDER_1);
    // One spider goes through all four in turn, so each skill starts from what the last one left.
    // After the two runs, exactly the frames of the skill have passed, or two for a skill of none.
    // Two frames before its end, only the skill of 50 is zooming out; the short ones go back
    // without it.
    for (int frames : {0, 4, 7, 50}) {
        spider.SetSkillFrame(frames);
        run(std::max(frames - 2, 0));
        EXPECT_EQ(spider.m_state == MatchCameraSpider2::ZOOM_OUT, frames == 50);
        run(2);
        EXPECT_EQ(spider.m_state, MatchCameraSpider2::NORMAL) << frames;
    }
}

// As in the replay of an offside: the pass, and who gets it. On an upright screen, there is little room to the sides.
TEST_F(Rigs, theSpiderShowsBothEndsOfAPass) {
    startDrawing();
    constexpr struct {
        const char* name;
        Vec3 from, to;
    } kPasses[] = {
        {"short", {2, 0, -10}, {-1, 0, -16}},
        {"long", {1, 0, 12}, {-3, 0, -18}},
        {"from one touch line to the other", {16, 0, -8}, {-12, 0, -18}},
        {"along a touch line", {-16, 0, 4}, {-16, 0, -14}},
        {"across, right before the goal", {-9, 0, -23}, {4, 0, -24}},
        {"level", {-8, 0, -20}, {6, 0, -20}},
        {"in the very middle of the pitch", {0, 0, 6.5f}, {0, 0, -21}},
        {"at the corner flag", {-16, 0, -26}, {-14, 0, -26}},
    };

    for (CAMERA_TYPE type : {SPIDER_1, SPIDER_2}) {
        // Turning x and z round mirrors the pass through the centre: {2, 0, -10} becomes {-2, 0,
        // 10}. One table thus serves both cameras.
        Vec3 turn = type == SPIDER_1 ? Vec3(1, 1, 1) : Vec3(-1, 1, -1);  // the other one films the other goal
        for (auto& [name, from, to] : kPasses) {
            auto& spider = make<MatchCameraSpider2>(type);
            spider.ShowBoth(from * turn, to * turn);
            spider.CatchUp();  // as all cameras do after a cut
            // Checked right at the cut and again a second later, as the camera must neither start
            // off wrong nor drift away.
            for (int frames : {0, 30}) {
                run(frames);
                for (Vec3 end : {from, to}) {
                    Vec3 seen = spider.m_cam->WorldToViewport(end * turn);
                    // Both ends have to keep a twentieth of the picture clear of its edges.
                    bool isInPicture = seen.z > 0 && std::abs(seen.x - .5f) < .45f && std::abs(seen.y - .5f) < .45f;
                    EXPECT_TRUE(isInPicture) << name << ", camera " << int(type) << ": " << seen.x << ", " << seen.y;
                }
            }
        }
    }
}

TEST_F(Rigs, theDollyStopsAtTheRailsEndAndRestsBeforeItTurns) {
    auto& dolly = make<MatchRailCamera>(SIDE_L);
    ball->SetPosition({0, 0, 28});
    run(3);
    EXPECT_NEAR(dolly.m_velocity, .03f, 1e-4f);
    // Gives up after ten seconds, so a dolly that never stops fails the checks below instead of
    // hanging the test.
    for (int i = 0; i < 300 && dolly.m_move_mode != MatchRailCamera::STOP; ++i) run(1);
    ball->SetPosition({});
    // The ball was at 28, but the rail ends at 26.5. For 14 frames the dolly stays exactly there
    // although the ball is back at the centre, and by the 18th it is under way.
    run(14);
    EXPECT_EQ(dolly.node().position().z, 26.5f);
    run(4);
    EXPECT_EQ(dolly.m_move_mode, MatchRailCamera::MINUS);
}

TEST_F(Rigs, trackersLetGoOfABallThatIsOut) {
    auto& replay = make<ObjectActorTracker>(REPLAY);
    auto& penalty = make<ObjectActorTracker>(PK_BATTLE);
    for (auto* tracker : {&replay, &penalty}) {
        tracker->SetTrackingObj(ball);
        tracker->SetLookatObj(ball);
    }
    // The two trackers let go in different ways: the replay does not move from the origin, while
    // the penalty camera drops what it looks at.
    ball->SetPosition({2.8f, 0, 26});
    run(5);
    EXPECT_EQ(replay.node().position(), Vec3());
    EXPECT_FALSE(penalty.m_obj_ctrl->m_lookat_tgt);
}

TEST_F(Rigs, theReplayOfAGoalFacesItUntilTheBallIsKicked) {
    auto [replay, goal] = makeReplay();
    for (Vec3 touch : {Vec3(.5f, .2f, 0), Vec3(-.5f, .2f, .5f), Vec3(0, .2f, 1)}) {
        roll(touch, 10);
        Vec3 seen = replay->m_cam->WorldToViewport(goal->position());
        // A point behind the camera has an x as well, so the depth is checked along with it.
        EXPECT_GT(seen.z, 0);
        EXPECT_NEAR(seen.x, .5f, .1f);
    }
}

TEST_F(Rigs, aReplayDoesNotTurnItsBackOnTheGoalAfterAPassBack) {
    auto [replay, goal] = makeReplay();
    // Each pass begins where the last one ended. The goal at z = -27 need only stay in front of
    // the camera, but the ball must be in the picture.
    for (Vec3 receiver : {Vec3(9, .2f, 2), Vec3(-3, .2f, 14), Vec3(-9, .2f, 8), Vec3(0, .2f, 20)}) {
        roll(receiver, 30);
        EXPECT_GT(replay->m_cam->WorldToViewport(goal->position()).z, 0);
        Vec3 seen = replay->m_cam->WorldToViewport(ball->position());
        EXPECT_TRUE(std::abs(seen.x - .5f) < .5f && std::abs(seen.y - .5f) < .5f) << seen.x << ", " << seen.y;
    }
}

TEST_F(Rigs, aReplayShowsAGoalThatIsShotBackFromBesideIt) {
    auto [replay, goal] = makeReplay();
    roll({-8, .2f, -12}, 20);
    roll({6, .2f, -19}, 15);     // a pass, after which the camera looks past the goal
    roll({3, .2f, -25.9f}, 60);  // a dribble
    // About 5.6 metres in five frames, some 34 metres a second, so the camera has a sixth of a
    // second to come round.
    roll({-2.5f, .2f, -27}, 5);  // the shot
    Vec3 seen = replay->m_cam->WorldToViewport(ball->position());
    EXPECT_TRUE(seen.z > 0 && std::abs(seen.x - .5f) < .5f) << seen.x;
}

TEST(DynamicChoice, goesByWhereThePlayWillBe) {
    // Changing the sign of the second coordinate swaps PENALTY_1 with PENALTY_2, SPIDER_1 with
    // SPIDER_2 and CRANE_1 with CRANE_2. Places on one wing alone give the camera of that side,
    // while {-11, 0} and {11, 0} together give FULL.
    const std::pair<std::vector<Vec2>, CAMERA_TYPE> cases[] = {
        {{{10, 18}, {-10, -18}}, CENTER_R},
        {{{0, -19}}, PENALTY_1},
        {{{0, 27}}, PENALTY_2},
        {{{0, 0}, {0, -19}}, SPIDER_1},
        {{{0, 0}, {0, 19}}, SPIDER_2},
        {{{0, -19}, {0, 19}}, FULL},
        {{{-11, 0}, {0, 0}}, SIDE_L},
        {{{17, 0}}, SIDE_R},
        {{{-11, 0}, {11, 0}}, FULL},
        {{{-11, -14}, {11, 0}, {0, 0}}, CRANE_1},
        {{{-11, 14}, {11, 0}, {0, 0}}, CRANE_2},
        {{{-11, 14}, {11, -14}, {0, 0}}, FULL},
    };

    for (auto& [places, camera] : cases) {
        std::vector<STAGE_AREA> areas;
        // The choice sees areas and not places, so two places in the same area count alike.
        for (Vec2 place : places) areas.push_back(GetStageArea(place.x, place.y));
        EXPECT_EQ(ChooseDynamicCamera(areas), camera) << places[0].x << " " << places[0].y;
    }
}
