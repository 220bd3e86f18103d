/*
 * Checks the lookups that turn ids, scores and levels into master rows or texts, mostly at their
 * borders: just below and at a threshold, beyond the last row, and for ids that don't exist.
 * Tables are small and partly out of order, so that a lookup relying on the first row or on sorted
 * rows would fail. The card test needs no tables; it checks what is shared and what is dropped
 * when records are converted or copied.
 */
#include "model/ext/Lookups.h"
#include "framework/Localize.h"

#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/Event.h"
#include "api/MasterClub.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Replay.h"
#include "common/RecordJson.h"
#include "engine/T.h"
#include "model/ext/Cards.h"
#include "model/ext/Clubs.h"
#include "model/ext/Players.h"
#include "model/ext/Records.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

TEST(Lookups, ofPlayers) {
    useMaster(R"({
        "PlayerExp": [{"rarity": 1, "level_list": [{"level": 1, "total_now": 0}, {"level": 2, "total_now": 100}, {"level": 3, "total_now": 250}]}],
        "PlayerCombinationGrade": [{"grade": 1}, {"grade": 3, "min_score": 80}, {"grade": 2, "min_score": 50}],
        "PlayerCombination": [{"group_id_1": 4, "group_id_2": 5, "combi_type": 2}],
        "PlayerPlaystyle": [{"playstyle_id": 1, "name": "Libero", "name_break": "Libero+"}],
        "PlayerRetirePrize": [{"rarity": 1, "retire_player_type": 1}, {"rarity": 1, "retire_player_type": 1, "min_level": 30},
            {"rarity": 1, "retire_player_type": 1, "min_level": 60}, {"rarity": 1, "retire_player_type": 1, "breakthrough": 2, "min_level": 7}],
        "IconFrame": [{"category": 1, "frame_id": 8, "rarity": 3}, {"category": 1, "rarity": 3, "country_flg": 1}, {"category": 1, "rarity": 3, "frame_img": "plain"}],
        "DuzGoalPerformance": [{"goal_p_id": 1, "player_id": 5, "rate": 9}, {"goal_p_id": 1, "player_id": 5}, {"goal_p_id": 2, "player_id": 5}, {"goal_p_id": 3}],
        "NurtureNeedPoint": [{"setting_id": 1, "param_type": 2}, {"setting_id": 1, "param_type": 3}]})");

    // The level is the highest one whose total_now has been reached: 99 is still level 1, 100 is
    // level 2, and 1000 stays at the last level, 3.
    int levels[][2] = {{0, 1}, {99, 1}, {100, 2}, {1000, 3}};
    for (auto [exp, level] : levels) EXPECT_EQ(GetPlayerLevel(1, exp), level);
    // A rarity without a table counts as level 1.
    EXPECT_EQ(GetPlayerLevel(9, 1000), 1);
    EXPECT_EQ(GetPlayerExp(1, 3)->total_now, 250);
    // The grades are listed as 1, 3, 2, so the best min_score reached has to be searched for: 79.9
    // passes 50 but not 80.
    EXPECT_EQ(GetCombinationGrade(79.9f)->grade, 2);
    EXPECT_EQ(GetCombinationGrade(80)->grade, 3);
    // Grade 1 starts at 0, so a negative score has no grade.
    EXPECT_FALSE(GetCombinationGrade(-1));
    // The two groups may be given in either order.
    EXPECT_EQ(GetCombinationBase(5, 4)->combi_type, 2);
    // With neither frame nor country given, the rows meant for a certain frame or for countries
    // are passed over, though they come first.
    EXPECT_EQ(GetIconFrameBase(1, 0, 3, 0, false)->frame_img, "plain");
    EXPECT_EQ(GetIconFrameBase(1, 0, 3, 55, false)->country_flg, 1);
    // A frame id counts for more than the rarity: frame 8 has rarity 3 and is found with 1.
    EXPECT_EQ(GetIconFrameBase(1, 8, 1, 0, false)->frame_id, 8);
    EXPECT_EQ(ExtGetGoalPerformanceBase(5).size(), 2);
    EXPECT_EQ(ExtGetNurtureNeedPointBase(1, 9).size(), 1);
    EXPECT_TRUE(ExtGetNurtureNeedPointBase(1, 17).empty());
    EXPECT_EQ(GetSkillName(-1) + GetSkillName(5), "Unknown");

    auto card = New<SSvPlayerDetail>();
    // One breakthrough is enough for the name to come from name_break.
    card->ps_id = card->lb_cnt = 1;
    EXPECT_EQ(PlayStyleName(card), "Libero+");
    EXPECT_EQ(PlayStyleName(Ref<SSvPlayerDetail>()), "");

    // Level, breakthrough and the min_level of the expected row. The highest min_level reached
    // wins, and a negative level gets the top row. Breakthrough 3 has no row of its own and falls
    // back to the general ones; breakthrough 2 has one, which is used even at level 1, below its
    // min_level of 7.
    int retired[][3] = {{29, 0, 0}, {30, 0, 30}, {99, 3, 60}, {-1, 0, 60}, {1, 2, 7}};
    for (auto [level, breakthrough, row] : retired)
        EXPECT_EQ(ExtGetRetireBase(1, level, 1, breakthrough)->min_level, row) << level;
    EXPECT_FALSE(ExtGetRetireBase(1, 5, 2, 0));
}

TEST(Lookups, ofCards) {
    // The borders: 11 is still type 1, 12 and 20 are type 2, and both 0 and 21 are type 3.
    int types[][2] = {{0, 3}, {11, 1}, {12, 2}, {20, 2}, {21, 3}};
    for (auto [posIdx, type] : types) EXPECT_EQ(ExtGetPosIdxType(posIdx), type);
    // The second number in vals tells whether a slot is open. Two are open and lent out, so none
    // is available; the closed third one doesn't help. Freeing the second slot changes both
    // answers.
    auto card = wire::fromJson<SSvPlayerDetail>(
        R"({"d_type": 1, "loan_ress": [{"vals": [1, 1], "loan_id": 5}, {"vals": [2, 1], "loan_id": 6}, {"vals": [3, 0]}]})");
    EXPECT_FALSE(ExtHasAvailableTrainingSlot(card));
    EXPECT_TRUE(IsOverflowAbility(card));
    card->loan_ress[1]->loan_id = 0;
    EXPECT_TRUE(ExtHasAvailableTrainingSlot(card));
    EXPECT_FALSE(IsOverflowAbility(card));
    // The same card is a rental in one mode and not in another, so this line needs a mode other
    // than DEvazad to be current.
    EXPECT_FALSE(IsRental(card));
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    EXPECT_TRUE(IsRental(card));

    auto shown =
        wire::fromJson<SSvPlayerDetailDisplay>(R"({"name": "Minabe", "evol_cnt": 3, "syn_id": 4, "hc_id": 5, "abis": [{}]})");
    // The list of abilities is shared with the source, not copied, while evol_cnt and syn_id
    // aren't carried over.
    auto made = ExtToPlayerDetail(shown);
    EXPECT_TRUE(ExtIsDispPlayer(made) && made->abis.sharesWith(shown->abis) && made->hc_id == 5 && made->evol_cnt == 0 &&
                made->syn_id == 0);
    EXPECT_EQ(GetShortOfDefaultName(made), "Minabe");
    auto deck = wire::fromJson<SSvTeamDeckData>(R"({"deck_idx": 2, "hc_id": 5, "player_detail_list": [{}], "key_mans": [1]})");
    // The copy has a list of its own with the same player records in it: adding or removing a
    // player leaves the original alone, changing a player shows in both. hc_id and key_mans are
    // left behind.
    auto copy = ExtGetClone(deck);
    EXPECT_TRUE(
        copy->deck_idx == 2 && copy->hc_id == 0 && !copy->key_mans && copy->player_detail_list[0] == deck->player_detail_list[0]);
    EXPECT_FALSE(copy->player_detail_list.sharesWith(deck->player_detail_list));

    // The second id of a pair is the player who comes in. A pair cut short and a change that
    // doesn't exist both give 0; the type is read from its own list.
    auto plan = wire::fromJson<SSvGamePlan>(R"({"types": [1, 2], "puids": [[10, 20], [30]]})");
    EXPECT_TRUE(plan->change1_in_puid() == 20 && plan->change2_in_puid() == 0 && plan->change3_in_puid() == 0 &&
                plan->change2_type() == 2);
}

TEST(Lookups, ofClubsAndCompetitions) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    useMaster(R"({
        "ClubTeam": [{"club_team": 0}, {"club_team": 1, "country": 10, "name": "Reds"}, {"club_team": 2, "country": 20}, {"club_team": 3, "country": 10}],
        "Country": [{"country": 10, "name": "Japan"}],
        "FormationComboEffectRate": [{"combo_lv": 1}, {"combo_lv": 2, "val": 50}],
        "FormationCombo": [{"combo_id": 31, "need_formation_type": 20}],
        "Formation": [{"formation_type": 20, "formation_rough_type": 9}],
        "StadiumPitch": [{"stadium_id": 4, "pitch_asset_id": "grass"}],
        "StadiumCombo": [{"combo_id": 1, "condition3": 8}, {"combo_id": 2, "condition1": 8}]})");

    // Club 0 has no country and is left out; clubs 1 and 3 share country 10.
    std::string areas;
    for (auto& area : GetClubTeamAreaList()) areas += Format::text("{0}:{1} ", area.clubteam_country, area.clubteam_list.size());
    EXPECT_EQ(areas, "10:2 20:1 ");
    // An unknown club gets a standard text unless the caller passes another one.
    EXPECT_EQ(GetClubTeamName(1) + GetClubTeamName(9) + GetClubTeamName(9, "?"), "RedsNo club?");
    // Country 20 has a club but no row in Country, so the name is the text for none.
    EXPECT_EQ(GetClubTeamCountryName(1) + GetClubTeamCountryName(2), "JapanNo nationality");
    // Level 0 has no effect, while a level above the last row gets the last row's rate.
    EXPECT_FALSE(ExtGetComboEffectRate(0));
    EXPECT_EQ(ExtGetComboEffectRate(9)->val, 50);
    EXPECT_EQ(FormationComboTxt(10005) + FormationComboTxt(10006), "Counter");
    // Tenant 8 is found in whichever condition field it stands: the third of combo 1, the first of
    // combo 2. The short form gives the first match.
    EXPECT_EQ(FindStadiumComboByTenantId(8, false).size(), 2);
    EXPECT_EQ(FindStadiumComboByTenantId(8)->combo_id, 1);

    auto match = New<SMpMatchHeader>();
    // A match without a stadium is played on the standard pitch.
    EXPECT_EQ(ExtGetPitchId(match), "match_pitch_01");
    match->stadium_id = 4;
    EXPECT_EQ(ExtGetPitchId(match), "grass");

    EXPECT_EQ(ExtToCupResultStr(6), "Last 32");
    // An unknown result gives no text at all, which differs from an empty one.
    EXPECT_TRUE(ExtToCupResultStr(7).isNone());
    // Joined to show that round 7 adds nothing.
    EXPECT_EQ(GetCupTitle("Cup", 2, 1) + GetCupTitle("Cup", 7, 1), "Cup, semi-final 1");
    auto mission = New<SSvMission>();
    mission->status = 3;
    EXPECT_TRUE(IsCleard({mission}, 0));
    EXPECT_FALSE(IsCleard({mission}, -1));
    // Here 5 becomes 2, while 11 and -1 come back as they are.
    int ids[][2] = {{5, 2}, {11, 11}, {-1, -1}};
    for (auto [seq, id] : ids) EXPECT_EQ(NegoSeqToId(seq), id);
}

}  // namespace
