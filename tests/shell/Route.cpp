/*
 * Asks NextOf and SkippedFrom which screen follows another after a match, and compares the scene
 * ids of the builders they return. The results are made by hand: match() makes one that brings
 * gains or one that brings none, and chain() follows NextOf from a first screen to the end of the
 * route. No screen is opened, so a case needs only a mode, a result and the expected names.
 */
#include "shell/match/Route.h"

#include "api/Match.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;
using namespace Scenes::Shared::MatchUtil;
using enum SceneMode;

namespace {

using Match = Ref<MatchResultModel>;
Match match(SceneMode mode, bool brings = false) {
    auto made = New<MatchResultModel>(New<HttpRequest::Match::MatchLeagueMatchResultResponse>(), mode);
    if (!brings) return made;
    auto player = New<SSvMatchResultPlayerExp>();
    player->new_exp = 5;
    made->playerExpList = {player};
    made->matchPrize = New<SSvMatchResultPrize>();
    made->leagueRankingResult = New<HttpRequest::Match::SSvEventLeagueRankingResult>();
    made->mSpecialBonus = 1;
    return made;
}

// A null builder is read as "back", so that a route which ends without a next screen can be
// compared as text too.
std::string idOf(const Ref<Open::Builder>& screen) { return screen ? screen->sceneId() : "back"; }

// What is seen by who reads all of it.
std::string chain(const Match& match, std::string screen = "MatchResult") {
    std::string all;
    // The end is asked for first, since the loop has no other way to stop. The end itself is still
    // added to the text, but the screen the walk starts from is not.
    std::string end = idOf(NextOf("", match));
    while (screen != end) {
        screen = idOf(NextOf(screen, match));
        all += " " + screen;
    }
    return all;
}

}  // namespace

TEST(MatchRoute, tellsWhatAMatchHasBrought) {
    const struct {
        SceneMode mode;
        // rich is the chain of a result with gains and poor that of one without. skipped is where
        // SkippedFrom leads from first when there are gains.
        const char *first, *rich, *poor, *skipped;
    } cases[] = {
        {Normal, "MatchResult", " MatchDetail MatchExp MatchReward MatchPoint HomeTop", " MatchDetail HomeTop", "HomeTop"},
        {SpNationalLeague, "MatchResult", " MatchDetail SpMatchNationalExp MatchReward HomeTop",
            " MatchDetail SpMatchNationalExp MatchReward HomeTop", "HomeTop"},
        {PvPArena, "PvPMatchResult", " MatchDetail PvPReward MatchPvP.Arena.Top", " MatchDetail PvPReward MatchPvP.Arena.Top",
            "MatchPvP.Arena.Top"},
        {DEvazad, "MatchResult", " MatchDetail MatchExp MatchReward HomeTop", " MatchDetail HomeTop", "HomeTop"},
        {NpcArenaDaily, "MatchResult", " MatchDetail MatchExp NpcArena.MatchReward back",
            " MatchDetail NpcArena.MatchReward back", "back"},
        {StarTrainingMatch, "MatchResult",
            " MatchDetail MatchExp StarChallenge.MatchReward StarChallenge.TrainingMatch.SpecialBonus StarChallenge.MainInterval",
            " MatchDetail StarChallenge.MainInterval", "StarChallenge.TrainingMatch.SpecialBonus"},
        {PvPEventCCT, "EventCCT.MatchResult", " MatchExp MatchReward EventCCT.Top", " MatchReward EventCCT.Top", "PvPMatchTop"},
        {EventTrialTower, "MatchResult", " MatchDetail MatchExp MatchReward EventTrialTower.MatchEnd.Interval",
            " MatchDetail EventTrialTower.MatchEnd.Interval", "MatchReward"},
        {None, "MatchResult", " HomeTop", " HomeTop", "HomeTop"},
    };

    for (auto& c : cases) {
        EXPECT_EQ(chain(match(c.mode, true), c.first), c.rich);
        EXPECT_EQ(chain(match(c.mode), c.first), c.poor);
        EXPECT_EQ(idOf(SkippedFrom(c.first, match(c.mode, true))), c.skipped);
    }
}

TEST(MatchRoute, leadsOnInACup) {
    auto cup = match(Normal);
    cup->isCupContinue = 1;
    auto next = NextOf("MatchDetail", cup).as<Scenes::MatchTop::Builder>();
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->mBackDirectHome);
}

TEST(MatchRoute, stopsWhoSkipsOnlyForWhatMatters) {
    auto league = match(Normal, true);
    // Without this flag the same result is skipped through to HomeTop, as the table above has it.
    league->isStopAtLeagueRankingResult = 1;
    EXPECT_EQ(idOf(SkippedFrom("MatchResult", league)), "MatchPoint");

    auto arena = match(NpcArenaEvent);
    arena->NpcArena_GaugeInfo = New<NpcArena::SSvNpcArenaGaugeInfo>();
    arena->NpcArena_GaugeInfo->view_gauge_old_val = 10;
    arena->NpcArena_GaugeInfo->add_gauge = 5;
    // The gauge goes from 10 to 10 + 5 = 15. A prize at 10 had been reached before, one at 15 is
    // reached just now, and one at 16 is still ahead, so only 15 stops the skip.
    for (auto [needed, screen] : {std::pair(10, "back"), {15, "NpcArena.MatchReward"}, {16, "back"}}) {
        auto prize = New<NpcArena::SSvNpcArenaGaugePrize>();
        prize->need_pt = needed;
        arena->NpcArena_GainGaugePrizeList = {prize};
        EXPECT_EQ(idOf(SkippedFrom("MatchResult", arena)), screen) << needed;
    }
}
