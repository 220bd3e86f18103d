/*
 * Drives the match debug screens through their buttons and judges them by the screen that is up,
 * the scene tree or the history that the connection keeps. The launcher tests begin with
 * openLauncher; kickOff then starts a match and sitOut leaves it once it has begun, which leads
 * back to MatchDebugTop, so one test can play several matches in a row. Two matches count as the
 * same when the JSON of their steps is equal. The last test needs no server and feeds touches
 * straight to a viewer camera.
 */
#include "api/Replay.h"
#include "common/RecordJson.h"
#include "engine/space/Camera.h"
#include "engine/ui/Pointer.h"
#include "match/MatchConnection.h"
#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchZevoriScene.h"
#include "match/director/MatchManagerBase.h"
#include "matchcore/Predicates.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/match/ViewerScene.h"

#include <gtest/gtest.h>

using Palvo::Unattended::runUntil;

namespace {

template <class T>
T* inWorld() {
    return Node::SceneRoot()->GetComponentInChildren<T>();
}

void openLauncher() {
    settle(1);
    server();
    enterAt("MatchDebugTop");
    settle();
}

void enter(std::string_view field, const char* text) {
    press(field);
    Input::type(text);
    settle(2);
    Input::key(Key::Enter);
    settle();
}

// Leaves a match once it has begun, and returns its steps as the server sent them.
std::string sitOut() {
    // The condition assigns match while it polls, since the manager comes into being some frames
    // after the press. The pointer is good once the wait has succeeded, and m_startwait must have
    // cleared as well.
    MatchManagerBase* match = nullptr;
    EXPECT_TRUE(
        runUntil([&] { return (match = Node::KeptRoot()->GetComponentInChildren<MatchManagerBase>()) && !match->m_startwait; }));
    std::string steps;
    // The steps are read before ExitMatch, so the text holds what had arrived while the match was
    // still on.
    for (auto& step : MatchConnection::GetHistoryFromCache()) steps += wire::toJson(*step);
    match->ExitMatch();
    EXPECT_TRUE(runUntil([] { return current() == "MatchDebugTop"; }));
    return steps;
}

std::string kickOff() {
    settle();
    press("Kick off");
    return sitOut();
}

TEST(MatchLauncher, playsTheSameMatchForTheSameSeedAndComesBack) {
    openLauncher();
    press("2D");
    std::string first = kickOff();
    // Compared inside EXPECT_TRUE, so a failure does not print two whole histories.
    EXPECT_TRUE(kickOff() == first);
    settle();
    enter("Seed", "2");
    EXPECT_FALSE(kickOff() == first);
}

TEST(MatchLauncher, aStressTestGoesOnByItselfAndEnds) {
    openLauncher();
    for (auto name : {"2D", "Random teams", "Random stadium"}) press(name);
    enter("Repeat", "2");
    std::string first = kickOff();
    // Nothing is pressed between the two matches: sitOut finds a second one only if the launcher
    // has started it by itself. With Repeat at 2 there is no third, so after 90 more frames the
    // launcher is still up.
    EXPECT_FALSE(sitOut() == first);
    settle(90);
    EXPECT_EQ(current(), "MatchDebugTop");
}

TEST(MatchLauncher, forcesAPenaltyThatGoesInAndAnInjury) {
    openLauncher();
    for (auto name : {"2D", "Penalty goal"}) press(name);
    auto stopsOfMatch = [] {
        kickOff();
        // kickOff has left the match by now, so this relies on the cache outliving it.
        auto all = MatchConnection::GetHistoryFromCache().map([](auto& step) { return step->matchContext->outofplayInfo; });
        // Steps without a stop are dropped, so neighbours in the result are successive stops of
        // play, however many steps lay between them.
        return all.where([](auto& out) { return out && out->outofplayID != MTC_OUTOFPLAY_INVALID; });
    };
    auto stops = stopsOfMatch();
    auto goesIn = [](auto& foul, auto& next) {
        return foul->outofplayID == MTC_OUTOFPLAY_FOUL_PK && IS_OUTOFPLAY_NONPK_GOAL(MTC_OUTOFPLAY_ID(next->outofplayID));
    };
    // adjacent_find hands over each stop with the next one, so a goal counts here if it directly
    // follows the penalty foul.
    EXPECT_TRUE(std::ranges::adjacent_find(stops, goesIn) != stops.end());

    settle();
    for (auto name : {"Penalty goal", "Injury"}) press(name);
    EXPECT_TRUE(stopsOfMatch().find([](auto& out) { return IS_FOUL_INJURY(MTC_FOUL_DEGREE(out->foulDegree)); }));
}

TEST(MatchLauncher, leadsThroughItsViewers) {
    openLauncher();
    press("ModelViewer");
    press("Hair+1");
    enter("ch_fce_", "nobody");
    ASSERT_TRUE(inWorld<Palvo::Figure>() && inWorld<Palvo::Figure>()->faceMotion());
    press("もどる");

    press("PlaysetViewer");
    press("Playset-1");
    // Waits for the clip as well as the player, because the lines below read its time; ASSERT
    // keeps them from running without one.
    ASSERT_TRUE(runUntil([] { return inWorld<MatchPlayer>() && inWorld<MatchPlayer>()->MotionClip(); }));
    press("Pause");
    // The time is read after Pause, so the difference comes from the single step of a thirtieth of
    // a second.
    float time = inWorld<MatchPlayer>()->MotionFrameTime();
    press("Frame+1");
    EXPECT_NEAR(inWorld<MatchPlayer>()->MotionFrameTime() - time, 1 / 30., .001);
    press("もどる");

    press("EventSceneViewer");
    press("Scene-1");
    EXPECT_EQ(inWorld<MEventScenePlayer>()->sceneId(), kBuiltInScenes);
    enter("Number", "20001");
    press("Play number");
    EXPECT_EQ(inWorld<MEventScenePlayer>()->sceneId(), 20001);
    press("もどる");

    press("ZevoriPlayViewer");
    press("アセット\nバンドル");
    // The second press on the same button has to replace the scene of the first: exactly one may
    // be left.
    press("アセット\nバンドル");
    EXPECT_EQ(Node::SceneRoot()->GetComponentsInChildren<MatchZevoriScene>().size(), 1);
    press("ローカル");
    EXPECT_FALSE(inWorld<MatchZevoriScene>()) << "there are none of this kind";
    press("back");
    EXPECT_EQ(current(), "MatchDebugTop");
}

TEST(MatchViewers, aPinchThatRestsGoesOnFromThere) {
    boot();
    auto& viewer = *Node::Create("Viewer")->AddComponent<Palvo::Scenes::ViewerCamera>();
    viewer.Init(*Node::Create("World"));
    viewer.SetPose({.distance = 10});
    Input::SetMultiTouch(true);

    auto fingers = [](Touch::Phase phase, float apart) {
        // Both fingers report before the frame runs, so a change in their distance arrives as one.
        Input::touch(0, phase, {100, 300});
        Input::touch(1, phase, {100 + apart, 300});
        settle(2);  // in the second frame they rest
    };
    fingers(Touch::Began, 100);
    fingers(Touch::Moved, 200);
    fingers(Touch::Moved, 300);
    // The fingers part from 100 to 200 to 300, which is 200 units or 2 m, and brings the camera
    // from 10 to 8. If the second move were still measured from the first touch, it would add 200
    // to the 100 before and end at -7.
    EXPECT_NEAR(viewer.camera().node().localPosition().z, -8, .01) << "a centimetre for each unit";
}

}  // namespace
