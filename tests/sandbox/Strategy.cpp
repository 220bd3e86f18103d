/*
 * Checks that what a manager decides about line-up, formation, plans, tactics, roles, staff and
 * instructions reaches the match. Most tests send the game's own requests or edit the deck
 * directly, and then build the team again in the form in which a match takes it. Comparing that
 * team before and after a change shows whom it made stronger or weaker. Abilities are applied in a
 * separate step, on copies of the team, so an untouched copy remains for comparison. Other tests
 * read the menus, or a finished replay.
 */
#include "sandbox/server/rules/Strategy.h"
#include "api/Event.h"
#include "api/MasterIds.h"
#include "api/Match.h"
#include "api/MatchCoachingDef.h"
#include "api/PvPArena.h"
#include "api/Replay.h"
#include "api/SavedStrategy.h"
#include "api/Team.h"
#include "engine/Files.h"
#include "evaluation/Bonuses.h"
#include "matchcore/Check.h"
#include "matchcore/HistoryDataLoader.h"
#include "sandbox/matches/Match.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Tactics.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <set>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;
using namespace Palvo::HttpRequest::Team;

namespace {

// The values go by position: the ability's id, whether it is unlocked, and its awakening, here
// none.
Ref<SSvAbility> learnt(int ability) {
    constexpr int kIsUnlocked = 1, kNoAwakening = 0;
    auto made = New<SSvAbility>();
    made->vals = {ability, kIsUnlocked, kNoAwakening};
    return made;
}

// Places are counted from 1, as in the requests, while the lists of a deck and of a side begin at
// 0. Helpers that take a posIdx subtract one; code that indexes a list directly must do so itself.
class StrategyRules : public testing::Test {
protected:
    void SetUp() override { world.create(); }
    // Hands out the deck of the career itself, not a copy, so what a test writes through it counts
    // in the next side() or request.
    Ref<SSvTeamDeckData> deck() { return sandbox::deckOf(world.career(), 1); }
    // Looks up who stands there now. After a change of the line-up the same place gives another
    // player, so keep the id if the person matters.
    int64_t uidAt(int posIdx) { return deck()->player_uid_list[posIdx - 1]; }
    // Builds the team anew from the career at each call. An older result keeps its numbers and can
    // serve as the state before a change.
    sandbox::matches::Side side() { return sandbox::sideOf(world.master(), world.career(), *deck()); }

    // Who is stronger in a match because this player has the ability, by their places.
    std::vector<int> liftedBy(int ability, int ownerPosIdx) {
        // This replaces whatever abilities he had, and it stays so after the call. Tests rely on
        // that when they look at side().effects next.
        world.player(uidAt(ownerPosIdx))->abis = {learnt(ability)};
        // Three equal teams: abilities may change both own and rival, and plain stays as it was to
        // compare with.
        auto plain = side();
        auto own = plain;
        auto rival = plain;
        sandbox::useAbilities(world.master(), own, rival);

        std::vector<int> lifted;
        // Only the eleven who start are compared, and only in attack. The places come out in
        // rising order, so a test can compare the whole list.
        for (int posIdx = 1; posIdx <= 11; ++posIdx)
            if (own.players[size_t(posIdx - 1)].attack > plain.players[size_t(posIdx - 1)].attack) lifted.push_back(posIdx);
        return lifted;
    }

    sandbox::World world{files::dataFolder() + "/worlds"};
};

}  // namespace

// Sets up numbers, places and a plan by request, plays a league match, and looks for them in the
// replay's header and in its list of planned steps.
TEST_F(StrategyRules, theNextMatchHasTheNumbersPlacesAndSubstitutionsOfItsDeck) {
    HistoryDataLoader::SetLogicTables(sandbox::matches::logicTables());
    ask(world, TeamPlayerUniformNumberSetRequest({.deck_idx = 1, .uniq_id = uidAt(1), .number = 77, .target_deck_only = 1}));
    // The second player's number is noted before he asks for 77, which the first one has by then.
    // The two must swap, so the first ends up with this one.
    int before = sandbox::numberIn(world.career(), 1, *world.player(uidAt(2)));
    ask(world, TeamPlayerUniformNumberSetRequest({.deck_idx = 1, .uniq_id = uidAt(2), .number = 77, .target_deck_only = 1}));
    // The same player gets another number in the second deck. The match is played with the first,
    // where he has to keep 77.
    ask(world, TeamPlayerUniformNumberSetRequest({.deck_idx = 2, .uniq_id = uidAt(2), .number = 88, .target_deck_only = 1}));

    auto outfield = deck()->pos_list[0].copy();
    // The goalkeeper's cell is left out, as the request places outfield players only. rows[0]
    // therefore belongs to place 2, which is pos_list[1] in the replay.
    outfield.removeAt(0);
    auto columns = outfield.map([](auto& cell) { return cell->pos_x; });
    auto rows = outfield.map([](auto& cell) { return cell->pos_y; });
    int row = --rows[0];
    ask(world, TeamPositionEditRequest({.deck_idx = 1, .fpos_x_arr = columns, .fpos_y_arr = rows, .pos_type = 1}));
    // A row of 0 is outside what an outfield player may have, and the request has to be refused.
    rows[0] = 0;
    EXPECT_THROW(
        ask(world, TeamPositionEditRequest({.deck_idx = 1, .fpos_x_arr = columns, .fpos_y_arr = rows})), sandbox::Refusal);

    // clang-format off
    ask(world, TeamGamePlanSetRequest({.deck_idx = 1, .type = 1, .is_active = 1, .timing = 1, .form_id = 16,
        .change1 = 1, .out_uid1 = uidAt(10), .in_uid1 = uidAt(15),
        .change2 = 6, .out_uid2 = uidAt(3), .in_uid2 = uidAt(16),
        .change3 = 4}));
    // clang-format on

    auto filed = ask(world, MatchLeagueMatchExecRequest(1, 0, 0));
    auto replay = ask(world, MatchGetAnimRequest(filed->match_category, 1, filed->match_log_uid));
    EXPECT_EQ(CheckReplay(replay->header.get(), replay->work.get(), CheckFor::Making), nullptr);

    // viewer_side is 1 for home and 2 for away; less one, it matches the team_side of the planned
    // steps.
    int own = replay->viewer_side - 1;
    auto team = own ? replay->header->team_away : replay->header->team_home;
    EXPECT_EQ(team->player_list[1]->uni_number, 77);
    EXPECT_EQ(team->player_list[0]->uni_number, before) << "he has got the other's";
    EXPECT_EQ(team->pos_list[1]->z, row);

    // Finds the step at which the plan's formation takes effect, so that only the substitutions
    // made at that same step are counted.
    auto* planned = replay->work->plan.find([&](auto& one) { return one->team_side == own && one->style == 1; });
    ASSERT_TRUE(planned);
    auto changes = replay->work->plan.where(
        [&](auto& one) { return one->team_side == own && one->step == (*planned)->step && one->koutai_out >= 0; });
    ASSERT_EQ(changes.size(), 2);  // the named one, and one who is tired
    // Both numbers count from 0, the second among the substitutes: place 10 becomes 9, and place
    // 15 becomes 15 - 12 = 3, as the bench begins at place 12.
    EXPECT_EQ(changes[0]->koutai_out, 9);
    EXPECT_EQ(changes[0]->koutai_in, 3);
}

// The plan has its own order of the eleven. When a substitute enters the line-up, he must take
// over the planned place of the player he replaces.
TEST_F(StrategyRules, aPlanKeepsItsPlacesWhenTheLineUpChanges) {
    auto eleven = deck()->player_uid_list.copy();
    eleven.resize(11);
    // In the plan the third and the eleventh player change places, so the one who starts in
    // defence is to move up front.
    std::swap(eleven[2], eleven[10]);
    ask(world, TeamGamePlanSetRequest({.deck_idx = 1, .type = 1, .is_active = 1, .timing = 1, .form_id = 7, .u_ids = eleven}));
    auto members = deck()->player_uid_list.copy();
    std::swap(members[2], members[13]);
    auto reply = ask(world, TeamOrderSetRequest({.change_deck_idx = 1, .u_ids = members}));
    // The plan's last place belonged to the player who has just left the line-up, and now holds
    // the newcomer.
    EXPECT_EQ(reply->deck_list[0]->gameplan_list[0]->change_player_uids[10], members[2]);
    auto formation = side().plans.at(0).formation.value();
    // The depths go by the order of the line-up, not by that of the plan. The third player is
    // planned further forward than the eleventh, so the exchange has survived.
    EXPECT_GT(formation.depth(2), formation.depth(10));
}

// The plan has a single substitution, place 15 for place 5. Two changes of the line-up follow each
// other, and the second works on what the first has left.
TEST_F(StrategyRules, aPlanHasOnlySubstitutionsThatCanHappen) {
    constexpr int kGoesOff = 5, kHeir = 13, kComesOn = 15, kSettled = 6;
    ask(world, TeamGamePlanSetRequest({.deck_idx = 1,
                   .type = 1,
                   .is_active = 1,
                   .timing = 1,
                   .change1 = GameDef::GAMEPLAN_PCHANGE_TYPE_USER_SELECT,
                   .out_uid1 = uidAt(kGoesOff),
                   .in_uid1 = uidAt(kComesOn)}));
    // Both arguments are places counted from 1. The answer is read from the deck after the
    // request, so it is the plan as the new line-up has left it.
    auto planAfterSwap = [&](int starter, int substitute) {
        auto members = deck()->player_uid_list.copy();
        std::swap(members[starter - 1], members[substitute - 1]);
        ask(world, TeamOrderSetRequest({.change_deck_idx = 1, .u_ids = members}));
        return deck()->gameplan_list[0];
    };

    // The substitute from place 13 now starts in place 5, and so he is the one the plan takes off.
    auto plan = planAfterSwap(kGoesOff, kHeir);
    EXPECT_EQ(plan->puids[0][0], uidAt(kGoesOff)) << "whoever has taken the place";
    EXPECT_TRUE(plan->f_act);

    // The player who was to come on is in the eleven now. The substitution is struck out, and as
    // it was the only one, the plan is switched off too.
    plan = planAfterSwap(kSettled, kComesOn);
    EXPECT_EQ(plan->types[0], GameDef::GAMEPLAN_PCHANGE_TYPE_NONE) << "he starts now";
    EXPECT_FALSE(plan->f_act) << "nothing is left to do";
}

// Changing the formation reorders the players to suit it. Going back must restore both the former
// order and the row that was moved by hand.
TEST_F(StrategyRules, anotherFormationHasTheElevenInTheirPlacesAndTheFirstComesBackAsItWas) {
    constexpr int kOther = 7;
    auto& places = deck()->pos_list[0];
    --places[1]->pos_y;
    int first = deck()->formation_id;
    int row = places[1]->pos_y;
    auto members = deck()->player_uid_list.copy();

    // Counts the outfield players whose own position differs from the one their place asks for.
    // The formation's list has no goalkeeper, hence i - 1.
    auto outOfPlace = [&] {
        auto& formation = world.master().formation(deck()->formation_id);
        int count = 0;
        for (int i = 1; i < 11; ++i)
            count += world.player(deck()->player_uid_list[i])->pd_id != formation.pos_xy_list[i - 1]->pos_detail_id;
        return count;
    };

    ask(world, TeamFormationSetRequest(1, kOther));
    int wrong = outOfPlace();
    // Puts the old order into the new formation for a moment, to count how many would stand wrong
    // without the rearrangement.
    auto placed = std::exchange(deck()->player_uid_list, members);
    EXPECT_LT(wrong, outOfPlace()) << "as in the order of the formation before";
    // The arranged order has to be back before the next request, which starts from the deck as it
    // is.
    deck()->player_uid_list = placed;

    ask(world, TeamFormationSetRequest(1, first));
    EXPECT_TRUE(std::ranges::equal(deck()->player_uid_list, members));
    EXPECT_EQ(deck()->pos_list[0][1]->pos_y, row);
}

// A row moved by hand belongs to its formation. Lining up for a combo or loading a saved deck
// switches the formation, and neither may disturb the places of the one left behind.
TEST_F(StrategyRules, whateverReplacesALineUpLeavesEachFormationItsPlaces) {
    // Gives the formation that the manager's first combo needs, or 0 if there is no such combo.
    auto formationOf = [&](int manager) {
        int combo = world.master().headcoach(manager).formation_combo_list.get(0);
        auto* row = world.master().c2->FormationCombo.find([combo](auto& one) { return one->combo_id == combo; });
        return row ? (*row)->need_formation_type : 0;
    };
    int first = deck()->formation_id;
    // The manager must want a formation other than the present one, or lining up for his combo
    // would switch nothing and the test would show nothing.
    auto* other = world.master().c2->Headcoach.find([&](auto& manager) {
        int wanted = formationOf(manager->headcoach_id);
        return wanted && wanted != first;
    });
    deck()->hc_id = (*other)->headcoach_id;

    // Moves the second player by one row and returns where he is now, which serves as a mark to
    // recognise the formation's places by.
    auto moveFirst = [&] { return --deck()->pos_list[0][1]->pos_y; };
    auto lineUpByCombo = [&] {
        ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO}));
        EXPECT_NE(deck()->formation_id, first);
    };

    // Each of the two formations gets its own mark, and each must show it again after a visit to
    // the other.
    int row = moveFirst();
    lineUpByCombo();
    int rowOfCombo = moveFirst();
    ask(world, TeamFormationSetRequest(1, first));
    EXPECT_EQ(deck()->pos_list[0][1]->pos_y, row);
    lineUpByCombo();
    EXPECT_EQ(deck()->pos_list[0][1]->pos_y, rowOfCombo);

    // The deck is saved while it has the combo's formation. The first formation is then moved once
    // more, so loading has to keep this later row and not an earlier one.
    ask(world, UserPresetDeckSaveRequest(1));
    ask(world, TeamFormationSetRequest(1, first));
    row = moveFirst();
    ask(world, UserPresetDeckLoadRequest(1, 0));
    EXPECT_NE(deck()->formation_id, first);
    ask(world, TeamFormationSetRequest(1, first));
    EXPECT_EQ(deck()->pos_list[0][1]->pos_y, row);
}

// The first id is the captain's; the next three take free kicks, corners and penalties. Places 3,
// 4 and 5 come out as 2, 3 and 4 because a side counts from 0.
TEST_F(StrategyRules, setPiecesGoToThoseWhoWereNamed) {
    ask(world, TeamRollSetRequest({.deck_idx = 1, .r_ids = {uidAt(2), uidAt(3), uidAt(4), uidAt(5)}}));
    auto takers = side().takers;
    EXPECT_EQ(std::tuple(takers.freeKick, takers.corner, takers.penalty), std::tuple(2, 3, 4));
    // An id that belongs to nobody is refused, even though the other roles are left empty.
    EXPECT_THROW(ask(world, TeamRollSetRequest({.deck_idx = 1, .r_ids = {-5, 0, 0, 0, 0}})), sandbox::Refusal);
}

// Giving an instruction returns its effects at once and makes the menu offer it the next time.
// Giving none is a valid choice, with an empty list of effects.
TEST_F(StrategyRules, anInstructionTellsItsEffectsAndIsOfferedAgain) {
    auto give = [this](int instruction) {
        return ask(world, MatchCoachingSetRequest({.id = instruction, .category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE}));
    };
    auto offered = [this] { return ask(world, MatchLeagueMenuRequest(0))->selected_coaching_id; };
    EXPECT_EQ(offered(), MatchCoachingDef::NOT_INSTRUCTION) << "none was given yet";

    EXPECT_FALSE(give(MatchCoachingDef::DEFEND_WITH_FULL_POWER)->effect_result_list.empty());
    EXPECT_EQ(offered(), MatchCoachingDef::DEFEND_WITH_FULL_POWER);
    EXPECT_TRUE(give(MatchCoachingDef::NOT_INSTRUCTION)->effect_result_list.empty());
}

TEST_F(StrategyRules, aSavedClubWithAnOldInstructionIsOfferedOneThatExists) {
    // Pairs of a stored number and the instruction the menu must offer for it. The last one has no
    // successor and becomes no instruction at all.
    const std::pair<int, int> cases[] = {{2, MatchCoachingDef::GO_GET_GOAL}, {3, MatchCoachingDef::DEFEND_WITH_FULL_POWER},
        {4, MatchCoachingDef::FULL_POWER_FROM_FIRST_HALF}, {5, MatchCoachingDef::CONDITION_UP},
        {6, MatchCoachingDef::NOT_INSTRUCTION}};
    for (auto [old, offered] : cases) {
        // The number is written straight into the saved data, just as a club saved earlier would
        // contain it.
        world.transact(sandbox::Mode::Main, [&] { world.ofCareer<sandbox::SavedStrategy>().coaching_id = old; });
        EXPECT_EQ(ask(world, MatchLeagueMenuRequest(0))->selected_coaching_id, offered) << old;
    }
}

// The accepted categories are not one unbroken range: 13 is refused although 10 and 20 are
// accepted, so a test for a lowest and a highest number would not do.
TEST_F(StrategyRules, anInstructionIsForAMatchThatTheClubPlays) {
    constexpr int kUnused = 13;
    auto give = [this](int category) {
        ask(world, MatchCoachingSetRequest({.id = MatchCoachingDef::GO_GET_GOAL, .category = category}));
    };
    for (int category : {0, kUnused, int(GameDef::MATCH_CATEGORY_PRIVATE_TOURNAMENT), 26})
        EXPECT_THROW(give(category), sandbox::Refusal) << category;
    for (int category : {int(GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE), 10, 20, int(GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE)})
        EXPECT_NO_THROW(give(category)) << category;
}

// The effects name players, and they have to be those who will be on the pitch once the automatic
// healing and replacing chosen for the match are done.
TEST_F(StrategyRules, anInstructionNamesThoseWhoWillPlay) {
    constexpr int kDefender = 3;
    auto hurt = world.player(uidAt(kDefender));
    hurt->inj_week = 1;
    // The fields are taken by value, so setting the instruction here leaves the caller's
    // untouched. The answer is whether a player of this name is among the targets.
    auto hears = [&](MatchCoachingSetRequest::Fields fields, const String& name) {
        fields.id = MatchCoachingDef::DEFEND_WITH_FULL_POWER;
        auto told = ask(world, MatchCoachingSetRequest(fields))->effect_result_list;
        return bool(told.find([&](auto& one) { return one->target == name; }));
    };
    constexpr int kLeague = GameDef::MATCH_CATEGORY_SCHE_LEAGUE;
    // With replacement alone the injured defender is left out and not named. With recovery as well
    // he is fit before the line-up is checked, and keeps his place.
    EXPECT_FALSE(hears({.category = kLeague, .auto_order = 1}, hurt->name));
    EXPECT_TRUE(hears({.category = kLeague, .auto_recovery = 1, .auto_order = 1}, hurt->name));
    // Giving the instruction only looks ahead; the injury itself must still be there afterwards.
    EXPECT_EQ(world.player(hurt->uniq_id)->inj_week, 1) << "he is healed when the match begins";

    // In a qualifier the club's deck does not count. The names have to come from the national
    // team, so the post is taken first and its defender is looked up there.
    world.transact(sandbox::Mode::Main, [&] { sandbox::takeNationalPost(world, 1, 1); });
    auto country = sandbox::nationalClub(world);
    auto defender = sandbox::memberOf(*country, country->decks[0]->player_uid_list[kDefender - 1]);
    EXPECT_TRUE(hears({.category = GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY}, defender->name));
}

// The menu's mark that an instruction has been decided goes on with the request and off again once
// the league match has been played.
TEST_F(StrategyRules, anInstructionHoldsUntilItsMatchIsPlayed) {
    auto isDecided = [&] { return ask(world, MatchLeagueMenuRequest(0))->coaching_is_decided; };
    EXPECT_FALSE(isDecided());
    ask(world, MatchCoachingSetRequest(
                   {.id = MatchCoachingDef::DEFEND_WITH_FULL_POWER, .category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE}));
    EXPECT_TRUE(isDecided());
    ask(world, MatchLeagueMatchExecRequest(1, 0, 0));
    EXPECT_FALSE(isDecided());
}

TEST_F(StrategyRules, theMenuTellsTheClubFromItsRivalAtHomeAndAway) {
    auto menu = ask(world, MatchLeagueMenuRequest(0));
    // Which of the two teams is the club's depends on the fixture, so both are checked: the type
    // says the current team exactly where is_own is set.
    for (auto& team : {menu->team_info_h_list[0], menu->team_info_a_list[0]})
        EXPECT_EQ(team->team_type == GameDef::TEAM_TYPE_CURRENT, bool(team->is_own));
}

// The third deck is made the best and the others the weakest. The menu names it only to those who
// let the game choose, and only where it can play.
TEST_F(StrategyRules, theBestDeckIsProposedToWhoLetsTheGameChoose) {
    constexpr int kBest = 1, kWeakest = 3;
    for (int deck : {1, 2, 3, 4})
        ask(world, TeamOrderAutoSetRequest({.deck_idx = deck, .order_type = deck == 3 ? kBest : kWeakest, .target = 1}));
    // With 0 the manager's own choice stays, which is the first deck; with 1 the game proposes the
    // strongest.
    EXPECT_EQ(ask(world, MatchLeagueMenuRequest(0))->active_deck_idx, 1);
    EXPECT_EQ(ask(world, MatchLeagueMenuRequest(1))->active_deck_idx, 3);

    // Sets both the injury and the suspension of the third deck's first player, so each call also
    // clears what the one before had set. decks[2] is deck 3.
    auto change = [&](int weeksHurt, int matchesSuspended) {
        world.transact(sandbox::Mode::Main, [&] {
            auto& starter = *sandbox::memberOf(world.career(), world.career().decks[2]->player_uid_list[0]);
            starter.inj_week = weeksHurt;
            starter.sus_match = matchesSuspended;
        });
    };
    auto inArena = [&] { return ask(world, PvPArena::PvPArenaMatchMenuRequest(1))->active_deck_idx; };
    auto inTower = [&] { return ask(world, Event::EventTrialTowerMatchMenuRequest(1, 1))->active_deck_idx; };
    ask(world, Event::EventTrialTowerTopRequest());
    // A suspended player costs the deck its place in the arena and the tower, but not in the
    // league, where he is replaced.
    change(0, 1);
    EXPECT_EQ(ask(world, MatchLeagueMenuRequest(1))->active_deck_idx, 3) << "one player is replaced";
    EXPECT_NE(inArena(), 3) << "nobody replaces him there";
    EXPECT_NE(inTower(), 3) << "nor there";
    // An injured one still rules the deck out in the arena, whereas the tower heals him and
    // proposes it again.
    change(1, 0);
    EXPECT_NE(inArena(), 3) << "nobody heals him there";
    EXPECT_EQ(inTower(), 3) << "he is healed";
}

// Plays three formations against the same fixture. Both teams in the menu must tell the same story
// from opposite sides, and only an advantage comes with a positive value.
TEST_F(StrategyRules, aFormationBeatsAnotherAndTheMenuTellsBothSides) {
    std::multiset<int> found;
    for (int formation : {10, 3, 16}) {  // four, three and five at the back
        ask(world, TeamFormationSetRequest(1, formation));
        auto menu = ask(world, MatchLeagueMenuRequest(0));
        auto home = menu->team_info_h_list[0];
        auto away = menu->team_info_a_list[0];
        auto own = home->is_own ? home : away;
        auto rival = home->is_own ? away : home;
        // Indexed by the club's own result, this gives the rival's: neither stays 0, and advantage
        // and disadvantage change places.
        constexpr int kOther[] = {0, GameDef::ADVANTAGE_TYPE_DISADVANTAGE, GameDef::ADVANTAGE_TYPE_ADVANTAGE};
        EXPECT_EQ(rival->formation_advantage_type, kOther[own->formation_advantage_type]);
        EXPECT_EQ(own->formation_affinity_val > 0, own->formation_advantage_type == GameDef::ADVANTAGE_TYPE_ADVANTAGE);
        found.insert(own->formation_advantage_type);
    }
    // Each result must come up exactly once among the three formations, so none of the cases above
    // goes unchecked.
    EXPECT_EQ(found, std::multiset<int>({0, 1, 2}));
}

// Shows that the assistant's pupils make the team stronger, and that the play styles of the two
// key men become leanings in the match.
TEST_F(StrategyRules, theAssistantAndTheKeyMenCountInAMatch) {
    auto total = [](const sandbox::matches::Side& side) {
        float sum = 0;
        for (auto& one : side.players) sum += one.attack + one.defence + one.technique + one.power + one.speed + one.stamina;
        return sum;
    };
    // The strength before the loop puts an assistant on the deck; each of them is measured against
    // this same number.
    float alone = total(side());
    int helpful = 0;
    for (auto& coach : world.career().headcoaches) {
        deck()->ac_id = coach->id;
        deck()->ac_assistant = coach->assistant;
        // Everybody learns the assistant's tactics, so that some are his pupils.
        for (auto& player : world.career().players) player->tact_attr = world.master().headcoach(coach->id).tactics_list[0]->id;
        // Counts the assistants who raise the total. Not each of them has to, so one is enough.
        helpful += total(side()) > alone;
    }
    EXPECT_GT(helpful, 0);

    constexpr int kStriker = 1101, kStopper = 201;
    // The first key man is the one for the attack, the second the one for the defence. keyMen
    // returns them in the same order.
    sandbox::memberOf(world.career(), deck()->key_mans[0])->ps_id = kStriker;
    sandbox::memberOf(world.career(), deck()->key_mans[1])->ps_id = kStopper;
    auto [attack, defence] = side().keyMen;
    // A style can also lower a leaning: the striker gains 5 in shooting and loses 2 in passing.
    EXPECT_EQ(attack.mindset.shooting, 5);
    EXPECT_EQ(attack.mindset.passing, -2);
    EXPECT_EQ(defence.mindset.marking, 4);
}

// The values on the team screen and those used in a match must agree, with and without an
// assistant. What the radar leaves out is set to neutral first and added at the end.
TEST_F(StrategyRules, aMatchIsPlayedWithWhatTheRadarShows) {
    auto shown = [&] { return ask(world, TeamTopRequest())->deck_list[0]; };

    // The players whose card shows a bonus from the assistant in at least one parameter.
    auto pupils = [&] {
        return shown()->player_detail_list.where([](auto& card) {
            return card->pms.find([](auto& param) {
                return param->buffs.find(
                    [](auto& buff) { return buff->buff_type() == GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH; });
            });
        });
    };
    // The attack of the eleven starters, summed and brought to the scale of the cards, has to
    // match the radar's first value to within 1, which leaves room for rounding.
    auto isPlayedSo = [&] {
        float attack = 0;
        auto players = side().players;
        for (size_t i = 0; i < 11; ++i) attack += players[i].attack;
        EXPECT_NEAR(attack * sandbox::kParameterScale, float(shown()->t_evals[0]), 1);
    };

    // Skills and form count beside it.
    for (auto& player : world.career().players) {
        player->s_sc = 0;
        player->cond = sandbox::kUsualForm;
    }

    // The comparison starts from a team without a formation combo but with the club's bonus, so
    // that bonus has to be in both numbers.
    ASSERT_EQ(shown()->formation_combo_id, 0);
    ASSERT_TRUE(shown()->club_buff);
    isPlayedSo();
    EXPECT_TRUE(pupils().empty());

    for (auto& coach : world.career().headcoaches) {
        deck()->ac_id = coach->id;
        deck()->ac_assistant = coach->assistant;
        for (auto& player : world.career().players) player->tact_attr = world.master().headcoach(coach->id).tactics_list[0]->id;
        // Stops at the first assistant who has pupils and leaves him on the deck, so the second
        // comparison includes his bonus.
        if (!pupils().empty()) break;
    }
    EXPECT_FALSE(pupils().empty());
    isPlayedSo();

    float speed = side().players[5].speed;
    // A bonus of 20 on the card's scale is 2 in a match, hence speed + 2. Place 6 is players[5].
    SetBonus(*world.player(uidAt(6)), GameDef::PLAYER_PARAM_BONUS_TYPE_CLUBHOUSE, {{GameDef::PLAYER_PARAM_TYPE_SPEED, 20}});
    EXPECT_NEAR(side().players[5].speed, speed + 2, .01) << "the clubhouse shows on no radar";

    // Skill and then form are raised on the same player. Each step is compared with the one
    // before, so both have to count by themselves.
    float plain = side().players[5].attack;
    world.player(uidAt(6))->s_sc = 1000;
    float skilled = side().players[5].attack;
    EXPECT_GT(skilled, plain);
    world.player(uidAt(6))->cond = sandbox::kBestForm;
    EXPECT_GT(side().players[5].attack, skilled);
}

// Opening the menu rates the players and the deck. With one rating wiped and a day gone by,
// opening it again must give the same points and the same score.
TEST_F(StrategyRules, anAccountOfAnOlderGameIsRatedAsANewOne) {
    ask(world, MatchLeagueMenuRequest(0));
    auto member = world.player(uidAt(6));
    int points = member->buff_pl_tact;
    int score = deck()->team_grade_score;
    EXPECT_GT(points, 0);
    // A zero stands for an account from before these points existed.
    member->buff_pl_tact = 0;
    world.advance(sandbox::kDay);
    auto menu = ask(world, MatchLeagueMenuRequest(0));
    EXPECT_EQ(world.player(uidAt(6))->buff_pl_tact, points);
    EXPECT_EQ((menu->team_info_h_list[0]->is_own ? menu->team_info_h_list : menu->team_info_a_list)[0]->grade_score, score);
}

// The numbers 9 and 10 are indexes from 0, so they mean places 10 and 11. The manager's effect is
// checked both in the starting formation and in the planned one.
TEST_F(StrategyRules, aManagerWithAFalseNinePlaysHisStrikersDeeper) {
    constexpr int kStriker = 9, kWinger = 10, k433 = 7, k343 = 1, kFalseNine = 107;
    ask(world, TeamFormationSetRequest(1, k433));
    ask(world, TeamGamePlanSetRequest({.deck_idx = 1, .type = 1, .is_active = 1, .timing = 1, .form_id = k343, .change1 = 1}));
    auto rowOf = [&](int place) { return side().info->pos_list[place]->z; };
    auto plannedDepthOf = [&](int place) { return side().plans.at(0).formation->depth(place); };

    // All four values are read before the manager changes, since each call builds the team with
    // whoever is on the deck at that moment.
    int rows[] = {rowOf(kStriker), rowOf(kWinger)};
    float planned[] = {plannedDepthOf(kStriker), plannedDepthOf(kWinger)};
    deck()->hc_id = kFalseNine;

    // Rows and depths run in opposite directions: one row more is further back, and so is a
    // smaller depth. The winger must not move in either.
    EXPECT_EQ(rowOf(kStriker), rows[0] + 1);
    EXPECT_EQ(rowOf(kWinger), rows[1]);
    EXPECT_LT(plannedDepthOf(kStriker), planned[0]);
    EXPECT_EQ(plannedDepthOf(kWinger), planned[1]);
}

// The same striker is measured in attack, then in defence, then under unfamiliar tactics. The
// first copy is taken before the swap, as place 11 has another player afterwards.
TEST_F(StrategyRules, placesTacticsAndThePolicyCountInAMatch) {
    auto striker = side().players[10];
    auto members = deck()->player_uid_list.copy();
    std::swap(members[2], members[10]);
    ask(world, TeamOrderSetRequest({.change_deck_idx = 1, .u_ids = members}));
    float inDefence = side().players[2].attack;
    // He is now at index 2, and playing out of place has to cost him more than a fifth of his
    // attack.
    EXPECT_LT(inDefence, striker.attack * .8f);

    ask(world, TeamTacticsSetRequest(1, TacticsDef::COUNTER));  // tactics that the manager doesn't know
    EXPECT_LT(side().players[2].attack, inDefence);

    using sandbox::matches::Effect;
    // Counts the policy among the effects that the match announces: none with the first manager,
    // exactly one with manager 105.
    auto policies = [&] { return std::ranges::count(side().effects, int(Effect::Policy), &Effect::code); };
    EXPECT_EQ(policies(), 0);
    deck()->hc_id = 105;
    EXPECT_EQ(policies(), 1);
}

// A player who can become a coach shows that in the last entry of his abilities. One that comes
// from the manager's policy has to be put in before it.
TEST_F(StrategyRules, aPolicyLeavesTheLastPlaceToTheCoachWhomAPlayerCanBecome) {
    deck()->hc_id = 105;
    int withPolicy = 0;
    for (auto& player : world.career().players) {
        // A zero means that there is no coach he could become, so he has no such entry.
        if (!player->hc_id) continue;
        auto abilities = sandbox::coached(world.career(), *player, world.master())->abis;
        EXPECT_EQ(abilities.last()->ability_id(), sandbox::kPlaceOfCoach);
        // Abilities that come from the policy are marked with an awakening level of -1. At least
        // one player must have one, or the order above would prove little.
        withPolicy += bool(abilities.find([](auto& ability) { return ability->need_awake_level() == -1; }));
    }
    EXPECT_GT(withPolicy, 0);
}

// Goes through abilities that depend on a role: captain, key man, and one that weakens the rival.
// For each, the conditions are met or broken one at a time.
TEST_F(StrategyRules, theLeadersOfATeamRaiseIt) {
    constexpr int kLeader = 101, kHeartOfTheAttack = 131;
    // Everyone starts without abilities and with the same tactics, so a gain can only come from
    // what is taught below.
    for (auto& player : world.career().players) {
        player->abis = Array<Ref<SSvAbility>>(0);
        player->tact_attr = TacticsDef::CENTER_ATTACK;
    }

    // Applies the abilities to fresh copies and gives the difference in attack for one place,
    // counted from 1. Exactly 0 means that nothing has reached him.
    auto gain = [&](int posIdx) {
        auto plain = side();
        auto led = plain;
        auto rival = plain;
        sandbox::useAbilities(world.master(), led, rival);
        return led.players[size_t(posIdx - 1)].attack - plain.players[size_t(posIdx - 1)].attack;
    };
    auto teach = [&](int posIdx, int ability) { world.player(uidAt(posIdx))->abis = {learnt(ability)}; };

    teach(4, kLeader);
    world.player(uidAt(1))->tact_attr = TacticsDef::BALANCE;
    EXPECT_EQ(gain(1), 0) << "he is no captain";
    // The first id names the captain, so the owner of the ability now has the role. The
    // goalkeeper, with the fitting tactics, is lifted, and the defender is not.
    ask(world, TeamRollSetRequest({.deck_idx = 1, .r_ids = {uidAt(4), uidAt(3), uidAt(4), uidAt(5)}}));
    EXPECT_GT(gain(1), 0);
    EXPECT_EQ(gain(2), 0) << "the line-up announces a captain only for those who have the tactics of his ability";

    teach(11, kHeartOfTheAttack);
    // The ability needs three things together: the team plays these tactics, its owner is the key
    // man, and the player lifted has the same tactics. The checks that follow take them away
    // again.
    ask(world, TeamTacticsSetRequest(1, TacticsDef::CENTER_ATTACK));
    ask(world, TeamKeyManSetRequest({.deck_idx = 1, .type = 1, .pos_idx = 11}));
    EXPECT_GT(gain(10), 0);
    EXPECT_EQ(gain(2), 0) << "only forwards";
    world.player(uidAt(10))->tact_attr = TacticsDef::COUNTER;
    EXPECT_EQ(gain(10), 0) << "the line-up counts only those of the same tactics";
    ask(world, TeamTacticsSetRequest(1, TacticsDef::COUNTER));
    EXPECT_EQ(gain(11), 0) << "and the team must play them, too";

    constexpr int kImposing = 182;
    teach(11, kImposing);
    auto own = side();
    auto rival = own;
    auto plain = own;
    sandbox::useAbilities(world.master(), own, rival);
    // The list of those weakened goes by index from 0, as do the places in the loop: 2 is a
    // defender and 10 a forward. The announced effect and the rival's real loss must agree for
    // both.
    auto& views = own.effects.back().weakened;
    for (int place : {2, 10}) {
        bool isDefender = place == 2;
        EXPECT_EQ(rival.players[size_t(place)].defence < plain.players[size_t(place)].defence, isDefender);
        EXPECT_EQ(views[place] != 0, isDefender);
    }
}

// The left back stands in the lane but has other tactics, so only the left midfielder is lifted.
// The goalkeeper who has the ability gains nothing himself.
TEST_F(StrategyRules, aGoalkeepersAbilityForALaneLiftsThoseThereWhomTheTacticsSuit) {
    constexpr int kLeftSideCraftsman = 112, k442 = 10;
    constexpr int kGoalkeeper = 1, kLeftBack = 2, kLeftMidfielder = 6;
    ask(world, TeamFormationSetRequest(1, k442));
    ask(world, TeamTacticsSetRequest(1, TacticsDef::SIDE_ATTACK));
    for (auto& player : world.career().players) {
        player->abis = Array<Ref<SSvAbility>>(0);
        player->tact_attr = TacticsDef::SIDE_ATTACK;
    }
    world.player(uidAt(kLeftBack))->tact_attr = TacticsDef::COUNTER;

    EXPECT_EQ(liftedBy(kLeftSideCraftsman, kGoalkeeper), std::vector({kLeftMidfielder}));

    // Now nobody in the lane has the right tactics, and the effect must vanish from the list, not
    // just lift no one.
    world.player(uidAt(kLeftMidfielder))->tact_attr = TacticsDef::COUNTER;
    EXPECT_EQ(std::ranges::count(side().effects, int(sandbox::matches::Effect::Lane), &sandbox::matches::Effect::code), 0)
        << "the match would tell of an ability that lifts nobody";
}

// In a midfield of four, the owner is the second from the left, and his neighbours have come near him.
TEST_F(StrategyRules, anAbilityForThoseAroundLiftsWhomTheLineUpLightsUp) {
    constexpr int kInStep = 151, kVoice = 171, k442 = 10;
    constexpr int kForeigner = 6, kOwner = 7, kOfOtherTactics = 8, kFarAway = 9;
    constexpr int kJapan = 1, kElsewhere = 2;
    // The expected places differ by ability: the first lifts those near the owner whatever their
    // country, the second those of his country however far away. Neither reaches place 8, whose
    // tactics do not fit.
    const struct {
        int ability, tactics, code, area;
        std::vector<int> lifted;
    } cases[] = {
        {kInStep, TacticsDef::POSESSION, sandbox::matches::Effect::Combination, 0, {kForeigner, kOwner}},
        {kVoice, TacticsDef::BALANCE, sandbox::matches::Effect::Area, 2, {kOwner, kFarAway}},
    };

    ask(world, TeamFormationSetRequest(1, k442));
    // Type B reads its cells from pos_list[1], so these are the ones that have to be moved. Both
    // neighbours end up five columns from the owner.
    deck()->pos_type = GameDef::FORMATION_POSITION_TYPE_B;
    auto& cells = deck()->pos_list[1];
    cells[kForeigner - 1]->pos_x = cells[kOwner - 1]->pos_x - 5;
    cells[kOfOtherTactics - 1]->pos_x = cells[kOwner - 1]->pos_x + 5;

    for (auto& c : cases) {
        ask(world, TeamTacticsSetRequest(1, c.tactics));
        // Each case begins by giving all players the same country and tactics, which also undoes
        // what the case before has changed.
        for (auto& player : world.career().players) {
            player->abis = Array<Ref<SSvAbility>>(0);
            player->tact_attr = c.tactics;
            player->country = kJapan;
        }
        world.player(uidAt(kForeigner))->country = kElsewhere;
        world.player(uidAt(kOfOtherTactics))->tact_attr = TacticsDef::COUNTER;

        EXPECT_EQ(liftedBy(c.ability, kOwner), c.lifted);
        // Relies on liftedBy having left the ability with its owner, as side() would have nothing
        // to announce otherwise.
        auto told = [&] { return std::ranges::count(side().effects, c.code, &sandbox::matches::Effect::code); };
        EXPECT_EQ(told(), 1);
        EXPECT_EQ(side().effects.back().area, c.area);

        // Once the owner himself has other tactics, the ability fails altogether, for him as well
        // as for the others.
        world.player(uidAt(kOwner))->tact_attr = TacticsDef::COUNTER;
        EXPECT_EQ(liftedBy(c.ability, kOwner), std::vector<int>());
        EXPECT_EQ(told(), 0) << "the match would tell of an ability that lifts nobody";
    }
}

// liftedBy replaces only his own abilities. The one from training is kept elsewhere on the player
// and survives the second call, so the two work together and reach more players.
TEST_F(StrategyRules, anAbilityFromTrainingCountsBesideHisOwnForACombination) {
    constexpr int kInStep = 151, kWideView = 152, kOwner = 7;
    ask(world, TeamTacticsSetRequest(1, TacticsDef::POSESSION));
    for (auto& player : world.career().players) player->tact_attr = TacticsDef::POSESSION;

    auto own = liftedBy(kInStep, kOwner);
    world.player(uidAt(kOwner))->loan_ress[0]->abi_id = kWideView;
    EXPECT_GT(liftedBy(kInStep, kOwner).size(), own.size());
}

// The same ability goes to a starter and to a substitute, so one look shows who benefits from it.
TEST_F(StrategyRules, someAbilitiesCountOnlyForSubstitutesOrWithACombo) {
    constexpr int kTrumpCard = 161, kComboMaster = 121;
    constexpr int kOwner = 4, kSubstitute = 12;
    // Gives the attack of the starter and of the substitute with abilities applied. Place 12 is
    // the first on the bench, which a side lists right after the eleven.
    auto attacks = [&] {
        auto own = side();
        auto rival = own;
        sandbox::useAbilities(world.master(), own, rival);
        return std::pair(own.players[kOwner - 1].attack, own.players[kSubstitute - 1].attack);
    };
    for (int place : {kOwner, kSubstitute}) world.player(uidAt(place))->abis = Array<Ref<SSvAbility>>(0);
    // Without a combo at the start, the second ability has nothing to work with until the level is
    // raised below.
    deck()->formation_combo_lv = 0;
    auto plain = attacks();

    for (int place : {kOwner, kSubstitute}) world.player(uidAt(place))->abis = {learnt(kTrumpCard)};
    EXPECT_EQ(attacks().first, plain.first);
    EXPECT_GT(attacks().second, plain.second);

    // The trump card is replaced, so equal values show both that it has gone and that the new
    // ability does nothing at level 0.
    for (int place : {kOwner, kSubstitute}) world.player(uidAt(place))->abis = {learnt(kComboMaster)};
    EXPECT_EQ(attacks(), plain);
    deck()->formation_combo_lv = 1;
    EXPECT_GT(attacks().first, plain.first);
}

// A player's number in the deck goes before the one he brings along. Of those who clash, the
// newcomers must give way, and no number may occur twice.
TEST_F(StrategyRules, nobodyTakesTheNumberOfAnotherIntoAMatch) {
    // A reference, so filtering it below really takes the entries out of the first deck's list of
    // numbers.
    auto& given = world.career().shirts[0]->player_number_list;
    int owned = sandbox::numberIn(world.career(), 1, *world.player(uidAt(9)));
    // Three come from elsewhere, with numbers of their own.
    for (auto [posIdx, number] : {std::pair(2, owned), {3, 90}, {4, 90}}) {
        // Without an entry in the list only the player's own number is left. Place 2 then claims
        // the number of place 9, while places 3 and 4 both claim 90.
        given = given.where([&, uid = uidAt(posIdx)](auto& shirt) { return shirt->uniq_id != uid; });
        world.player(uidAt(posIdx))->number = number;
    }
    auto numbers = sandbox::numbersForMatch(world.career(), *deck());
    // Index 8 is place 9, whose number was given in this deck and must stay with him.
    EXPECT_EQ(numbers[8], owned);
    // A set drops repeated numbers, so it is as long as the list only if all of them differ.
    EXPECT_EQ(int(std::set<int>(numbers.begin(), numbers.end()).size()), numbers.size());
}
