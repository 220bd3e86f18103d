/*
 * Steps a lone ball or player through the core's actions, and checks bookings, formation places,
 * angle helpers and the scene lookup without showing a match. The movement tests put a request or
 * a velocity into a work record, call calc frame by frame and read position or motion back from
 * that same record. Pitchside supplies the core that the actions report to.
 */
#include "api/MasterTeam.h"
#include "matchcore/Kick.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "matchcore/SceneActors.h"
#include "sandbox/matches/Match.h"

#include <gtest/gtest.h>

namespace {

// Both actions are built on this very core, so their callbacks arrive in the counting overrides.
// The counters are never reset and add up over all balls that one test sends through the same
// Pitchside.
struct Pitchside : MatchManager_Core {
    int bounces = 0, nets = 0, boards = 0;
    void OnBallBounce() override { ++bounces; }
    void OnBallNet() override { ++nets; }
    void OnBallSignboard() override { ++boards; }
    MActionBall ball{*this};
    MActionPlayer player{*this};
    PLAYER_DATA data{.hp_current = 100, .hp_max = 100, .param_speed = 90};

    // The runner begins at the origin at frame 0 and only holds the request; nothing moves until
    // run calls calc. The time is given in frames.
    CWKPlayerAction running(Vec3 target, float frames, MTC_PLAYER_MOVETYPE how) {
        CWKPlayerAction runner;
        runner.restart(0, {}, 0);
        runner.request.add({.reqID = MTC_PLAYERREQ_MOVE_TARGET, .position = target, .moveType = how, .targetTime = frames});
        return runner;
    }
    // Passes the frame after the runner's own frameCount, so a second run goes on where the first
    // one stopped.
    void run(CWKPlayerAction& runner, int frames) {
        for (int i = 0; i < frames; ++i) player.calc(runner, data, MTC_ACTOR_CTRLMODE_AI, runner.frameCount + 1);
    }
};

}  // namespace

TEST(Ball, isWhereTheKickSendsItInTime) {
    HistoryDataLoader::SetLogicTables(sandbox::matches::logicTables());
    Pitchside core;
    struct {
        MTC_KICK_TYPE kick;
        float time, height;  // of the target
        bool curves = false;
    } const rows[] = {
        {MTC_KICK_TYPE::PASS_LOBBING_NORMAL, 40, 1.5f},
        {MTC_KICK_TYPE::SHOOT_LINER_NORMAL, 20, 2},
        {MTC_KICK_TYPE::PASS_GROUNDER_NORMAL, 30, Pitch::kBallRadius},
        {MTC_KICK_TYPE::CLEAR_TWO_BOUND, 60, Pitch::kBallRadius},
        {MTC_KICK_TYPE::SHOOT_LINER_CURVE_ALMOST, 30, 1.5f, true},
    };

    for (auto& row : rows) {
        CWKBall ball;
        ball.restart(0, {-3, Pitch::kBallRadius, 2});
        MTC_KickRequest kick{{MTC_POSITION_SIDE_LEFT, 9}, MTC_TEAM_SIDE_HOME, row.kick, row.time, {-3, row.height, 14}, 9};
        ball.request.add({.reqID = MTC_BALLREQ_KICK, .kick = kick});
        // Start and target share x = -3, so the distance of x from -3 is the swerve. A straight
        // kick must stay within 0.3 for its whole flight, and the curved one must exceed it, yet
        // both have to arrive near the target.
        float aside = 0;
        for (int frame = 1; frame <= row.time; ++frame) {
            core.ball.calc(ball, MTC_ACTOR_CTRLMODE_AI, frame);
            aside = std::max(aside, std::abs(ball.position.x + 3));
        }
        EXPECT_EQ(aside > .3f, row.curves) << int(row.kick);
        EXPECT_LT((ball.position - kick.targetPos).length(), 0.6f) << int(row.kick);
    }

    // Counted over all five kicks, since they share one core; no single kind has to bounce.
    EXPECT_GT(core.bounces, 0);
}

TEST(Ball, staysInTheNetAndBouncesOffTheBoards) {
    Pitchside core;
    CWKBall shot;
    // Starts just before the goal at z 26.6 and flies towards it. After 299 frames it must lie on
    // the ground, within 1 of z 27, instead of having flown on.
    shot.restart(0, {1, 1, 26.6f});
    shot.velocity = {0.1f, 0, 0.8f};
    for (int frame = 1; frame < 300; ++frame) core.ball.calc(shot, MTC_ACTOR_CTRLMODE_AI, frame);
    EXPECT_GT(core.nets, 0);
    EXPECT_NEAR(shot.position.z, 27, 1);
    EXPECT_NEAR(shot.position.y, Pitch::kBallRadius, 0.02f);

    CWKBall out;
    // Rolls sideways from x 15. It has to meet the boards exactly once and come to rest, or at
    // least stay, short of x 19.6.
    out.restart(0, {15, Pitch::kBallRadius, 5});
    out.velocity = {0.5f, 0, 0};
    for (int frame = 1; frame < 300; ++frame) core.ball.calc(out, MTC_ACTOR_CTRLMODE_AI, frame);
    EXPECT_EQ(core.boards, 1);
    EXPECT_LT(out.position.x, 19.6f);

    // A restart leaves nothing of how it rolled.
    out.velocity = {0.5f, 0, 0};
    out.restart(300, {});
    // Ten frames after the restart any speed left over would have moved the ball, so the distance
    // must be exactly 0.
    core.ball.calc(out, MTC_ACTOR_CTRLMODE_AI, 310);
    EXPECT_EQ(MTC_LengthVector3DXZ(out.position), 0);
}

TEST(Player, goesToHisTargetInTimeOrAsFastAsHeCan) {
    Pitchside core;
    // JUSTTIME spreads the way evenly: 6 in 30 frames is 0.2 a frame, hence 3 after 15 frames and
    // the exact target after 30.
    CWKPlayerAction steady = core.running({0, 0, 6}, 30, MTC_PLAYER_MOVETYPE_JUSTTIME);
    core.run(steady, 15);
    EXPECT_NEAR(steady.position.z, 3, 0.01f);
    core.run(steady, 15);
    EXPECT_EQ(steady.position, Vec3(0, 0, 6));

    // ASAP does not stretch the way over the 90 frames it is given. The numbers fit a top speed
    // between about 0.15 and 0.2 a frame: 30 frames must not yet pass the target at 6, and 40 must
    // reach it.
    CWKPlayerAction hasty = core.running({0, 0, 6}, 90, MTC_PLAYER_MOVETYPE_ASAP);
    core.run(hasty, 30);
    EXPECT_NEAR(hasty.position.z, 30 * core.data.getMaxMovementPerFrame(), 0.01f);
    core.run(hasty, 10);
    EXPECT_EQ(hasty.position, Vec3(0, 0, 6));
}

TEST(Player, looksAtTheBallInTheMotionOfHisWay) {
    Pitchside core;
    core.getWorkBall().position = {0, 0, 20};  // ahead of all of them
    // The ball keeps the player facing along z, so the direction of the way alone picks forward,
    // sideways or backward motions. The pace picks the rest: 6 in 30 frames is a run, 0.6 in 30
    // frames a walk, which has no start motion of its own.
    struct {
        Vec3 target;
        PLAYER_MOTION_ID start, run;
    } const rows[] = {
        {{0, 0, 6}, PLAYER_MOTION_ID::P_RUNSTART_FF, PLAYER_MOTION_ID::P_RUN_FF},
        {{6, 0, 0}, PLAYER_MOTION_ID::P_RUNSTART_RF, PLAYER_MOTION_ID::P_RUN_RF},
        {{0, 0, -6}, PLAYER_MOTION_ID::P_RUNSTART_BF, PLAYER_MOTION_ID::P_RUN_BF},
        {{0.6f, 0, 0}, PLAYER_MOTION_ID::P_WALK_RF, PLAYER_MOTION_ID::P_WALK_RF},
    };

    for (auto& row : rows) {
        CWKPlayerAction player = core.running(row.target, 30, MTC_PLAYER_MOVETYPE_JUSTTIME);
        // The checks fall at frames 2, 22 and 82: setting off, under way, and long after the
        // arrival at frame 30.
        core.run(player, 2);
        EXPECT_EQ(nameOf(player.motionID), nameOf(row.start));
        core.run(player, 20);
        EXPECT_EQ(nameOf(player.motionID), nameOf(row.run));
        EXPECT_NEAR(player.orientationY, 0, 0.5f);
        core.run(player, 60);
        EXPECT_EQ(nameOf(player.motionID), "P_IDLE_XF");
    }
}

TEST(Player, isBookedHurtAndSentOff) {
    TEAM_DATA team;
    for (int i = 0; i < 20; ++i) {
        team.pldata[i].team_side = MTC_TEAM_SIDE_HOME;
        // The first eleven entries are on the pitch and the other nine on the bench.
        team.pldata[i].shutujou_flag = i < 11 ? PL_SHUTUJOU_USENOW : PL_SHUTUJOU_NOTUSE;
    }

    MTC_OutOfPlayInfo foul{.outofplayID = MTC_OUTOFPLAY_FOUL_FK, .foulPlayer = {MTC_POSITION_SIDE_LEFT, 4}};
    // Applies the foul to the team as the one playing on the given side, then tells whether role 4
    // is still on the pitch. The foul record is shared, so later changes to it reach the next
    // commit.
    auto commit = [&](MTC_FOUL_DEGREE degree, MTC_POSITION_SIDE side) {
        foul.foulDegree = degree;
        team.UpdatePlayerInfo_OutOfPlay(foul, side);
        team.sendOff(foul, side);
        return team.isInPitch(4);
    };

    EXPECT_TRUE(commit(MTC_FOUL_DEGREE::HEAVY_RED, MTC_POSITION_SIDE_RIGHT));  // the others
    EXPECT_TRUE(commit(MTC_FOUL_DEGREE::LIGHT_YELLOW, MTC_POSITION_SIDE_LEFT));
    // Bench player 2 takes over role 4. Cards belong to the person and not to the role, so the
    // next yellow is his first and only the one after it sends him off.
    EXPECT_TRUE(team.changePlayer(2, 4));
    EXPECT_TRUE(commit(MTC_FOUL_DEGREE::MEDIUM_YELLOW, MTC_POSITION_SIDE_LEFT));  // somebody else by now
    EXPECT_FALSE(commit(MTC_FOUL_DEGREE::NOINJURY_YELLOW, MTC_POSITION_SIDE_LEFT));
    // Eleven starters plus bench index 2 make 13; the role still points to him after he has been
    // sent off.
    EXPECT_EQ(team.order_tidx[4], 13);

    // Now the other side commits the foul and our player 7 is the one who had the ball. A light
    // foul leaves him able to play, a heavy one does not, even without a card.
    foul.lastTouchPlayer = {MTC_POSITION_SIDE_LEFT, 7};
    foul.foulPlayer = {MTC_POSITION_SIDE_RIGHT, 2};
    commit(MTC_FOUL_DEGREE::LIGHT_NOCARD, MTC_POSITION_SIDE_LEFT);
    EXPECT_TRUE(team.pldata[7].IsEnable());
    commit(MTC_FOUL_DEGREE::HEAVY_NOCARD, MTC_POSITION_SIDE_LEFT);
    EXPECT_FALSE(team.pldata[7].IsEnable());
}

TEST(Player, standsWhereHisFormationPutsHim) {
    using namespace Palvo::HttpRequest::Common;
    SSvFormationBase formation;
    for (int detail : {3, 6}) {
        formation.pos_xy_list.add(New<SSvFormationPositionDetail>());
        formation.pos_xy_list.last()->pos_detail_id = detail;
    }
    // Place 1 is the keeper, whose detail is 1 without a look at the list. From place 2 on, the
    // list is read at place - 2, so place 3 gives 6. Place 0 and places beyond the list give -1.
    const std::pair<int, int> details[] = {{0, -1}, {1, 1}, {2, 3}, {3, 6}, {4, -1}};
    for (auto [place, detail] : details)
        EXPECT_EQ(PLAYER_DATA{.posi_index = place}.ActualPosiDetail(&formation), detail) << place;
    EXPECT_EQ(PLAYER_DATA{.posi_index = 3}.ActualPosiDetail(nullptr), -1);
    // The special keeper flag wins over the list, which would give 6 here.
    EXPECT_EQ((PLAYER_DATA{.posi_index = 3, .is_special_gk = true}.ActualPosiDetail(&formation)), 1);
}

TEST(MatchMath, turnsHeadingsAndScenesTheirOwnWays) {
    // The same quarter turn leads to +x as a heading but to -x as a rotation of the forward
    // vector, so the two helpers must not be swapped.
    EXPECT_NEAR(MTC_SetUnitVector3DInOrientationXZ(kPi / 2).x, 1, 1e-6f);
    EXPECT_NEAR(MTC_RotAngleY({0, 0, 1}, kPi / 2).x, -1, 1e-6f);
    EXPECT_NEAR(MTC_SWrap(1.5f * kPi), -kPi / 2, 1e-6f);
    EXPECT_NEAR(MTC_Wrap(-0.1f), 2 * kPi - 0.1f, 1e-6f);
    // Infinity becomes 0, and a huge finite angle must still come back within half a turn.
    EXPECT_EQ(MTC_SWrap(INFINITY), 0);
    EXPECT_LE(std::abs(MTC_SWrap(1e30f)), kPi);
    // The border at an eighth of a turn still belongs to quarter 0, and negative angles count from
    // the far end: -90 degrees is quarter 3.
    const std::pair<float, int> quarters[] = {{0, 0}, {kPi / 4, 0}, {kPi / 4 + 0.001f, 1}, {kPi, 2}, {-kPi / 2, 3}};
    for (auto [angle, quarter] : quarters) EXPECT_EQ(MTC_AngleToOriType4(angle), quarter) << angle;
}

TEST(SceneActors, tellWhoTakesPart) {
    SceneActorAssign card = GetSceneActorAssignFlag(1);
    SceneActorAssign trophy = GetSceneActorAssignFlag(18);
    SceneActorAssign goal = GetSceneActorAssignFlag(50);
    EXPECT_EQ(card.scene_name, "sce_card_001_01");
    EXPECT_EQ(card.actor(SCENE_ACTORTYPE_ID::SB1).actor_face, FACIAL_MOTION::SAD);
    EXPECT_FALSE(card.actor(SCENE_ACTORTYPE_ID::MN1).assign_flag);
    EXPECT_EQ(card.card[0].card_type, CARD_TYPE::YERROW);
    EXPECT_EQ(trophy.camera_fov, 75);
    EXPECT_EQ(goal.actor(SCENE_ACTORTYPE_ID::MN1).hand.size(), 2u);
    EXPECT_EQ(GetSceneActorAssignFlag(93).scene_name, "sce_stand_002_03");
    // Number 94 gives a record in which not even the camera is assigned.
    EXPECT_FALSE(GetSceneActorAssignFlag(94).actor(SCENE_ACTORTYPE_ID::CAM).assign_flag);
}
