/*
 * Puts the sandbox server's club rules through their paces, mostly by sending typed requests with
 * ask and comparing the answers with the career data in the world. The fixture creates a world for
 * the test that uses it, so what one test changes in memory doesn't reach the next. Inside a test
 * the steps build on one another: later requests rely on what earlier ones left behind. Several
 * tests also edit the career directly, to set up a state before the next request. Refusals go
 * through one helper, which also compares the world before and after.
 */
#include "api/ColorDef.h"
#include "api/Replay.h"
#include "api/Team.h"
#include "api/TeamEdit.h"
#include "api/Town.h"
#include "api/Tutorial.h"
#include "api/Wear.h"
#include "engine/Files.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Town.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;

namespace {

struct Club : testing::Test {
    sandbox::World world{files::dataFolder() + "/worlds"};
    Club() { world.create(); }

    // Returns the index-th player, counted from zero in the order of the club's list, who is
    // missing from the first deck. He may still belong to another deck, and the caller must keep
    // index below the number of such players.
    int64_t reserve(int index) {
        auto& members = world.career().decks[0]->player_uid_list;
        return world.career().players.where([&](auto& player) { return !members.contains(player->uniq_id); })[index]->uniq_id;
    }
    // The call is refused, and has changed nothing.
    template <class Request>
    void refused(const Request& request) {
        // The whole world is compared as JSON, so a request that altered something before it threw
        // is caught wherever the change landed. EXPECT_THROW lets the test go on, so both checks
        // report.
        std::string before = wire::toJson(*world);
        EXPECT_THROW(ask(world, request), sandbox::Refusal) << request.GetCall().path;
        EXPECT_EQ(wire::toJson(*world), before);
    }
};

TEST_F(Club, savedByAnOlderGameForgetsWhatStoredPlayersDidInEarlierSeasons) {
    sandbox::Career& club = world.career();
    auto striker = club.players.last();
    club.players.remove(striker);
    // The striker goes from the squad into the first storage, so the checks below cover stored
    // players as well as those at the club.
    club.storages[0]->players.add(striker);
    striker->stats->seasons = {30, 65, 99, 0};
    // Looks the player up from the world at every call, to read what the last request left there.
    auto goals = [&] { return world.career().storages[0]->players.last()->stats->seasons[sandbox::Goals]; };

    club.best_grade = 20;
    ask(world, TeamTopRequest(0, 0, 0));
    EXPECT_EQ(goals(), 99);

    // Nothing but best_grade differs from the first round: with 20 the same request kept the 99
    // goals, with 0 it clears them.
    club.best_grade = 0;
    ask(world, TeamTopRequest(0, 0, 0));
    EXPECT_EQ(goals(), 0);
}

TEST_F(Club, isWorthWhatItsPlayersCanDoInTheirNewPlayStyle) {
    auto& striker = *world.player(world.career().decks[0]->player_uid_list[10]);
    striker.ps_expl_act = 3;  // now each style raises a parameter of its own
    constexpr int kStopper = 201, kForward = 1101;
    // Asking also switches the striker to the style, so the calls must run one after the other.
    // The radar is copied into a vector to be compared as a whole; one differing value is enough.
    auto worthAs = [&](int style) {
        auto radar = ask(world, TeamPlayerPlaystyleActiveRequest(striker.uniq_id, style))->team_evaluation;
        return std::vector<int>(radar.begin(), radar.end());
    };
    auto before = worthAs(kForward);
    EXPECT_NE(worthAs(kStopper), before);
    refused(TeamPlayerPlaystyleActiveRequest(striker.uniq_id, 9999));
}

TEST_F(Club, keepsWhatIsDoneToADeck) {
    // A copy, so that putting the heir in below changes the request and not the deck in the world.
    auto members = world.career().decks[0]->player_uid_list.copy();
    int64_t captain = world.career().decks[0]->rolls[0];
    int64_t heir = reserve(0);
    int place = members.indexOf(captain);
    members[place] = heir;
    auto ordered = ask(world, TeamOrderSetRequest(2, 1, members, 2, 0));
    // Nobody names a new captain: the heir gets the role because he stands in the old captain's
    // place.
    EXPECT_EQ(ordered->deck_list[0]->rolls[0], heir);
    // Positions count from 1 and the list from 0, so the player at index 4 has pos_idx 5.
    EXPECT_EQ(ordered->deck_list[0]->player_detail_list[place]->pos_idx, place + 1);
    refused(TeamOrderSetRequest(1, 1, {heir, heir}, 0, 0));

    auto outfield = ask(world, TeamFormationSetRequest(1, 9))->deck_data->pos_list[0];
    // The edit takes columns and rows without the first cell, so it is dropped before both lists
    // are made.
    outfield.removeAt(0);
    auto columns = outfield.map([](auto& cell) { return cell->pos_x; });
    auto rows = outfield.map([](auto& cell) { return cell->pos_y + 1; });
    auto places = ask(world, TeamPositionEditRequest(1, columns, rows, 2))->deck_data->pos_list;
    // Entry 0 keeps the formation's cells and entry 1 holds the edited ones. Index 10 counts the
    // first cell again, and a cell in row 3 must now be in row 4.
    EXPECT_EQ(places[1][10]->pos_y, places[0][10]->pos_y + 1);

    auto plan = ask(world, TeamGamePlanSetRequest({.deck_idx = 1,
                               .type = 5,
                               .is_active = 1,
                               .timing = 2,
                               .form_id = 3,
                               .pos_type = 1,
                               .change1 = 1,
                               .out_uid1 = members[0],
                               .in_uid1 = members[11]}));
    // Plan types count from 1, so type 5 is found at index 4.
    EXPECT_EQ(plan->deck_data->gameplan_list[4]->change1_in_puid(), members[11]);

    // Asks afresh, to see that the settings outlast the answers that first reported them.
    auto top = ask(world, TeamTopRequest(0, 0, 0));
    EXPECT_EQ(top->active_deck_idx, 2);
    EXPECT_EQ(top->deck_list[0]->formation_id, 9);
    EXPECT_EQ(top->deck_list[0]->pos_type, 2);
}

TEST_F(Club, picksThoseWhoFitTheFilter) {
    auto deck = ask(world, TeamOrderAutoSetRequest(1, 1, 1, 0, 0, 0, {1}, {}))->deck;
    for (auto& player : deck->player_detail_list) EXPECT_EQ(player->country, 1);
    int best = deck->team_grade_score;
    // This request drops the country filter and still has to score lower, because its second
    // argument is 3 instead of 1.
    EXPECT_LT(ask(world, TeamOrderAutoSetRequest(1, 3, 1, 0, 0, 0, {}, {}))->deck->team_grade_score, best);
    refused(TeamOrderAutoSetRequest(1, 1, 1, 0, 1 << 4, 0, {}, {}));
}

TEST_F(Club, movesAndSellsOnlyThoseWhoPlayNowhere) {
    // Stays 0 if everybody is in some deck, which the assertion below turns into a clear failure.
    // Otherwise the last free player in the list is taken.
    int64_t player = 0;
    for (auto& one : world.career().players)
        if (!world.career().decks.find([&](auto& deck) { return deck->player_uid_list.contains(one->uniq_id); }))
            player = one->uniq_id;
    ASSERT_TRUE(player);

    // This player is taken from the second deck, so belonging to a deck other than the first is
    // enough for a refusal.
    refused(TeamPlayerMoveRequest(1, 0, 1, 0, 2, {world.career().decks[1]->player_uid_list[0]}));
    ask(world, TeamPlayerMoveRequest(1, 0, 1, 0, 2, {player}));
    EXPECT_EQ(ask(world, TeamPlayerListRequest(1, 0, 1, 2))->player_detail_list[0]->uniq_id, player);
    EXPECT_EQ(ask(world, TeamPlayerStorageListRequest())->list[0]->cur_num, 39);

    // Copied before the sale, as kld_coin is compared with the whole earlier balance.
    int coins = world.career().resource->coin;
    EXPECT_GT(ask(world, TeamPlayerRetireRequest({player}, 2))->kld_coin, coins);
    // Selling him twice must fail and, as refused checks, pay nothing.
    refused(TeamPlayerRetireRequest({player}, 2));
    for (auto& deck : world.career().shirts)
        EXPECT_FALSE(deck->player_number_list.find([&](auto& shirt) { return shirt->uniq_id == player; }))
            << "he keeps no number";
}

TEST_F(Club, bringsSavedDecksBackWithoutThoseWhoHaveLeft) {
    int formation = world.career().decks[0]->formation_id;
    // Refused because nothing has been saved there yet; the same request succeeds below, after the
    // save.
    refused(UserPresetDeckLoadRequest(1, 0));
    refused(UserPresetDeckSaveRequest(5));
    ask(world, UserPresetDeckSaveRequest(1));
    // Moves the deck away from the saved formation, or the check after loading would pass even if
    // loading did nothing.
    ask(world, TeamFormationSetRequest(1, 9));
    int64_t gone = world.career().decks[0]->player_uid_list[3];
    // The saved deck still names this player, so loading meets an id that no longer belongs to
    // anyone at the club.
    world.career().players = world.career().players.where([&](auto& player) { return player->uniq_id != gone; });
    auto deck = ask(world, UserPresetDeckLoadRequest(1, 0))->deck_list[0];
    EXPECT_EQ(deck->formation_id, formation);
    EXPECT_EQ(deck->player_detail_list.size(), 20);
    EXPECT_EQ(ask(world, UserPresetDeckReadRequest(1, 2, 0))->bench_player_detail_list.size(), 20);
}

TEST_F(Club, givesAShirtNumberToOnePlayerADeck) {
    // Collects all holders of number 7 in a deck, so a size of 1 shows that the former holder lost
    // it.
    auto holders = [&](const Array<Ref<SSvDecks>>& decks, int deck) {
        return decks[deck]->player_number_list.where([](auto& shirt) { return shirt->number == 7; });
    };
    int64_t player = world.career().decks[0]->player_uid_list[0];
    auto menu = ask(world, TeamPlayerUniformNumberMenuRequest());
    int64_t before = holders(menu->decks, 1)[0]->uniq_id;
    EXPECT_TRUE(menu->decks[1]->player_detail_list.empty());
    auto decks = ask(world, TeamPlayerUniformNumberSetRequest(1, player, 7, 1))->decks;
    EXPECT_EQ(holders(decks, 0).size(), 1);
    EXPECT_EQ(holders(decks, 0)[0]->uniq_id, player);
    // The second deck's number 7 stays where it was: a number is unique within a deck, not across
    // the club.
    EXPECT_EQ(holders(decks, 1)[0]->uniq_id, before);
    refused(TeamPlayerUniformNumberSetRequest(1, player, 100, 1));
}

TEST_F(Club, hasEachPieceOfWearWornByOnePlayer) {
    auto list = ask(world, UserWearListRequest());
    ASSERT_EQ(list->wears.size(), 3);
    // A piece is a row of numbers: index 0 is the id that requests take, index 2 the value that
    // improving raises by 1.
    int64_t piece = list->wears[1][0][0];
    int64_t other = list->wears[1][1][0];
    int64_t first = world.career().players[0]->uniq_id;
    int64_t second = world.career().players[1]->uniq_id;
    ask(world, Wear::WearEquipRequest(first, piece, 2));
    auto moved = ask(world, Wear::WearEquipRequest(second, piece, 2));
    // Equipping a worn piece is no error: it passes to the second player, and the answer names the
    // one who lost it.
    EXPECT_EQ(moved->removed_player->uniq_id, first);
    EXPECT_EQ(moved->equip_list.size(), 1);

    // A piece can't be used up to improve itself. With another piece it works, and that one is
    // gone from the list afterwards.
    refused(Wear::WearImproveRequest(piece, {piece}));
    auto improved = ask(world, Wear::WearImproveRequest(piece, {other}));
    EXPECT_EQ(improved->player_detail->wears[1][0], piece);
    EXPECT_EQ(improved->player_detail->wears[1][2], list->wears[1][0][2] + 1);
    EXPECT_EQ(improved->wears[1].size(), list->wears[1].size() - 1);
}

TEST_F(Club, looksTheWayItWasEdited) {
    using namespace TeamEdit;
    auto before = ask(world, TeamEditTopRequest());
    auto kit =
        ask(world, TeamEditUniformSetRequest(
                       {.team_uni_type = 1, .shirt_uni_id = 1003, .shirt_color_1 = 14, .shirt_color_2 = 4, .shirt_color_3 = 1}));
    EXPECT_EQ(kit->uni_home->shirt_color_list[0], 14);
    // The request names no pants, so the earlier ones must remain.
    EXPECT_EQ(kit->uni_home->pants_id, before->uni_home->pants_id);
    EXPECT_EQ(world.career().uniform->shirt_id, 1003);
    refused(TeamEditEmblemSetRequest(1001));
    // The emblem was refused a moment ago for want of owning it; once given, the same request goes
    // through.
    world.transact(sandbox::Mode::Main, [&] { world.give(*sandbox::prizeOf(GameDef::PRIZE_TYPE_EMBLEM, 1001, 1)); });
    auto sets = ask(world, TeamEditTopRequest())->unlock_uniform_set_id_list;
    EXPECT_TRUE(sets.contains(ask(world, TeamEditEmblemSetRequest(1001))->uniform_set_id));

    Tutorial::TutorialTeamEditFixRequest founding;
    founding.team_name = "港シティ";
    founding.emblem_id = 4;
    founding.a_sox_uni_id = 3002;
    auto founded = ask(world, founding);
    EXPECT_EQ(founded->name, "港シティ");
    EXPECT_EQ(founded->uni_away->sox_id, 3002);
    EXPECT_EQ(world.career().club->emblem_id, 4);
}

TEST_F(Club, meetsNobodyWhoSeemsToWearItsColour) {
    using Colors = ColorDef;
    const struct {
        int own, rival;
        bool isChanged;
    } matches[] = {
        {Colors::UC_Blue3, Colors::UC_Blue3, true},
        {Colors::UC_Pink3, Colors::UC_LightGreen3, true},  // alike for those who don't tell red from green
        {Colors::UC_Pink3, Colors::UC_Blue3, false},
    };
    for (auto [own, rival, isChanged] : matches) {
        SMpTeamEditInfo hosts, guests;
        hosts.uni_color1 = own;
        guests.uni_color1 = rival;
        // Changes the guests in place, so a colour other than the one they came with means they
        // had to switch.
        sandbox::changeAlikeKits(hosts, guests);
        EXPECT_EQ(guests.uni_color1 != rival, isChanged) << own << " against " << rival;
    }
}

TEST_F(Club, buildsItsTown) {
    using namespace Town;
    auto town = ask(world, TownHomeRequest());
    // Refers into the first answer, which town keeps alive, so its level and costs stay those from
    // before the building work.
    auto& stadium = *town->tile_list[0];
    auto begun = ask(world, TownTileScheduleStartLevelUpRequest(stadium.uniq_id, 0));
    // Starting the work takes the coins at once, while the level rises when the work is finished.
    EXPECT_EQ(begun->tile_list[0]->cur_level, stadium.cur_level);
    EXPECT_EQ(begun->resource->coin, town->resource->coin - stadium.next_level_list[0]->need_coin);

    refused(TownTileScheduleStartLevelUpRequest(town->tile_list[1]->uniq_id, 0));
    auto finished = ask(world, TownTileScheduleImmediateRequest(begun->tile_sche_list->list[0]->sche_uniq_id));
    EXPECT_EQ(finished->tile_list[0]->cur_level, stadium.cur_level + 1);
    EXPECT_EQ(finished->finish_stadium_flg, 1);

    auto count = [&](int type) {
        auto all = badges(world);
        return (*all.find([&](auto& one) { return one->menu_badge_type == type; }))->info->num;
    };
    // Taken before the finished tile is marked as seen, because that must lower this badge by one
    // along with the town's own.
    int waiting = count(GameDef::MENU_BADGE_TYPE_GLOBAL_HR);
    EXPECT_EQ(count(GameDef::MENU_BADGE_TYPE_GLOBAL_TOWN), 1);

    ask(world, TownTileDispFlgRequest(stadium.uniq_id));
    EXPECT_EQ(count(GameDef::MENU_BADGE_TYPE_GLOBAL_TOWN), 0);
    EXPECT_EQ(count(GameDef::MENU_BADGE_TYPE_GLOBAL_HR), waiting - 1);

    EXPECT_EQ(ask(world, TownEquipmentStadiumSetRequest(1, 0))->new_combo_id, 0);
    auto placed = ask(world, TownEquipmentStadiumSetRequest(3, 1));
    // The first piece made no combo; the second completes combo 1, and removing a piece below must
    // undo it.
    EXPECT_EQ(placed->new_combo_id, 1);
    refused(TownEquipmentStadiumSetRequest(3, 0));  // there is no room left
    ask(world, TownEquipmentStadiumDeleteRequest(1, placed->tenant_build_list[0]->list_idx));
    auto after = ask(world, TownHomeRequest());
    EXPECT_TRUE(after->stadium_combo_ids.empty());
    EXPECT_EQ(after->finish_stadium_flg, 0);

    ask(world, FanServiceExecRequest(1));
    // The prize can't be collected while the service is still running. Finishing it at once costs
    // cp, and collecting then clears the service from the town.
    refused(FanServicePrizeRequest(1));
    int cp = ask(world, FanServiceImmediateRequest(1))->resource->cp;
    EXPECT_LT(cp, after->resource->cp);
    ask(world, FanServicePrizeRequest(1));
    EXPECT_FALSE(ask(world, TownHomeRequest())->exec_fan_service);
}

TEST_F(Club, losesNothingWhenItMovesToALargerClubhouse) {
    int before = ask(world, Town::TownHomeRequest())->injury_buff->tile;
    // Edits the saved town directly, skipping the building request. The next tile id starts again
    // at level 1, yet its injury buff must exceed that of the smaller clubhouse.
    auto& clubhouse = *sandbox::savedTown(world).tiles[1];
    ++clubhouse.cur_tile_id;
    clubhouse.cur_level = 1;
    EXPECT_GT(ask(world, Town::TownHomeRequest())->injury_buff->tile, before);
}

}  // namespace
