/*
 * Checks how BaseData turns documents into tables: by which key a row is found, in which order the
 * rows are walked, and what happens when a new document is faulty. The first test loads small
 * tables of several kinds, the second the whole master, and the last feeds bad documents over good
 * ones. A table that a caller has taken stays as it was when its category is loaded again.
 */
#include "model/BaseData.h"

#include "api/MasterClub.h"
#include "api/MasterItem.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "engine/Format.h"
#include "tests/Log.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using Palvo::BaseData;

namespace {

template <class Rows>
std::string keys(const Rows& rows) {
    std::string text;
    for (auto& row : rows) text += Format::number(int64_t(row.id)) + " ";
    return text;
}

TEST(BaseData, findsRowsAndWalksThemInTheSpecifiedOrder) {
    EXPECT_FALSE(BaseData::Item().get(1));
    useMaster(R"({
        "Item": [{"item_id": 20, "name": "b"}, {"item_id": 10, "name": "a"}],
        "PlayerSkillFilterType": [{"filter_type": 0}, {"filter_type": 1, "filter_name": "first"}, {"filter_type": 1}, {"filter_type": 3}],
        "PlayerEvolve": [{"evolve_type": 1, "base_rarity": 3, "coin": 5}, {"evolve_type": 1, "base_rarity": 3}, {"evolve_type": 2}],
        "PlayerRetirePrize": [{"rarity": 2, "retire_player_type": 1, "breakthrough": 4, "min_level": 30}],
        "ClubEditUniform": [{"uniform_type": 1, "list": [{"uniform_id": 7}]}, {"uniform_type": 2, "list": [{"uniform_id": 5}]}],
        "PlayerInjuryRecoveryCost": [{"is_in_zizav": 1, "rarity": 3}],
        "PlayerGrade": [{"grade": 1}, {"grade": 3, "score": 200}, {"grade": 2, "score": 100}],
        "TeamGrade": [{"grade": 1}, {"grade": 3}, {"grade": 2, "score": 9}, {"grade": 2, "score": 8}]})");

    EXPECT_EQ(BaseData::Item().get(10)->name, "a");
    EXPECT_FALSE(BaseData::Item().get(11));
    EXPECT_EQ(keys(BaseData::Item()), "20 10 ");
    // The key is filter_type less one: 1 and 3 become 0 and 2, type 0 gives no row, and of the two
    // rows for type 1 the first stays.
    EXPECT_EQ(keys(BaseData::PlayerSkillFilterType()), "0 2 ");
    EXPECT_EQ(BaseData::PlayerSkillFilterType().get(0)->filter_name, "first");
    // Rows with the same type and rarity are kept as a list in the document's order. An unknown
    // type can still be asked for a rarity and gives none.
    EXPECT_EQ(BaseData::PlayerEvolve().get(1).get(3).size(), 2);
    EXPECT_EQ(BaseData::PlayerEvolve().get(1).get(3)[0]->coin, 5);
    EXPECT_TRUE(BaseData::PlayerEvolve().get(3).get(3).isNone());
    EXPECT_EQ(BaseData::PlayerRetirePrize().get(2).get(1).get(4)[0]->min_level, 30);
    // Rows of the nested lists are keyed by their own uniform_id, across both uniform types.
    EXPECT_EQ(keys(BaseData::ClubEditUniform()), "7 5 ");
    EXPECT_TRUE(BaseData::PlayerInjuryRecoveryCost().get(1).get(3));
    // Sorted by grade, though the document has 3 before 2.
    EXPECT_EQ(keys(BaseData::PlayerGrade()), "1 2 3 ");

    // Walked from the highest grade down; the two rows of grade 2 keep their order, 9 before 8.
    std::string grades;
    for (auto& row : BaseData::TeamGrade()) grades += Format::text("{0}:{1} ", row->grade, row->score);
    EXPECT_EQ(grades, "3:0 2:9 2:8 1:0 ");
}

TEST(BaseData, takesWhatTheServerHas) {
    useWholeMaster();
    EXPECT_EQ(BaseData::Category2().Formation.size(), 20);
    EXPECT_TRUE(BaseData::PlayerRetirePrize() && BaseData::ClubEditUniform() && BaseData::TeamGrade());
}

// A category comes as a whole or not at all.
TEST(BaseData, keepsWhatItHasWhenADocumentIsNoGood) {
    useMaster(R"({"Item": [{"item_id": 1, "name": "old"}], "StadiumPitch": [{"stadium_id": 5}]})");
    auto item = BaseData::Item();
    std::string rest = R"("Shopitem": [], "TownTile": [], "TownTileRebuild": [], "StadiumTenant": [], "ClubhouseEquipment": [],
        "ClubhouseBackground": [], "Country": [], "ClubTeam": []})";
    std::string good = R"({"UserTitle": [], "Item": [{"item_id": 1, "name": "new"}], )" + rest;

    // Each document is wrong in one way: an id twice, a table left out, a null row, the last brace
    // cut off, and no JSON at all.
    struct {
        std::string json, why;
    } cases[] = {
        {R"({"UserTitle": [], "Item": [{"item_id": 1}, {"item_id": 2}, {"item_id": 1}], )" + rest, "Item has 1 twice"},
        {R"({"Item": [{"item_id": 1, "name": "new"}], )" + rest, "UserTitle is missing"},
        {R"({"UserTitle": [null], "Item": [], )" + rest, "UserTitle has a row that is none"},
        {good.substr(0, good.size() - 1), "Json Type Mismatch"},
        {"<html>", "Json Type Mismatch"},
    };

    for (auto& [json, why] : cases) {
        // Empties the log, so that what is found afterwards comes from this load.
        takeLog();
        EXPECT_FALSE(load(1, json));
        std::string log = takeLog();
        EXPECT_NE(log.find(why), log.npos) << log;
        EXPECT_EQ(BaseData::Item().get(1)->name, "old");
        EXPECT_TRUE(BaseData::Category1().UserTitle);
    }

    EXPECT_TRUE(load(6, "?"));  // one that nobody knows
    EXPECT_TRUE(load(1, good));
    EXPECT_EQ(BaseData::Item().get(1)->name, "new");
    EXPECT_EQ(item.get(1)->name, "old");  // whoever holds the former rows keeps them
}

}  // namespace
