/*
 * Tests the models of players, ball and offside line, and the mirroring of actors. Most tests
 * build a few nodes by hand and step frames at a chosen rate, so the expected poses can be worked
 * out; one takes the running showcase match to see that a scene cut short lets go of the ball and
 * players.
 */
#include "match/actors/MatchBall.h"
#include "match/actors/MatchOffsideLine.h"
#include "match/actors/MatchPlayer.h"
#include "match/actors/MotionFlipper.h"

#include "engine/Loop.h"
#include "engine/space/Trail.h"
#include "matchcore/HistoryDataLoader.h"
#include "tests/Log.h"
#include "tests/match/director/Showcase.h"

#include <gtest/gtest.h>

static void frames(int count, float rate = 30) {
    while (count--) engine::Loop::frame(1 / rate);
}

TEST(Models, sayOnceThatAClipIsMissingAndTakeItWhenItComes) {
    auto* model = Node::Create("model")->AddComponent<MatchPlayerIllusion>();
    Node* hips = Node::Create("Bip", &model->node());
    model->InitModel(&model->node());
    model->SetMotion("hop", true);
    model->setMotionFrame(15);
    // Empties the log first, so that the complaint found below stems from these three draws and
    // has appeared just once.
    takeLog();
    for (int i = 0; i < 3; ++i) model->UpdateMotionDraw();
    EXPECT_EQ(takeComplaints(), "MOTION INFO NOT EXIST : hop.anim\n");

    auto clip = New<engine::Motion>();
    clip->length = 1;
    clip->tracks = {{"Bip", {{}, {{2, 4, 0}}}}};
    HistoryDataLoader::AddMotionInfo("hop", clip);
    for (int i = 0; i < 2; ++i) model->UpdateMotionDraw();  // mirrored once, however often it is drawn
    // Frame 15 is halfway through the clip of 1 s and gives half of (2, 4, 0), with x mirrored.
    // Mirroring a second time would bring x back to 1.
    EXPECT_EQ(hips->localPosition(), Vec3(-1, 2, 0));
}

TEST(Models, haveEveryFreeMotionAndGiveTheirScenesBack) {
    MatchManager& match = watchShowcase();
    for (auto& name : HistoryDataLoader::PrepareAiMotionList())
        EXPECT_TRUE(HistoryDataLoader::GetMotionData(name)) << name.c_str();
    MatchBall& ball = *match.GetMatchBall();
    ASSERT_TRUE(playUntil([&] { return ball.getDrawMode() == MatchBall::DRAW_MODE_PLAYSET; }));
    // Stops the scene midway. The ball and the 22 must be playable again, and the ball's parent
    // must keep no offset from the scene.
    match.getPlaysetPlayer().cleanup();
    EXPECT_EQ(ball.getDrawMode(), MatchBall::DRAW_MODE_PLAYABLE);
    EXPECT_EQ(ball.m_model_parent->localPosition(), Vec3());
    for (int i = 0; i < 22; ++i)
        EXPECT_EQ(match.GetMatchPlayer(MTC_TEAM_SIDE(i / 11), i % 11)->getDrawMode(), MatchPlayer::DRAW_MODE_PLAYABLE);

    Trail& trail = *ball.node().FindBelow("ball_trail")->GetComponent<Trail>();
    match.setMatchSpeed_3D(MTC_MATCH_SPEED_HIGH);
    EXPECT_FLOAT_EQ(trail.time, .1f);
}

TEST(Models, aBallSpinsAsFarForItsWayAtAnyFrameRate) {
    for (int rate : {30, 60}) {
        Node* ball = Node::Create("ball");
        AttachBallRotation(ball);
        // A tenth of a second at either rate, in 3 or 6 frames, takes the ball .2 along z.
        for (int i = 1; i <= rate / 10; ++i) {
            ball->SetPosition({0, 0, 2.f * float(i) / float(rate)});
            frames(1, float(rate));
        }
        frames(3);  // at rest it doesn't spin on
        EXPECT_NEAR(ball->eulerAngles().x, 54.6f, .1f) << rate;
    }
}

TEST(Models, theOffsideLineWaitsForTheLongerOfItsTwoTimes) {
    static int calls;
    auto* line = Node::Create("line")->AddComponent<MatchOffsideLine>();
    line->StartColorChange(7, 3, [] { ++calls; });
    frames(12, 60);
    // .2 s have passed here and .35 s at the next check, so the callback falls in between. With
    // both times 0 it isn't called.
    EXPECT_EQ(calls, 0);
    frames(9, 60);
    EXPECT_EQ(calls, 1);
    line->StartColorChange(0, 0, [] { ++calls; });
    frames(3);
    EXPECT_EQ(calls, 1);
}

TEST(Models, anActorMadeInsideOutIsMirroredByHisBonesAndTurnsHisHeadAsFarAsItGoes) {
    Node* actor = Node::Create("actor");
    Node* hips = Node::Create("Bip", actor);
    Node* head = Node::Create("Head", hips);
    actor->SetLocalScale({-1, 1, 1});
    auto* control = actor->AddComponent<ZevoriMotionCtrl>();
    // Adding the component takes the negative scale off the actor; mirroring is then done on the
    // bones.
    EXPECT_EQ(actor->localScale(), Vec3(1, 1, 1));

    control->SetFlipEnable(true);
    control->SetHeadNode(head);
    control->m_lookat_tgt = Node::Create("behind him");
    control->m_lookat_tgt->SetPosition({3, 0, -9});
    for (int i = 1; i <= 20; ++i) {
        hips->SetLocalPosition({1, 0, 0});  // as a motion does
        head->SetLocalRotation({});
        frames(1);
        EXPECT_EQ(hips->localPosition().x, -1);
        // The head is reset before each frame, yet turns 5 degrees further each time, so the
        // control remembers the angle itself. It reaches its limit of 80 in frame 16 and stays
        // there.
        EXPECT_NEAR(head->localEulerAngles().y, std::min(5.f * float(i), 80.f), .1f);
    }
}
