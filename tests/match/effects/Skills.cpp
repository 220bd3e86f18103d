/*
 * Starts skill effects on a match that is held still, and counts the running instances by category
 * to see when they begin, wait and end. heldWith() stops open play, clears what is left of it and
 * loads the templates, so the counts start from zero. Time then passes only through play() or
 * playUntil(), which also run down the freezes.
 */
#include "engine/Format.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/effects/MatchPlaysetShow.h"
#include "match/effects/MatchSkillControll.h"
#include "match/hud/Players.h"
#include "tests/Hand.h"
#include "tests/Screens.h"
#include "tests/match/director/Showcase.h"

#include <gtest/gtest.h>

namespace {

constexpr int kMeteorShot = 1031;  // marks the other keeper
constexpr int kWall = 1121;        // marks its own defenders

// Cuts off to whole frames: .65 seconds are 19 of them.
void play(float seconds) {
    for (int frame = 0; frame < int(seconds * 30); ++frame) pass(1.f / 30);
}

// Held in open play, with the templates of the skills.
MatchManager& heldWith(std::initializer_list<int> skills) {
    MatchManager& match = watchShowcase(20);
    playUntil([&] { return !match.m_startwait && !match.m_HistorySkipMode && !match.m_is_pause(); });
    play(1);
    // The second just played may have run into another pause, so it waits for open play again
    // before it stops the match.
    playUntil([&] { return !match.m_is_pause(); });
    match.m_is_pause_debug = true;
    // Effects from the play so far would spoil the counts of the tests.
    MatchEffect::DestroyAllInstancesFromList(MatchEffect::ALL);
    for (int skill : skills) MatchEffect::AddEffectListBySkillId(skill, false, true);
    match.StartRoutine(MatchEffect::LoadSkillEffects());
    settle();
    return match;
}

// The holder of the ball uses the first skill and a defender of the other side the second.
// actorAssign is indexed by the kind of actor, which is also what the requests are given. A second
// skill of 0 stands for none.
MatchManager::PlaysetEntry duel(int first, int second) {
    MatchManager::PlaysetEntry entry;
    entry.skill_id = first;
    entry.skill_id2 = second;
    entry.skill_actor = PLAYSET_ACTORTYPE_ID::BLH;
    entry.skill_actor2 = PLAYSET_ACTORTYPE_ID::DFS;
    entry.actorAssign[int(entry.skill_actor)] = {MTC_POSITION_SIDE(0), 9};
    entry.actorAssign[int(entry.skill_actor2)] = {MTC_POSITION_SIDE(1), 9};
    return entry;
}

size_t running(MatchEffect::MATCH_EFF_CATEGORY category) { return MatchEffect::instances(category).size(); }

}  // namespace

TEST(Skills, theSecondWaitsForTheFirstsFreeze) {
    MatchManager& match = heldWith({kMeteorShot, kWall});
    auto entry = duel(kMeteorShot, kWall);
    match.show().SetSkillMainEffRequest(entry, int(entry.skill_actor), HIST_SKILL_SLOT::FIRST);
    match.show().SetSkillMainEffRequest(entry, int(entry.skill_actor2), HIST_SKILL_SLOT::SECOND);
    // The first skill freezes the match for 50 frames. Until they are over, the second stays in
    // the queue and has no effect running.
    EXPECT_EQ(match.m_pause_frame, 50);
    EXPECT_EQ(running(MatchEffect::MAIN_EFF), 1u);
    EXPECT_EQ(running(MatchEffect::CUSTOM_EFF), 1u);
    EXPECT_TRUE(match.show().IsSkillReqQueueExist());

    // Cuts the freeze down to its last frame, so that running it releases the second skill.
    match.SetPauseFrame(1);
    match.ExePauseFrame();
    EXPECT_EQ(running(MatchEffect::MAIN_EFF), 2u);
    // The mark on the keeper is still there, and the wall adds at least three on its defenders.
    EXPECT_GE(running(MatchEffect::CUSTOM_EFF), 4u);
    EXPECT_TRUE(match.m_ui_ctrl->m_skill_2d->node().active());

    match.SetPauseFrame(0);
    play(3);
    EXPECT_EQ(running(MatchEffect::ALL), 0u);
    EXPECT_FALSE(match.m_ui_ctrl->m_skill_2d->node().active());
}

TEST(Skills, aChainHoldsLongerAndHasOneBallEffect) {
    MatchManager& match = heldWith({kMeteorShot});
    auto entry = duel(kMeteorShot, 0);
    entry.isChainFlag = 1;
    entry.chainSkillId = kWall;
    match.show().SetSkillMainEffRequest(entry, int(entry.skill_actor), HIST_SKILL_SLOT::FIRST);
    // Asked for twice, the ball effect must still exist once.
    for (int i = 0; i < 2; ++i) match.show().SetSkillBallEffRequest(entry, HIST_SKILL_SLOT::FIRST);
    EXPECT_EQ(match.m_pause_frame, 77);
    // These 90 frames outlast the freeze of 77, which a single skill would hold for 50. The
    // chain's effects stay on after it, until the next playset starts.
    play(3);
    EXPECT_EQ(running(MatchEffect::CHAIN_SKILL_BALL), 1u);
    EXPECT_EQ(running(MatchEffect::CHAIN_SKILL_MAIN), 1u);
    match.show().OnPlaysetPlayStart({});
    play(1);
    EXPECT_EQ(running(MatchEffect::ALL), 0u);
}

TEST(Skills, theZevoriModeDarkensAndEnds) {
    MatchManager& match = heldWith({});
    MatchSkillControll& skills = match.show().skills();
    // The count is tested before it is lowered, so frames(16) lets exactly 16 frames pass.
    auto frames = [](int count) { playUntil([&] { return count-- == 0; }); };
    // With a length of 0 the mode must not start at all.
    skills.SetActiveZevoriEffect(true, 0, 0, 15);
    EXPECT_EQ(skills.mode(), MatchSkillControll::NONE);
    skills.SetActiveZevoriEffect(true, 20, 0, 15);
    // One frame more than the 15 given for the fade, so the darkness has reached its full value.
    // The 21 below likewise outlast the length of 20.
    frames(16);
    EXPECT_FLOAT_EQ(skills.darkness(), .8f);
    skills.SetZevoriModeStart();
    EXPECT_EQ(running(MatchEffect::GIJI_ZEVORI_BALL), 1u);
    frames(21);
    EXPECT_EQ(skills.mode(), MatchSkillControll::NONE);
    EXPECT_EQ(running(MatchEffect::ALL), 0u);
}

// `./test --pictures everyOwnEffect` shows them.
TEST(Skills, everyOwnEffectIsSeenAndEnds) {
    MatchManager& match = heldWith({});
    Node* user = match.GetMatchPlayer(MTC_TEAM_SIDE_HOME, 9)->ShadowTrans();
    for (int id = 1; id <= 12; ++id) MatchEffect::AddEffectList(false, id);
    match.StartRoutine(MatchEffect::LoadSkillEffects());
    settle();

    for (int id = 1; id <= 12; ++id) {
        // The camera is held for 100 frames, longer than the 19 + 45 played for one effect.
        match.cameras().SetSkillCameraFrame(user, 100);
        match.show().skills().SetSkillMainEffect(user, id);
        play(.65f);
        // Has to stop the test on failure, since the next line reads the first instance.
        ASSERT_EQ(running(MatchEffect::MAIN_EFF), 1u) << id;
        EXPECT_EQ(MatchEffect::instances(MatchEffect::MAIN_EFF)[0]->node().name(), Format::text("eff_skill_{0:D5}", id));
        picture(Format::text("skill_{0:D2}", id).view());
        play(1.5f);
        EXPECT_EQ(running(MatchEffect::MAIN_EFF), 0u) << id;
    }
}
