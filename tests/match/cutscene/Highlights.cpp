/*
 * Plays the highlight scenes, first on their own and then as a part of a running match. On their
 * own, a scene is created from a timeline and stepped to its end, while its cameras, its ball and
 * its clock are watched. In a match, the highlight is either reached by playing on or started by
 * hand at its step, and the tests follow what comes after it: the goal, the celebration, a
 * substitution or the end of the match. The plays come from a list shared through MatchConnection,
 * and some tests change an entry before it is used.
 */
#include "match/cutscene/MatchHighlights.h"

#include "api/Replay.h"
#include "engine/space/Camera.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchCast.h"
#include "match/cutscene/MatchEventScenes.h"
#include "match/cutscene/MatchZevoriScene.h"
#include "match/cutscene/ZevoriPlayEffectController.h"
#include "match/cutscene/ZevoriTriggers.h"
#include "matchcore/Pitch.h"
#include "matchcore/ReplayConversion.h"
#include "tests/Hand.h"
#include "tests/match/director/Showcase.h"
#include "ui/AbName.h"

#include <gtest/gtest.h>
#include <set>

using engine::Timeline;

namespace {

int stepOfFirstHighlight() { return MatchConnection::GetZevoriPlay()[0]->st; }

TEST(Highlights, allEndInTheNetWithTheBallInSight) {
    watchShowcase();
    for (int id : {0, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008}) {
        SCOPED_TRACE(id);
        String name = AbName::Match::MatchZevoriPlayPrefab(id);
        // The timeline is an asset of this package, so it can be loaded only once the package has
        // arrived.
        LoadAbPackage(name);
        settle(3);
        auto* scene = MatchZevoriScene::Create(RORUR::Ab::Manager::LoadAsset<Timeline>(name), nullptr);
        scene->Play({});

        // A set of cameras, so a shot that comes back is counted once.
        std::set<Camera*> shots;
        int frames = 0, inFlight = 0, unseen = 0;
        for (; scene->IsPlaying(); ++frames) {
            shots.insert(scene->camera());
            Vec3 ball = scene->ball()->position();
            Vec3 seen = scene->camera()->WorldToViewport(ball);
            EXPECT_TRUE(Pitch::isInsideStadium(scene->camera()->node().position()));
            // Counts only until the ball is past the goal line, as what happens in the net would
            // blur the share.
            if (ball.z < Pitch::PALVO_PITCH_Z) {
                ++inFlight;
                unseen += seen.z < 0 || std::abs(seen.x - .5f) > .5f || std::abs(seen.y - .5f) > .5f;
            }
            pass(1.f / 30);
        }

        EXPECT_EQ(shots.size(), 3);
        // Between four and seven seconds, at 30 frames a second.
        EXPECT_TRUE(frames > 4 * 30 && frames < 7 * 30) << frames;
        // In whole numbers: of 100 frames in flight, at most 39 may go by without the ball.
        EXPECT_LT(unseen, inFlight * 2 / 5);  // it flies into the close shot
        EXPECT_TRUE(Pitch::IsPosGoalArea_XZ(scene->ball()->position()));
        // Removed at once, so that the next scene does not play beside this one.
        scene->node().DestroyNow();
    }
}

TEST(Highlights, showTheScorerHimselfAndCanBeSkipped) {
    MatchManager& match = watchShowcase(5);
    match.setMatchSpeed_3D(MTC_MATCH_SPEED_RESULT);
    // Event scenes that come first are skipped on the way, until the highlight has its scene.
    ASSERT_TRUE(playUntil([&] {
        match.scenes().SkipScene();
        return match.highlights().scene();
    }));
    auto play = MatchConnection::GetZevoriPlay()[0];
    auto shirtOf = [](const Node& somebody) {
        return somebody.FindBelow("body_LOD1")->GetComponent<MeshRenderer>()->materials[1];
    };
    // Compares the material of the shirt and not the person: the actor must wear the shirt of the
    // side that scores.
    EXPECT_EQ(shirtOf(*match.highlights().scene()->m_main_actor),
        match.cast().player(MTC_TEAM_SIDE(play->team_side), 5)->look().kit->shirt);
    // Read while the highlight still runs. Skipping it must not lose the goal, which is added by
    // the time the highlight is idle again.
    int goals = match.GetNonPkScores()[size_t(play->team_side)];

    match.SkipEventPlay();
    ASSERT_TRUE(playUntil([&] { return match.highlights().state() == MatchHighlights::IDLE; }));
    EXPECT_EQ(match.highlights().scene(), nullptr);
    EXPECT_EQ(match.GetNonPkScores()[size_t(play->team_side)], goals + 1);
    settle(2);
    EXPECT_GT(match.scenes().scenePlayer().sceneId(), kBuiltInScenes) << "he celebrates, and the goal is not seen a second time";
    EXPECT_EQ(match.m_ui_ctrl->m_text_anim->node().GetComponentInChildren<Label>(true)->text(), "SUPER GOAL!!");
}

TEST(Highlights, letTheScorerCelebrateBeforeHeIsTakenOff) {
    MatchManager& match = watchShowcase(5);
    match.setMatchSpeed_3D(MTC_MATCH_SPEED_RESULT);
    ASSERT_TRUE(playUntil([&] {
        match.scenes().SkipScene();
        return match.highlights().scene();
    }));

    auto play = MatchConnection::GetZevoriPlay()[0];
    auto side = MTC_TEAM_SIDE(play->team_side);
    int ridx = convertPlayer(play->player).ridx;
    // The ridx is a place in the team on the pitch and the pidx the person who fills it. A
    // substitution keeps the first and changes the second, so comparing the pidx tells whether he
    // is still on.
    int scorer = match.GetTeamData(side)->getPidx(ridx);
    play->en += 2;  // past the kick-off

    auto change = New<Palvo::HttpRequest::SMpMatchGamePlan>();
    // The change is due at the very step at which the highlight starts, and so competes with the
    // celebration. It replaces all plans of the match, so no other substitution can interfere.
    change->step = play->st;
    change->team_side = side;
    change->koutai_out = ridx;
    change->gk_index = -1;
    match.m_plans = MatchPlans(Array{change});

    match.SkipEventPlay();
    MEventScenePlayer& scenes = match.scenes().scenePlayer();
    // One skip for each stage: the highlight gives way to the celebration, with the scorer still
    // in his place, then scene 13 follows, and once the match runs again somebody else has his
    // place.
    ASSERT_TRUE(playUntil([&] { return scenes.sceneId() > kBuiltInScenes; }));
    EXPECT_EQ(match.GetTeamData(side)->getPidx(ridx), scorer);
    match.SkipEventPlay();
    ASSERT_TRUE(playUntil([&] { return scenes.sceneId() == 13; }));
    match.SkipEventPlay();
    ASSERT_TRUE(playUntil([&] { return !match.m_is_pause(); }));
    EXPECT_NE(match.GetTeamData(side)->getPidx(ridx), scorer);
}

TEST(Highlights, oneMayEndWithTheMatch) {
    MatchManager& match = watchShowcase(5);
    // The last step of the history, so there is no play left to go back to after the highlight.
    match.GetNextZevoriPlay()->en = HistoryDataLoader::GetCachedHistoryLength() - 1;
    // Starts the highlight by hand at its step, without playing up to it.
    match.highlights().OnHistoryPlayJustStart(stepOfFirstHighlight());
    ASSERT_TRUE(playUntil([&] {
        match.highlights().SkipZevoriPlayIfExist();
        return match.highlights().state() == MatchHighlights::IDLE;
    }));
    match.setMatchSpeed_3D(MTC_MATCH_SPEED_RESULT);
    EXPECT_TRUE(playUntil([&] {
        match.scenes().SkipScene();
        return match.m_palvo_match_end;
    }));
}

TEST(Highlights, oneThatIsMissingIsPassedOver) {
    MatchManager& match = watchShowcase(5);
    match.GetNextZevoriPlay()->id = 999;  // its stand-in has not been loaded either
    match.highlights().OnHistoryPlayJustStart(stepOfFirstHighlight());
    ASSERT_TRUE(playUntil([&] { return match.highlights().state() == MatchHighlights::IDLE; }));
    // Idle alone would also be true of a highlight that was never taken up. The index shows that
    // the play was used up.
    EXPECT_EQ(match.m_next_zevori_index, 1);
}

TEST(Highlights, runAsFastAsTheLatestTriggerSays) {
    Timeline written;
    written.length = 6;
    // Each track gives its speed, the time it starts and ends, and at times a second speed for
    // afterwards; without one, the speed returns to 1. At 1.7 both a and b run and b, the later,
    // counts. At 2.5 the end of a has changed nothing, and at 3.5 b has left its .8.
    written.tracks = {{"a", "timescale", "", {.5f}, nullptr, {{1, 2}}}, {"b", "timescale", "", {.2f, .8f}, nullptr, {{1.5f, 3}}},
        {"blink", "timescale", "", {.1f}, nullptr, {{4.001f, 4.002f}}}};
    // Written out and read back, so the test covers the file format as well.
    auto* scene = MatchZevoriScene::Create(Timeline::fromFile(written.toFile()), nullptr);
    auto& clock = *scene->node().GetComponent<ZevoriPlayEffectController>();
    static double endedAt = 0;

    scene->Play(unbound([scene] { endedAt = scene->time(); }));
    // The blink lasts a thousandth of a second, yet the first poll at or after 4.001 has to find
    // its speed.
    for (auto [time, speed] : {std::pair{.5, 1.f}, {1.2, .5f}, {1.7, .2f}, {2.5, .2f}, {3.5, .8f}, {4.001, .1f}, {4.5, 1.f}}) {
        ASSERT_TRUE(playUntil([&, time = time] { return scene->time() >= time; }));
        EXPECT_EQ(clock.GetTimeScale(), speed) << time;
    }

    double before = scene->time();
    // During the wait the scene's time stands still, exactly and not just nearly, while real
    // frames go on.
    clock.SetWaitTime(1);
    pass(.3f);
    EXPECT_EQ(scene->time(), before);
    ASSERT_TRUE(playUntil([] { return endedAt > 0; }));
    EXPECT_NEAR(endedAt, 5.92, .03);
    // A file cut off after 40 characters has to yield nothing, not half a timeline.
    EXPECT_FALSE(Timeline::fromFile(written.toFile().substr(0, 40)));
}

TEST(Highlights, nameTheirCues) {
    EXPECT_EQ(ZevoriPlayEffectTrigger_SE::GetMatchSE(MATCH_ZEVORIPLAY_SE(117)), Palvo::se_match::SE_MATCH_ZEVORI_BALL_5_DRY);
    EXPECT_EQ(ZevoriPlayEffectTrigger_SE::GetMatchSE(MATCH_ZEVORIPLAY_SE(120)), Palvo::se_match::SE_MATCH_ZEVORI_EFFECTIVE_1);
}

}  // namespace
