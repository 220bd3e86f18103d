/*
 * Checks the models of the screens before and after a match, which take many kinds of reply into
 * one common shape. The menu model picks the teams and ids for its kind of match and follows later
 * replies; the result model works out the amounts from before the prizes, so that the screen can
 * count them up. Some constructors also write to shared state such as Context2 and AutoScheduling,
 * so a test that reads it has to build the model first. That state outlasts the test.
 */
#include "model/features/MatchModels.h"

#include "api/Deck.h"
#include "api/Event.h"
#include "api/EventNurture.h"
#include "api/EventPvpCup.h"
#include "api/Match.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpNational.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/NpcArena.h"
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "common/RecordJson.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;
using wire::fromJson;
using enum SceneMode;

namespace {

// The fields that no reply of these has, by name and type: mistakes in the table.
std::string orphans(const wire::Table& model, std::string_view kind) {
    std::string names;
    model.each([&](const wire::Field& field) {
        // The list of tables ends with a null pointer.
        for (auto table = wire::kTables; *table; ++table) {
            std::string_view name = (*table)->name;
            if (!name.ends_with("Response") || name.find(kind) == name.npos) continue;
            auto other = (*table)->find(field.name);
            // The return leaves just the lambda, which goes on with the next field. A field of the
            // right name but another type isn't a match, so it is reported as well.
            if (other && other->kind == field.kind && other->depth == field.depth && other->record == field.record) return;
        }
        names += std::string(field.name) + " ";
    });
    return names;
}

const char* const kDecks =
    R"("team_info_h_list": [{"deck_index": 0}, {"deck_index": 1}, {"deck_index": 2}], "team_info_a_list": [{"name": "a"}, {"name": "b"}])";

template <class Reply>
Ref<Reply> menu(const std::string& more) {
    // The decks are a piece of JSON without braces, so a text in more has to begin with a comma.
    return fromJson<Reply>("{" + std::string(kDecks) + more + "}");
}

// No home team gives -1, which can't be mistaken for deck 0.
int deckOf(const MatchTopModel& model) { return model.teamInfoHome ? model.teamInfoHome->deck_index : -1; }

TEST(MatchModels, haveNoFieldThatNobodyFills) {
    EXPECT_EQ(orphans(New<MatchTopData>()->GetTable(), "Menu"), "");
    EXPECT_EQ(orphans(New<MatchResultData>()->GetTable(), "Result"), "");
}

TEST(MatchTopModel, takesTheTeamsOfTheActiveDeck) {
    // The home team is the one with deck_index 1; the away teams have no index and go by place, so
    // the second one, "b", is taken.
    MatchTopModel cup(menu<Match::MatchCupMenuResponse>(R"(, "active_deck_idx": 1, "cup_id": 7)"), Normal);
    EXPECT_EQ(deckOf(cup), 1);
    EXPECT_EQ(cup.teamInfoAway->name, "b");
    EXPECT_EQ(cup.gameEvent, GameEvent::Cup);
    EXPECT_EQ(cup.cupId, 7);
    // A deck that isn't in the list leaves a cup without a home team, while a league falls back to
    // the first.
    EXPECT_EQ(deckOf(MatchTopModel(menu<Match::MatchCupMenuResponse>(R"(, "active_deck_idx": 9)"), Normal)), -1);
    EXPECT_EQ(deckOf(MatchTopModel(menu<Match::MatchLeagueMenuResponse>(R"(, "active_deck_idx": 9)"), Normal)), 0);

    MatchTopModel national(menu<MatchSpNational::MatchSpNationalFinalCupMenuResponse>(
                               R"(, "sp_national_cup_id": 5, "match_auto_deck_info": {"deck_idx": 3})"),
        SpNationalFinalCup);
    // Nothing in this reply names the active deck, and deck 1 is taken.
    EXPECT_EQ(deckOf(national), 1);
    EXPECT_EQ(national.cupId, 5);
    EXPECT_EQ(national.leagueId, 0);
    // The single record in the reply becomes a list of one, so readers need to handle just a list.
    EXPECT_EQ(national.matchAutoDeckInfoList.size(), 1);
    MatchTopModel league(
        menu<MatchSpClub::MatchSpClubQualifyMenuResponse>(R"(, "sp_club_cup_id": 5, "spmatch_sche_idx": 6)"), SpClubLeague);
    // Both numbers are checked in one: 5 * 10 + 6. The cup id of the reply lands in leagueId,
    // because this mode is played as a league.
    EXPECT_EQ(league.leagueId * 10 + league.leagueScheduleIdx, 56);
    // Someone who just watches gets the first deck and no event.
    MatchTopModel watched(menu<PvPChampionship::PvPCSFinalTournamentWatchMenuResponse>(""), PvPCSPlayoff);
    EXPECT_EQ(deckOf(watched), 0);
    EXPECT_EQ(watched.gameEvent, GameEvent::None);
}

TEST(MatchTopModel, followsTheOpponentAndTheEnergy) {
    auto arena = New<MatchTopModel>(menu<PvPArena::PvPArenaMatchMenuResponse>(
                                        R"(, "active_deck_idx": 1, "title_name_home": "me", "selected_coaching_id": 4)"),
        SceneMode::PvPArena);
    int told = 0;
    arena->Observers += unbound([&] { ++told; });
    // The new list has one team, deck 1, and that team is taken although the reply names deck 5.
    // What the reply leaves out, such as the home title and the coaching, stays from the menu, and
    // observers are told once for the whole reply.
    arena->SetResponse(fromJson<PvPArena::PvPArenaMatchOpponentChangeResponse>(
        R"({"active_deck_idx": 5, "team_info_h_list": [{"deck_index": 1}], "title_name_away": "you", "need_change_user_coin": 300})"));
    EXPECT_EQ(deckOf(*arena), 1);
    EXPECT_EQ(arena->teamInfoHomes.size(), 1);
    EXPECT_EQ(arena->needChangeCoin, 300);
    EXPECT_EQ(arena->HomeTitleName + arena->AwayTitleName, "meyou");
    EXPECT_EQ(arena->selectedCoachingID, 4);
    EXPECT_EQ(told, 1);

    // Building the model is the step under test: it hands the delay to AutoScheduling, where 1500
    // becomes 1.5.
    MatchTopModel cup(menu<EventPvpCup::EventPvpCupMatchMenuResponse>(R"(, "auto_delay_progress": 1500)"), PvPEventCCT);
    EXPECT_FLOAT_EQ(AutoScheduling::ServerDelay(AutoScheduling::AutoStatus::EVENT_CCT), 1.5f);
}

TEST(MatchResultModel, showsTheMoneyAsItWas) {
    const char* prize = R"("match_prize": {"is_gain_audience_price": 1, "audience_price": 1200, "tenant_price": -50,
        "prize_list": [{"type": 4, "num": 300}, {"type": 2, "num": 5}], "win_prize_list": [{"type": 17, "num": 500}]})";
    auto league = fromJson<Match::MatchLeagueMatchResultResponse>(
        R"({"resource": {"coin": 10000}, "guide_prize": {"skit": {}}, "deck": {"player_detail_list": [{}, {}]}, "bench_player_detail_list": [{}], "win_championship": 1, )" +
        std::string(prize) + "}");

    // The reply has the coins after the prizes, so the model takes them off again: 10000 - 1200 -
    // 300 - 500 = 8000. The negative tenant_price isn't counted, nor is the prize of type 2, which
    // isn't money.
    MatchResultModel model(league, Normal);
    EXPECT_EQ(model.resourceInfo->coin, 8000);
    EXPECT_EQ(model.resourceInfoBase->coin, 10000);
    // Two players of the deck and one from the bench.
    EXPECT_EQ(model.all_player_detail_list.size(), 3);
    EXPECT_TRUE(model.winChampionShip);

    // Context gets the full amount of the reply, not the reduced one on show.
    model.MatchResourceInfoSet();
    EXPECT_EQ(Context::GetResourceInfo()->coin, 10000);
    EXPECT_TRUE(model.HasGameGuide("MatchReward"));
    model.ClearGameGuilde("MatchReward");
    EXPECT_FALSE(model.HasGameGuide("MatchReward"));

    MatchResultModel championship(
        fromJson<PvPChampionship::PvPCSQualifyPreMatchResultResponse>(R"({"resource": {"coin": 5000}, "prize_coin": 700})"),
        PvPCSQualifyPre);
    // This reply names its prize as a plain sum: 5000 - 700 = 4300.
    EXPECT_EQ(championship.resourceInfo->coin, 4300);
    auto star = fromJson<EventNurture::EventNurtureCellNormalMatchResultResponse>(
        R"({"resource": {"coin": 10000}, "match_result": 1, "header_info": {"nurture_pt": 100},
        "match_info": {"win_point": 30}, "task_list": [{"gain_val": 10, "clear_flg": 1}, {"gain_val": 99}, {"gain_val": 5, "clear_flg": 1}], )" +
        std::string(prize) + "}");
    // The same prizes leave the coins alone in this mode. Its points are reduced instead, by the
    // win and the two cleared tasks: 100 - 30 - 10 - 5 = 55. The task worth 99 isn't cleared and
    // doesn't count. The model has to be built before the header is read.
    EXPECT_EQ(MatchResultModel(star, StarTrainingMatch).resourceInfo->coin, 10000);
    EXPECT_EQ(Context2::GetStarChallengeHeaderInfo()->nurture_pt, 55);
    // A reply without resources gives none, instead of an amount of 0.
    EXPECT_FALSE(MatchResultModel(New<Match::MatchCupMatchResultResponse>(), Normal).resourceInfo);
}

TEST(MatchResultModel, staysWithTheFeverWhileItEnds) {
    // The name is returned as a value, so it outlives the temporary model.
    auto ground = [](const char* fever) {
        return MatchResultModel(
            fromJson<NpcArena::NpcArenaEventMatchResultResponse>(R"({"fever_info": )" + std::string(fever) + "}"), NpcArenaEvent)
            .bgName;
    };
    // The gauge has dropped from 80 to 30, which marks the fever as ending although
    // fever_match_cnt is still 2.
    const char* ending = R"({"fever_match_cnt": 2, "fever_gauge_val": 30, "before_fever_gauge_val": 80})";
    EXPECT_EQ(ground(R"({"fever_match_cnt": 2})"), "bg_match_legend_fever");
    EXPECT_EQ(ground(R"({"fever_match_cnt": 2, "is_fever_jackpot": 1})"), "bg_match_legend_specialmatch");
    EXPECT_EQ(ground("null"), "bg_match_legend");
    EXPECT_EQ(ground(ending), "bg_match_legend");
    // Has to follow the check above: the same reply keeps the fever background once matches are
    // scheduled automatically.
    AutoScheduling::EnableAutoScheduling(AutoScheduling::AutoStatus::EVENT_MATCH);
    EXPECT_EQ(ground(ending), "bg_match_legend_fever");
}

}  // namespace
