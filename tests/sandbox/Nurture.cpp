/*
 * Plays training runs through the server's requests, from the choice of companions to the end of
 * the run. The fixture's step() asks where the run goes on and answers that one place, by a helper
 * or a single request, so repeating it until the run is back at its intro plays a whole one. Other
 * tests only begin a run and then change its saved state within a transaction, to get at once to
 * cases that would take many days or some luck. All helpers share the fixture's world, and each
 * leaves the run at the place where the next step finds it.
 */
#include "sandbox/server/rules/Nurture.h"

#include "api/FwLogin.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Match.h"
#include "api/MatchCoachingDef.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <set>

using namespace sandbox::nurture;
using PALVO::Server::Define::GameDef;
using sandbox::World;

namespace {

// Knows of the run only what the server tells a client that has just started.
struct NurtureRuns : testing::Test {
    // The order of these three matters, as members are made from top to bottom: the world needs
    // the folder, and the account is registered in the world. Its id is kept so that a second
    // world can open the same account.
    std::string folder = files::dataFolder() + "/accounts";
    World world{folder};
    String account = ask(world, RORUR::HttpRequest::Login::RegistAccountRequest(2))->account_id;
    bool isAuto = false;
    std::set<int> costs;  // of the days, in energy
    // Filled by playCard() and read there too, to prefer what is still missing.
    std::set<int> cardsPlayed;

    // Where the run goes on. Auto-progress doesn't ask: it is in the middle of it.
    int dest() { return isAuto ? saved(world).dest : ask(world, EventNurtureGetResumeDestRequest())->nurture_dest_type; }

    // The companions are chosen first, as the run takes its squad from them.
    void begin() {
        ask(world, EventNurtureIntroPlayerAutoSetRequest(1, 0));
        ask(world, EventNurtureBeginRequest());
    }

    // Plays a card as a user might: a kind that hasn't been played yet comes first.
    void playCard() {
        auto board = ask(world, EventNurtureMapViewRequest());
        if (isAuto) EXPECT_FALSE(board->skit_no_bgimg) << "nobody is there to tap it away";
        // With no cards on the map there is nothing to play; the next step asks anew where the run
        // goes on.
        if (board->map_cell_tbl.empty()) return;
        auto& row = *board->map_cell_tbl[0];
        auto* fresh =
            row.cell_list.find([&](auto& card) { return !card->disable_match && !cardsPlayed.contains(card->cell_type); });
        // Takes the first open card of a new kind. If there is none, or if the run goes on by
        // itself, it takes the one the server proposes.
        int place = fresh && !isAuto ? (*fresh)->pos_x : board->auto_card_index;
        costs.insert(row.cell_list[0]->need_ap);
        // Gives the club just the energy that the day costs, so that a run never has to wait for
        // it. The first card's price stands for the whole row.
        world.career().resource->sche_en = row.cell_list[0]->need_ap;
        // Notes the kind that the server says was played, not the one that was picked.
        cardsPlayed.insert(ask(world, EventNurtureMapMoveExecRequest(row.total_idx, place, isAuto))->cell_type);
    }

    // Serves both kinds of match, which differ only in their requests. The menu comes first,
    // because it tells which deck is active and whether that has gaps to be filled before the
    // match.
    template <class Menu, class Exec>
    void playMatch() {
        auto menu = ask(world, Menu(1));
        // Decks are counted from 1, the list from 0: deck 1 has its flag at index 0.
        if (menu->flag_player_empty[menu->active_deck_idx - 1])
            ask(world, EventNurtureTeamOrderAutoSetPrematchRequest(menu->active_deck_idx));
        if (!isAuto) {  // else nobody is there to coach
            Match::MatchCoachingSetRequest defend({.id = MatchCoachingDef::DEFEND_WITH_FULL_POWER,
                .category = sandbox::kNurtureCategory,
                .deck_idx = menu->active_deck_idx});
            EXPECT_FALSE(ask(world, defend)->effect_result_list.empty());
        }
        ask(world, Exec(menu->active_deck_idx));
    }

    // Takes the first offer. The flag sent with it is true if the price is above the run's points,
    // as with 30 against 20; a price that can just be paid leaves it false.
    template <class Select, class Exec>
    void takeLesson() {
        auto offer = ask(world, Select())->learn_list[0];
        ask(world, Exec(offer->learn_info->base_id, offer->need_pt > runOf(world).points));
    }

    // A lower number is a better form, so one step up takes 1 away, but never goes past kBestForm.
    // The player is looked up again after the request, because the old value has to be compared
    // with what the run holds now.
    void toneUp() {
        auto& player = *runOf(world).squad->players[0];
        int before = player.cond;
        ask(world, EventNurtureCellConditionUpExecRequest());
        EXPECT_EQ(runOf(world).squad->players[0]->cond, std::max(before - 1, sandbox::kBestForm));
    }

    // Does one thing at the place where the run stands. A destination that isn't listed fails the
    // test with its number, so a new kind of place needs a line here.
    void step() {
#define AT(name) case GameDef::EVENT_NURTURE_DEST_TYPE_##name
        // clang-format off
        switch (dest()) {
            AT(MAP_VIEW): return playCard();
            AT(CELL_NORMAL_MATCH_MENU): return playMatch<EventNurtureCellNormalMatchMenuRequest, EventNurtureCellNormalMatchExecRequest>();
            AT(CELL_CHALLENGE_MATCH_MENU): return playMatch<EventNurtureCellChallengeMatchMenuRequest, EventNurtureCellChallengeMatchExecRequest>();
            AT(CELL_ABILITY_GET_SELECT): return takeLesson<EventNurtureCellAbilityGetSelectRequest, EventNurtureCellAbilityGetExecRequest>();
            AT(CELL_ACTIVE_SKILL_GET_SELECT): return takeLesson<EventNurtureCellActiveSkillGetSelectRequest, EventNurtureCellActiveSkillGetExecRequest>();
            AT(CELL_PASSIVE_SKILL_GET_SELECT): return takeLesson<EventNurtureCellPassiveSkillGetSelectRequest, EventNurtureCellPassiveSkillGetExecRequest>();
            AT(CELL_NATIONAL_TEAM_INFO): ask(world, EventNurtureCellNationalMatchExecRequest()); break;
            AT(CELL_CHALLENGE_SELECT_LIST): ask(world, EventNurtureCellChallengeSelectExecRequest(1)); break;
            AT(CELL_CHALLENGE_LEARN_SELECT): ask(world, EventNurtureCellChallengeLearnExecRequest(1, 0)); break;
            AT(CELL_CONDITION_UP_SELECT): return toneUp();
            AT(CELL_PLAYABLE_NUM_UP_SELECT): ask(world, EventNurtureCellPlayableNumUpExecRequest(Array<int64_t>(), 1)); break;
            AT(CELL_COMBINATION_UP_SELECT): ask(world, EventNurtureCellCombinationUpExecRequest(Array<int64_t>(), 1)); break;
            AT(CELL_RANDOM_SELECT): ask(world, EventNurtureCellRandomExecRequest(2, 0)); break;
            AT(CELL_ABILITY_OVERWRITE_SELECT): ask(world, EventNurtureCellAbilityOverwriteExecRequest(1, 0)); break;
            AT(CELL_ACTIVE_SKILL_OVERWRITE_SELECT): ask(world, EventNurtureCellActiveSkillOverwriteExecRequest(kInheritedSlot, 0, 1)); break;
            AT(CELL_PASSIVE_SKILL_OVERWRITE_SELECT): ask(world, EventNurtureCellPassiveSkillOverwriteExecRequest(0, 1)); break;
            AT(CELL_NORMAL_MATCH_LEARN_SELECT): ask(world, EventNurtureCellNormalMatchLearnExecRequest(bonusesOf(world)[0]->base_id, 0, 0, 1)); break;
            AT(OUTRO_MAP_END_EXEC): ask(world, EventNurtureOutroMapEndExecRequest()); break;
            // The skit is looked for by asking once more where to resume, since dest() keeps only
            // the number of the place.
            AT(OUTRO_NURTURE_PT_MENU): EXPECT_TRUE(ask(world, EventNurtureGetResumeDestRequest())->skit); ask(world, EventNurturePlayerNurturePtUseExecRequest(Array<int>(kParameters))); break;
            AT(OUTRO_RESULT_VIEW): ask(world, EventNurtureEndRequest(0)); break;
            default: FAIL() << dest();
        }
            // clang-format on
#undef AT
    }
};

TEST_F(NurtureRuns, everyStepOfAWholeRunIsOnTheDisk) {
    int before = world.career().players.size();
    int rarity = traineeOf(world)->rarity;
    // Works on the same folder but shares no memory with the first world, so it can know only what
    // was saved.
    World restarted(folder);
    // The comparison runs before each step, thus also right after the beginning. HasFailure() ends
    // the loop when a step has failed and might never move on.
    for (begin(); dest() != GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP && !HasFailure(); step()) {
        restarted.create();  // so that it forgets the other
        ASSERT_TRUE(restarted.open(account));
        EXPECT_EQ(wire::toJson(saved(restarted)), wire::toJson(saved(world))) << dest();
    }
    // A single run has to meet every kind of card, which is why playCard() prefers new ones.
    EXPECT_EQ(cardsPlayed.size(), kCellTypes);
    EXPECT_EQ(world.career().players.size(), before + 1);
    EXPECT_EQ(traineeOf(world)->rarity, rarity + 1) << "who has come far trains somebody better";

    auto& trained = *world.career().players.last();
    EXPECT_EQ(trained.rarity, sandbox::kLeastRarityToBreak);
    EXPECT_TRUE(trained.can_lb);
    EXPECT_EQ(trained.lv_max, sandbox::highestLevelOf(trained.rarity) + sandbox::kLevelsPerAwakening);
}

TEST_F(NurtureRuns, betterCompanionsAreStrongerAgainstTheirOpponents) {
    // Plays the beginning of a run with the best or the weakest companions and returns by how much
    // the team's grade is above its opponents'.
    auto lead = [&](bool takesBest) {
        ask(world, EventNurtureIntroPlayerAutoSetRequest(1, 1));
        Players worstFirst = candidatesOf(world).sorted([](auto& one, auto& other) { return one->pl_gr_sc < other->pl_gr_sc; });
        world.transact(sandbox::Mode::Main, [&] {
            if (!takesBest) saved(world).companions.clear();
            // Goes from the weakest up and asks for each whether he can still join those already
            // added.
            for (auto& player : worstFirst)
                if (canJoin(world, *player)) saved(world).companions.add(player->uniq_id);
        });
        // A copy, so that the next check would notice if beginning the run changed the list.
        auto companions = saved(world).companions.copy();

        ask(world, EventNurtureBeginRequest());
        EXPECT_TRUE(std::ranges::equal(saved(world).companions, companions));
        auto& run = runOf(world);
        int own = sandbox::deckOf(*sandbox::asClub(world, *run.squad), 0)->team_grade;
        int opponents = run.grade;
        // Drops the run so that the second call can begin its own. Both grades have been copied by
        // then, as the reference to the run is of no use afterwards.
        world.transact(sandbox::Mode::Main, [&] { saved(world).run = nullptr; });
        return own - opponents;
    };
    // The best companions are just level with the opponents and the weakest fall behind, so the
    // opponents don't shrink with a weak choice.
    EXPECT_EQ(lead(true), 0);
    EXPECT_LT(lead(false), 0);
}

TEST_F(NurtureRuns, fourMealsTogetherImproveTheTeamworkOfACompanion) {
    begin();
    world.transact(sandbox::Mode::Main, [&] {
        auto companion = companionsOf(runOf(world))[0];
        // The score is read anew before each meal. Meals 1 to 4 must raise it, the fifth must not.
        for (int meal = 1; meal <= 5; ++meal) {
            int before = companion->pl_gr_sc;
            bond(world, {companion});
            EXPECT_EQ(companion->pl_gr_sc > before, meal <= 4) << meal;
        }
    });
}

TEST_F(NurtureRuns, endBeforeTheFirstMilestoneOnlyWithoutATeam) {
    begin();
    EXPECT_THROW(ask(world, EventNurtureOutroMapEndExecRequest()), sandbox::Refusal);
    // Takes away the matches that everybody in the line-ups has left. The day stays the same, so
    // only this can turn the refusal into a permission.
    world.transact(sandbox::Mode::Main, [&] {
        for (auto& slots : slotsOf(world))
            for (int64_t uid : slots->player_uid_list) playableOf(runOf(world), uid) = 0;
    });
    EXPECT_NO_THROW(ask(world, EventNurtureOutroMapEndExecRequest()));
}

TEST_F(NurtureRuns, giveAllThatComesWithAStarAlsoIfAnOlderGameGaveTheStar) {
    begin();
    int highestLevel = traineeOf(world)->lv_max;
    // Builds what an older game would have saved: the star is there and its day counts as
    // rewarded, but the higher level limit and can_lb are missing. Ending the run has to add them.
    world.transact(sandbox::Mode::Main, [&] {
        ++traineeOf(world)->rarity;
        runOf(world).day = runOf(world).rewarded_day = kDayOfStar;
    });
    ask(world, EventNurtureOutroMapEndExecRequest());
    EXPECT_TRUE(traineeOf(world)->can_lb);
    EXPECT_EQ(traineeOf(world)->lv_max, highestLevel + sandbox::kLevelsPerStar);
}

TEST_F(NurtureRuns, nobodyIsTaughtWhatOnlyGoalkeepersNeed) {
    begin();
    world.transact(sandbox::Mode::Main, [&] {
        // The counter is a reference to the run's own day, so the offers are made for each day in
        // turn up to 29.
        for (int& day = runOf(world).day; day < 30; ++day)
            for (int kind : {GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL, GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL})
                for (auto& offer : offersOf(world, kind)) {
                    auto& skill = world.master().skill(offer->learn_info->d_id);
                    EXPECT_TRUE(sandbox::isOfUseTo(*traineeOf(world), skill)) << skill.name.view();
                }
    });
}

TEST_F(NurtureRuns, aSecondBookingCostsACompanionAMatch) {
    begin();
    int penalties = 0;
    // Whether anybody is booked is left to the match, so there are up to four tries; the first
    // penalty ends them.
    for (int match = 0; match < 4 && !penalties; ++match) {
        for (auto& player : companionsOf(runOf(world))) player->y_card = 1;
        // Puts the run before a match without playing a card for it.
        saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU;
        playMatch<EventNurtureCellNormalMatchMenuRequest, EventNurtureCellNormalMatchExecRequest>();

        auto& run = runOf(world);
        for (auto& left : run.outcome->player_playable_list) {
            // Each match costs one, a penalty comes on top: from 5 left, 4 remain without a
            // penalty and 3 with a penalty of 1.
            EXPECT_EQ(left->new_num, left->cur_num - 1 - left->penalty_num);
            EXPECT_EQ(left->new_num, playableOf(run, left->uid));
            EXPECT_EQ(left->penalty_num > 0, left->penalty_info > 0);
            penalties += left->penalty_info > 0;
        }
    }

    EXPECT_GT(penalties, 0);
}

TEST_F(NurtureRuns, theAutomaticLineUpLeavesTheBenchWhenAsked) {
    begin();
    // Returns those after the first eleven. Each call rearranges the same deck, so the order of
    // the calls below counts: first the usual line-up, then the weakest first with the bench
    // spared, at last with the bench included.
    auto benchAfter = [&](int order, int target) {
        auto members = ask(world, EventNurtureTeamOrderAutoSetRequest(1, order, target))->deck->player_uid_list;
        return std::vector<int64_t>(members.begin() + 11, members.end());
    };
    constexpr int kWeakestFirst = GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE_REVERSE;
    auto bench = benchAfter(0, 0);
    EXPECT_EQ(benchAfter(kWeakestFirst, GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH), bench);
    EXPECT_NE(benchAfter(kWeakestFirst, 0), bench);
}

TEST_F(NurtureRuns, autoProgressSavesItsCompanionsForAllDays) {
    setenv("PALVO_NEW_CLUB", "small", 1);  // since all of it is saved after each call
    // The fixture made its world before the variable was set, so it has to be created again to
    // become small.
    world.create();
    isAuto = true;
    for (int days : {kDaysOfShortRun, kDaysOfLongRun}) {
        // Here dest() reads the saved state without a request, so nothing but the steps themselves
        // moves the run on.
        for (begin(); dest() != GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP && !HasFailure();) ASSERT_NO_THROW(step());
        EXPECT_EQ(saved(world).best_day, days);
        // Every day of a run must have had the same price, 5 in the short run and 15 in the long
        // one. The exchange empties the set, or the second run would still hold the 5 of the
        // first.
        EXPECT_EQ(std::exchange(costs, {}), std::set{days == kDaysOfShortRun ? 5 : 15})
            << "a player with five stars has his price";
    }
    EXPECT_EQ(saved(world).runs, 2);
}

}  // namespace
