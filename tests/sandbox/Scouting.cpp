/*
 * Plays scouting, signing and coaching against a sandbox world that is created afresh for each
 * test. The tests send requests through ask and read the reply or the saved career; what would
 * take long to bring about by playing, such as passing weeks, a full squad or a set purse, is
 * written straight into the world inside change. Refusals arrive as exceptions. Several tests
 * build their requests before they alter the world, because the ids in them come from a list that
 * is replaced as weeks go by.
 */
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterMatch.h"
#include "api/Menu.h"
#include "api/SavedHumanResource.h"
#include "api/SavedSeason.h"
#include "api/Scout.h"
#include "api/Skit.h"
#include "api/Team.h"
#include "api/User.h"
#include "api/ZIzavTutorial.h"
#include "engine/Files.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

namespace {

struct Scouting : testing::Test {
    sandbox::World world{files::dataFolder() + "/worlds"};
    Scouting() { world.create(); }

    // Asks for the list anew on each call, so a status read through it is the present one. Only
    // the lineup of the first scout counts here.
    auto candidates() { return ask(world, HRPlayerScoutListViewRequest())->scout_list[0]->lineup_list; }
    // A reference into the saved career: refusedForFree reads through it, and tests that need a
    // certain purse assign to it within change.
    int& coins() { return world.career().resource->coin; }
    void change(const std::function<void()>& what) { world.transact(sandbox::Mode::Main, what); }

    // Puts two of the best players at the head of the scout's list, and returns their ids. All others on it count as signed.
    std::vector<int> listStars() {
        std::vector<int> stars;
        // Ids are tried upwards without an upper end, so the master data must hold at least two
        // players of rarity 5.
        for (int id = sandbox::kFirstPlayerId; stars.size() < 2; ++id)
            if (sandbox::playerOf(world.master(), id)->rarity == 5) stars.push_back(id);

        candidates();  // makes the list
        change([&] {
            auto& saved = world.ofCareer<sandbox::SavedScouting>();
            for (int i : {0, 1}) saved.players[i] = stars[size_t(i)];
            // The indices 0 and 1, where the stars now stand, give status 0, which is open; from 2
            // on the comparison gives 1.
            for (auto& found : saved.lineup) found->status = found->list_idx > 1;
        });
        return stars;
    }
    auto storyAtHome() { return ask(world, User::UserDramaPlayRequest(0, GameDef::DRAMA_PLAY_PHASE_HOME))->play_drama->skit; }

    template <class Request>
    void refusedForFree(const Request& request) {
        // Taken before the call, so that a refusal that comes after the payment would show as a
        // difference.
        int before = coins();
        EXPECT_THROW(ask(world, request), sandbox::Refusal) << request.GetCall().path;
        EXPECT_EQ(coins(), before);
    }
};

TEST_F(Scouting, aSigningLastsOverARestartAndTheListOverTheMonth) {
    HRPlayerScoutExecRequest first(0, candidates()[0]->lineup_id);
    // Built now, while the first list stands, so that it still names a candidate of that list four
    // weeks later.
    HRPlayerScoutExecRequest second(0, candidates()[1]->lineup_id);
    ask(world, first);
    refusedForFree(first);

    // A second world on the same folder knows the account only from what was saved, so the status
    // must have reached the disk.
    sandbox::World restarted{files::dataFolder() + "/worlds"};
    ASSERT_TRUE(restarted.open(world->account_id));
    EXPECT_NE(ask(restarted, HRPlayerScoutListViewRequest())->scout_list[0]->lineup_list[0]->status, 0);

    // Four weeks end the list: a lineup_id from the old one is refused, and the signing made from
    // it no longer counts in now_gain_num.
    change([&] { world.career().week += 4; });
    refusedForFree(second);
    EXPECT_EQ(ask(world, HRPlayerScoutListViewRequest())->scout_info->now_gain_num, 0);
}

TEST_F(Scouting, aGameThatGoesOnByItselfIsToldOfATopPlayerOnce) {
    constexpr int kStopsForHim = 2;
    // Unlike storyAtHome this keeps the whole reply, because auto_stop_type stands beside
    // play_drama and not inside the skit.
    auto story = [&] { return ask(world, User::UserDramaPlayRequest(0, GameDef::DRAMA_PLAY_PHASE_HOME)); };
    auto isTold = [&](int byItself) {
        return ask(world, Common::HomeRequest(byItself))->drama_play_phase_list.contains(int(GameDef::DRAMA_PLAY_PHASE_HOME));
    };
    auto hasStar = [&] { return candidates().find([](auto& found) { return found->player_detail->rarity == 5; }); };
    auto& seasons = world.career().seasons;
    // Each turn makes the career one season longer and looks at the list again. The limit of 24
    // lets the test fail at the assertion below instead of searching on.
    for (int years = 0; years < 24 && !hasStar(); ++years) change([&] { seasons.add(seasons.last()); });
    ASSERT_TRUE(hasStar());
    EXPECT_FALSE(isTold(0)) << "who plays by hand sees the list";

    change([&] { world.career().week += 2; });
    EXPECT_FALSE(isTold(1)) << "he would be gone before it is told";
    // Back in the week of the list, the same star can be announced, which shows that only the time
    // left had kept him back.
    change([&] { world.career().week -= 2; });
    EXPECT_TRUE(isTold(1));
    EXPECT_EQ(story()->auto_stop_type, kStopsForHim);
    EXPECT_FALSE(isTold(1));
}

TEST_F(Scouting, theStoryOfATopPlayerIsAboutOneWhoHasNotBeenSigned) {
    auto stars = listStars();
    // With the first star signed, the second is the only open candidate, so a story that simply
    // took the head of the list would fail.
    change([&] { world.ofCareer<sandbox::SavedScouting>().lineup[0]->status = 1; });

    ask(world, Common::HomeRequest(1));
    auto story = storyAtHome();
    ASSERT_TRUE(story->pickup_player);
    EXPECT_EQ(story->pickup_player->id, stars[1]);
}

TEST_F(Scouting, aTopPlayerWhoHasBeenSignedBeforeHisStoryIsNotIntroducedAgain) {
    listStars();
    ask(world, Common::HomeRequest(1));
    // Home has announced the story while both stars were open; signing them in between leaves it
    // nobody to introduce.
    for (int i : {0, 1}) ask(world, HRPlayerScoutExecRequest(0, candidates()[i]->lineup_id));
    EXPECT_FALSE(storyAtHome()->body.contains("PICKUP")) << "nobody would stand there";
}

TEST_F(Scouting, theSecondClubsFirstSigningIsIntroduced) {
    constexpr int kAfterSigning = 8;  // a phase
    auto list = ask(world, ZIzavTutorial::ZIzavTutorialHRPlayerScoutListViewRequest());
    // The second candidate and not the first, so that a story which took the first one regardless
    // would be noticed.
    auto& chosen = *list->scout_list[0]->lineup_list[1];
    auto signing =
        ask(world, ZIzavTutorial::ZIzavTutorialHRPlayerScoutExecRequest({.luid = chosen.lineup_id, .idx = chosen.list_idx}));
    auto& story = *sandbox::rowOf(signing->tutorial_skit_list, &SSvTutorialSkit::phase, kAfterSigning).skit;
    ASSERT_TRUE(story.pickup_player);
    // The story names the player by d_id, his id in the master data, whereas the signing request
    // takes the lineup_id.
    EXPECT_EQ(story.pickup_player->id, chosen.player_detail->d_id);
}

TEST_F(Scouting, theFirstTitleWithACountryMakesItsTalentKnown) {
    auto& country = *world.master().c4->MatchSpNationalCountryPlayable[0]->country_list[0];
    int talent = country.first_fchamp_scout_player_list[0]->d_id;
    auto isThere = [&] {
        return candidates().find([&](auto& found) { return found->player_detail->d_id == talent; }) != nullptr;
    };
    EXPECT_FALSE(isThere());
    change([&] {
        sandbox::honourOf(world, GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, country.country).wins = 1;
        // The title is looked for in the next list, so time must pass until a new one is due.
        world.career().week += 4;
    });
    EXPECT_TRUE(isThere());
    EXPECT_GT(sandbox::playerOf(world.master(), talent)->frame_type, 0) << "a card of his own";
}

TEST_F(Scouting, aFullSquadOrAnEmptyPurseSignsNobody) {
    HRPlayerScoutExecRequest player(0, candidates()[0]->lineup_id);
    HRHeadcoachOfferExecRequest manager(ask(world, HRHeadcoachOfferRequest())->offer_list[0]->headcoach_offer_id);
    change([&] {
        // The same player is signed again and again: the limit counts places, not different
        // people.
        while (world.career().players.size() < sandbox::kMostPlayers)
            sandbox::sign(world, sandbox::playerOf(world.master(), sandbox::kFirstPlayerId));
    });
    refusedForFree(player);
    EXPECT_EQ(candidates()[0]->status, 0);

    // One coin is too little and a million is enough for the same offer, so the first refusal was
    // about money. The last one comes with a full purse, because the offer has already been taken.
    change([&] { coins() = 1; });
    refusedForFree(manager);
    change([&] { coins() = 1000000; });
    ask(world, manager);
    refusedForFree(manager);
}

TEST_F(Scouting, newPeopleAreMarkedUntilSomebodyLooks) {
    constexpr int kManagers = GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST_TAB_HEADCOACH,
                  kPlayers = GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST;
    // Home reports the badges without clearing them; the request for the list in question does
    // that.
    auto marked = [&](int badge) {
        return sandbox::rowOf(ask(world, Common::HomeRequest())->menu_badge_list, &SSvMenuBadge::menu_badge_type, badge)
            .info->num;
    };
    change([&] { sign(world, sandbox::playerOf(world.master(), 1450)); });
    EXPECT_GT(marked(kPlayers), 0);
    ask(world, Team::TeamPlayerListRequest());
    EXPECT_EQ(marked(kPlayers), 0);

    // The signed player has not raised the managers' badge, so the two are counted apart.
    EXPECT_EQ(marked(kManagers), 0);
    change([&] { coins() = 1000000; });
    ask(world, HRHeadcoachOfferExecRequest(ask(world, HRHeadcoachOfferRequest())->offer_list[0]->headcoach_offer_id));
    EXPECT_EQ(marked(kManagers), 1);
    ask(world, Team::TeamHeadcoachListRequest(0));
    EXPECT_EQ(marked(kManagers), 0);
}

TEST_F(Scouting, anAssistantSuitsTheManagerAndLeavesWithHim) {
    // These ids serve both as managers and as assistants in the requests below.
    constexpr int kBalanced3 = 101, kPossession3 = 102, kBalanced4 = 104;
    for (int unfit : {kBalanced3, kPossession3, kBalanced4}) refusedForFree(Team::TeamAssistantcoachChangeRequest(unfit));
    ask(world, Team::TeamHeadcoachChangeRequest(kBalanced4));
    EXPECT_EQ(ask(world, Team::TeamAssistantcoachChangeRequest(kBalanced3))->deck->ac_id, kBalanced3);
    // The new manager does not suit the assistant chosen before, so the deck is left with ac_id 0,
    // which means none.
    EXPECT_EQ(ask(world, Team::TeamHeadcoachChangeRequest(kPossession3))->deck->ac_id, 0);
}

}  // namespace
