/*
 * Checks how the match's sounds share their channels, and how the crowd's levels follow the
 * stadium, the play and the score. The levels can be read from a bare controller(). Whatever has
 * to sound goes through controllerOfAMatch(), which first opens the bundles and sets up the
 * channels. Sounds move on as pass() lets time go by, so the tests step through seconds and then
 * read a channel's status or volume.
 */
#include "match/sound/MatchSoundController.h"

#include "engine/Node.h"
#include "engine/Sound.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace RORUR::Sound;
using Palvo::se_match;

static MatchSoundController& controller() { return *Node::Create("Sound")->AddComponent<MatchSoundController>(); }

static MatchSoundController& controllerOfAMatch() {
    boot();
    openBundles();
    SE::Player::Initialize(Node::KeptRoot(), MatchSoundController::CHANNEL_MAX);
    MatchSoundController& sound = controller();
    sound.LoadMatchSound(false, 0, 0);
    settle();
    return sound;
}

TEST(MatchSound, theCrowdFollowsStadiumPlayAndScore) {
    MatchSoundController& sound = controller();
    // The steps lie at the sizes themselves: 399 still gets the lowest cheer, 400 the middle one.
    for (auto [stadium, cheer] : {std::pair(399, .3f), {400, .65f}, {700, 1.f}}) {
        sound.SetControlCheerByStadium(stadium, 100, 0);
        EXPECT_FLOAT_EQ(sound.cheer(), cheer);
    }
    sound.SetControlExciteByRestart(MTC_RESTART_CORNERKICK);
    sound.SetControlExciteByBallPlayset(PLAYSET_RESULT_ID::BIG_FAILURE, true);
    EXPECT_FLOAT_EQ(sound.excite(), .43f);

    sound.SetControlSituaion_MatchPhase(MTC_MATCH_PHASE_PKMATCH_HOME, 0);  // the score alone counts now
    struct Case {
        int neutral, home, away;
        float situation;
    };
    // Without neutral ground the side matters: trailing 0-3 gives .8, leading 3-0 gives 0. On
    // neutral ground a 2-2 is worth .8 and a 1-0 the full 1.
    for (Case is : {Case{0, 0, 3, .8f}, {0, 3, 0, 0}, {1, 2, 2, .8f}, {1, 1, 0, 1}}) {
        sound.SetControlCheerByStadium(100, 50, is.neutral);
        sound.SetControlSituatoin_Score(is.home, is.away);
        EXPECT_FLOAT_EQ(sound.situation(), is.situation) << is.home << "-" << is.away;
    }
}

TEST(MatchSound, theChantGivesWayToThatOfAGoal) {
    MatchSoundController& sound = controllerOfAMatch();
    sound.FadeBgmToChant();
    sound.JudgeCheerBeat(MTC_MATCH_PHASE_1ST_HALF);

    // Reads the sources themselves, as a channel that has been faded out is still playing and its
    // status would not tell.
    auto volumes = [] {
        std::vector<SoundSource*> channels = Node::FindActive("se_source")->GetComponents<SoundSource>();
        return std::pair(channels[MatchSoundController::FIXED_CHANNEL_CHANT_REPAT]->volume(),
            channels[MatchSoundController::FIXED_CHANNEL_BEAT]->volume());
    };

    sound.PlayChantGoalSE();
    // Half a second is enough for chant and drum to fall silent; the 15 seconds after it must
    // bring both back to full volume.
    for (int i = 0; i < 5; ++i) pass(.1f);
    EXPECT_EQ(volumes(), std::pair(0.f, 0.f));
    for (int i = 0; i < 15; ++i) pass(1);
    EXPECT_EQ(volumes(), std::pair(1.f, 1.f));
}

TEST(MatchSound, theEndOfACheerForAFoulLeavesWhatSoundsThereNow) {
    MatchSoundController& sound = controllerOfAMatch();
    // The cheer for the foul is under way for ten seconds when the goal takes over its channel.
    // Its end falls in the ten seconds after that and must not stop the newer sound.
    sound.PlayMatchCheerSE(se_match::SE_MATCH_CHEER_FOUL, 17, true);
    for (int i = 0; i < 10; ++i) pass(1);
    int channel = sound.PlaySE(se_match::SE_MATCH_CHEER_GOAL);
    EXPECT_EQ(channel, MatchSoundController::FIXED_CHANNEL_BEAT) << "where the fans booed";
    for (int i = 0; i < 10; ++i) pass(1);
    EXPECT_EQ(SE::Player::GetStatus(channel), SoundSource::Status::Playing);
}

TEST(MatchSound, theDrumWaitsForTheWhistleOfTheKickOff) {
    MatchSoundController& sound = controllerOfAMatch();
    // Judges the beat once and lets two seconds pass, so that the whistle is over when the status
    // is read.
    auto statusAfterAPlay = [&](int channel) {
        sound.JudgeCheerBeat(MTC_MATCH_PHASE_1ST_HALF);
        pass(1);
        pass(1);
        return SE::Player::GetStatus(channel);
    };

    int channel = sound.PlaySE(se_match::SE_MATCH_REFEREE_1);
    // The first call comes while the whistle sounds and starts nothing, so its channel has simply
    // run out. The second finds the channel free and the drum plays there.
    EXPECT_EQ(statusAfterAPlay(channel), SoundSource::Status::PlayEnd);
    EXPECT_EQ(statusAfterAPlay(channel), SoundSource::Status::Playing);
}

TEST(MatchSound, hasEveryCueAndGivesTheMusicBackAfterBothViews) {
    boot();
    openBundles();
    SE::Player::Initialize(Node::KeptRoot(), MatchSoundController::CHANNEL_MAX);
    BGM::Player::SetVolume(.6f);
    // The 3D view fades the music to 0, so the flat one can't read the user's volume any more. It
    // is handed on from view to view, and .6 must be back at the end.
    float handedOn = 0;

    for (bool isFlat : {false, true}) {
        MatchSoundController& sound = controller();
        sound.LoadMatchSound(isFlat, handedOn, 15);
        settle();
        sound.FadeBgmToChant();
        pass(2.1f);
        EXPECT_EQ(BGM::Player::GetVolume(), 0);
        EXPECT_EQ(SE::Player::GetStatus(MatchSoundController::FIXED_CHANNEL_CHANT_REPAT), SoundSource::Status::Playing);

        for (int se = 0; se <= int(se_match::SE_MATCH_ZEVORI_BALL_5_DRY); ++se)
            EXPECT_TRUE(engine::CueSheets::Find("se_match", MatchSoundController::GetMatchSeIdFromEnum(se_match(se)))) << se;
        // The first three channels are kept for the crowd. The others are given out in order from
        // 3, and when they are full a further sound gets -1 instead of pushing out the chant.
        for (int channel = 3; channel < MatchSoundController::CHANNEL_MAX; ++channel)
            EXPECT_EQ(sound.PlaySE(se_match::SE_MATCH_REFEREE_1), channel);
        EXPECT_EQ(sound.PlaySE(se_match::SE_MATCH_REFEREE_1), -1) << "never on the crowd's channels";

        // Asked for before unloading, while the controller still holds the volume it is to give
        // back.
        handedOn = sound.returnBgmVolume();
        sound.UnloadMatchSound(!isFlat);
    }
    EXPECT_FLOAT_EQ(BGM::Player::GetVolume(), .6f);
}
