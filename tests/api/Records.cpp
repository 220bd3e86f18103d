/*
 * Reads JSON into records and checks what has survived. The first test writes each record out
 * again and looks for pieces of text in the result, the second one looks at the fields of the base
 * data directly. The inputs hold what a reader easily gets wrong: integers too large for a double,
 * nulls, empty lists, unknown keys and numbers wider than their field.
 */
#include "api/BaseData.h"
#include "api/Deck.h"
#include "api/MasterMatch.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/ZIzavCommon.h"
#include "common/RecordJson.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;

namespace {

// Reads and writes the text twice. The first output may differ from the input, as unknown keys go
// and defaults are added, but from then on nothing may change. Returns the first output for the
// caller to search.
template <class T>
std::string again(std::string_view text) {
    std::string once = wire::toJson(*wire::fromJson<T>(text));
    EXPECT_EQ(wire::toJson(*wire::fromJson<T>(once)), once);
    return once;
}

// The parts follow the order in which records are written, not that of the input: uniq_id comes
// first in the first reply but is expected after syn_id. 9007199254740993 is 2^53 + 1, which a
// double would turn into ...992, and 4294967297 is 2^32 + 1, which 32 bits would cut to 1. A null
// in a list is dropped while empty lists stay, a missing d_type is written as 0, and the uniq_id
// inside an unknown key must not replace the real one.
TEST(Records, keepWhatRepliesSay) {
    // Replies as the server writes them; each part must still stand there after reading and writing.
    struct {
        // Each case names the instance for its own record class, so different classes fit in one
        // table.
        std::string (*again)(std::string_view);
        std::string_view text;
        std::vector<std::string_view> parts;
    } cases[] = {
        {again<SSvPlayerDetail>,
            R"({"uniq_id":9007199254740993,"hc_id":31,"hc_assistant":{"ac_lv":3,"belong_list":[2,11]},"syn_id":12,"d_id":100340,
             "name":"山田 太郎","skin_bri":1,"skin_con":0.5,"pd_id":11,"wears":[[],[7,1001,2,0],[]],
             "ps_buffs":[{"slot_idx":0,"ids":[5,0,6],"lvs":[1,3],"pms":[[3,1500,2,1],null,[4,900,1,1]]}],
             "loan_ress":[{"vals":[0,1,2],"loan_id":4,"pms":[[1,20,3],[2,15,1]]}],
             "pms":[{"pm_type":1,"vals":[71000,72500],"buffs":[{"vals":[12,1500]}]}],"unheard_of":{"uniq_id":1}})",
            {R"("hc_id":31,"hc_assistant":{"ac_lv":3,"belong_list":[2,11])", R"("syn_id":12,"uniq_id":9007199254740993)",
                R"("skin_bri":1,"skin_con":0.5)", R"("pms":[[3,1500,2,1],[4,900,1,1]])", R"("vals":[0,1,2],"loan_id":4)",
                R"("buffs":[{"vals":[12,1500]}])", R"("wears":[[],[7,1001,2,0],[]])"}},
        {again<SSvPlayerDetailDisplay>, R"({"uniq_id":5,"d_id":7,"uni_set_id":3,"syn_id":12})",
            {R"("syn_id":12,"d_type":0,"d_id":7)", R"("uni_set_id":3)"}},
        {again<SSvTeamDeckData>,
            R"({"deck_idx":2,"player_uid_list":[11,12],"rolls":[11,12,13],"pos_list":[[{"pos_x":2,"pos_y":5}],[]],
             "gameplan_list":[{"gp_type":1,"puids":[[11,4294967297],[0,0]]}]})",
            {R"("player_uid_list":[11,12])", R"("puids":[[11,4294967297],[0,0]])", R"("pos_list":[[{"pos_x":2,"pos_y":5}],[]])"}},
        {again<SSvMatchResultPrize>, R"({"wear_prize_list":[[[7,1001,3,0]],[],[[8,2001,1,0],[9,2002,2,5]]],"prize_list":[]})",
            {R"("wear_prize_list":[[[7,1001,3,0]],[],[[8,2001,1,0],[9,2002,2,5]]])", R"("prize_list":[])"}},
    };
    for (auto& c : cases) {
        std::string text = c.again(c.text);
        for (std::string_view part : c.parts) EXPECT_TRUE(text.find(part) != text.npos) << part << "\nis not in\n" << text;
    }

    // The reply gives milliseconds, the field holds seconds: 1700000000500 becomes 1700000000.5.
    EXPECT_EQ(wire::fromJson<SSvHeaderPremiumPass>(R"({"limit_ts":1700000000500})")->limit_ts, 1700000000.5);
}

TEST(Records, baseDataIsReadTableByTable) {
    auto first = wire::fromJson<Common::SSvBaseDataCategory1>(
        R"({"TownTile":[{"tile_id":10001,"category":258,"tile_type":65537,"level":[{"level":1,"need_item_list":[{"item_id":5,"num":2}]}]}],
            "Elsewhere":[{"item_id":[1,{}]}],"ShopItem":[{}],"Shopitem":[{"shopitem_id":30,"price":5}],"Item":[],"Country":null})");
    // Numbers too wide for their field keep their low bits: 258 - 256 = 2, and 65537 - 65536 = 1
    // below.
    EXPECT_EQ(first->TownTile[0]->category, 2);
    EXPECT_EQ(first->TownTile[0]->tile_type, 1);
    EXPECT_EQ(first->TownTile[0]->level[0]->need_item_list[0]->num, 2);
    // Keys are matched by case, so the entry under "ShopItem" does not count. Unknown tables such
    // as "Elsewhere" are skipped whatever they contain.
    EXPECT_EQ(first->Shopitem.size(), 1);
    // An empty list and a null differ: Item is there without entries, Country is not there at all.
    EXPECT_TRUE(first->Item && first->Item.empty());
    EXPECT_FALSE(first->Country);

    auto fourth = wire::fromJson<Common::SSvBaseDataCategory4>(
        R"({"ZizavMatchLeague":[{"league_id":3,"fin_prize_info_list":[{"rank_top":1,"rank_bottom":1,"prize_list":[{"type":17,"num":9}]}]}],
            "Sponser":[{"sponser_id":7,"mission_prize":{"type":4,"num":1000},"board_name":"b"}]})");
    // Reaches through three lists of records, one inside the other.
    EXPECT_EQ(fourth->ZizavMatchLeague[0]->fin_prize_info_list[0]->prize_list[0]->num, 9);
    // Here the prize is a single record, not a list, and the field after it must still be read.
    EXPECT_EQ(fourth->Sponser[0]->mission_prize->num, 1000);
    EXPECT_EQ(fourth->Sponser[0]->board_name, "b");

    auto fifth =
        wire::fromJson<Common::SSvBaseDataCategory5>(R"({"PosIdxArea":[{"form_type":1,"areas":[[0,1,2,3],[4,5,6,7]]}]})");
    // The last number of the second inner list, so both levels of the list have been read to their
    // end.
    EXPECT_EQ(fifth->PosIdxArea[0]->areas[1][3], 7);
}

}  // namespace
