/*
 * The master data is walked through the field tables of its records, without code for each type,
 * to find ids that occur twice or lead nowhere. idsOf() first gathers the ids of every table, then
 * eachRecord() visits each record at any depth and compares its references with them. Two further
 * tests check the shape of the formations and the messages for rows that can't be read.
 */
#include "sandbox/master/Master.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterMatch.h"
#include "api/MasterTeam.h"
#include "api/Prize.h"
#include "common/RecordValue.h"
#include "sandbox/master/Rows.h"

#include <gtest/gtest.h>

#include <fstream>
#include <functional>
#include <map>
#include <set>

namespace {

using Ids = std::map<std::string, std::set<int64_t>>;  // of each table, by what stands in its first column

// Calls f for the record and then, depth first, for the records it holds. A field of depth 0 is a
// single reference, any other a list of references. Records that refer to each other in a circle
// would never end.
void eachRecord(const wire::Record& record, const std::function<void(const wire::Record&)>& f) {
    f(record);
    record.GetTable().each([&](const wire::Field& field) {
        if (field.kind != wire::Kind::Record) return;
        auto visit = [&](const void* at) {
            // An empty reference gives null and is passed over.
            if (auto* inner = static_cast<const RefBase*>(at)->object()) eachRecord(*static_cast<const wire::Record*>(inner), f);
        };
        if (!field.depth) return visit(field.in(record));
        auto& list = *static_cast<const wire::List*>(field.in(record));
        for (int i = 0; i < list.size(); ++i) visit(list.at(i));
    });
}

// Tables whose first column may hold a value twice: nobody looks a row up by it.
const std::set<std::string_view> kRepeating = {"DuzGoalPerformance", "HeadcoachAbilityGroup", "HeadcoachConvertCondition",
    "IconFrame", "NurtureNeedPoint", "PlayerCombination", "PlayerEvolve", "PlayerInjuryRecoveryCost", "PlayerPlaystyleKeyman",
    "PlayerRetirePrize"};

// Takes the first column of each row as its id, widened to 64 bits whatever its kind. An empty
// table is an error, and so is a repeated id, unless the table is listed above.
Ids idsOf(const sandbox::Master& master) {
    Ids ids;
    for (auto* document : master.documents())
        document->GetTable().each([&](const wire::Field& table) {
            auto& rows = *static_cast<const wire::List*>(table.in(*document));
            EXPECT_GT(rows.size(), 0) << table.name;
            for (int i = 0; i < rows.size(); ++i) {
                auto& row = *static_cast<const wire::Record*>(static_cast<const RefBase*>(rows.at(i))->object());
                const wire::Field& first = row.GetTable().fields[0];
                int64_t id = wire::longOf(first.kind, first.in(row));
                bool isNew = ids[std::string(table.name)].insert(id).second;
                EXPECT_TRUE(isNew || kRepeating.contains(table.name)) << table.name << " has " << id << " twice";
            }
        });
    return ids;
}

}  // namespace

TEST(Master, namesOnlyWhatItHas) {
    sandbox::Master master;
    Ids ids = idsOf(master);
    // Pairs the name of a field with the table its numbers point to, in whatever record the field
    // occurs. A new field that holds ids is only checked once it is entered here.
    const std::map<std::string_view, const char*> references = {{"ability_list", "PlayerAbility"},
        {"bonus_club_team", "ClubTeam"}, {"bonus_country", "Country"}, {"club_team", "ClubTeam"}, {"country", "Country"},
        {"formation_combo_list", "FormationCombo"}, {"gain_ability_list", "PlayerAbility"}, {"need_formation_type", "Formation"},
        {"need_tactics_id", "Tactics"}, {"ps_group_id", "PlayerPlaystyleGroup"}, {"playstyle_group", "PlayerPlaystyleGroup"},
        {"rebuild_tile_id", "TownTile"}, {"skill_id", "PlayerSkill"}, {"tgt_tactics", "Tactics"}};

    auto check = [&](const wire::Record& record) {
        // The id of a prize means an item only for this type, so prizes of other types are not
        // looked up.
        if (auto* prize = dynamic_cast<const Palvo::HttpRequest::SSvPrize*>(&record);
            prize && prize->type == GameDef::PRIZE_TYPE_ITEM)
            EXPECT_TRUE(ids["Item"].contains(prize->id)) << "a prize is item " << prize->id;

        record.GetTable().each([&](const wire::Field& field) {
            auto reference = references.find(field.name);
            // The same field name stands for another table in the coaches' records, so the map
            // alone is not enough.
            bool isCoach = record.GetTable().name.ends_with("SSvHeadcoachBase") && field.name == "ability_list";
            // Only whole numbers are checked, single or in a plain list. Lists within lists are
            // left out.
            if (reference == references.end() || field.kind != wire::Kind::Int || field.depth > 1) return;
            std::string table = isCoach ? "HeadcoachAbility" : reference->second;
            auto one = [&](const void* at) {
                int id = *static_cast<const int*>(at);
                // Zero means that nothing is referred to. A table name that doesn't exist gives an
                // empty set, so every other id fails.
                EXPECT_TRUE(id == 0 || ids[table].contains(id)) << record.GetTable().name << "." << field.name << " is " << id;
            };
            if (!field.depth) return one(field.in(record));
            auto& list = *static_cast<const wire::List*>(field.in(record));
            for (int i = 0; i < list.size(); ++i) one(list.at(i));
        });
    };

    for (auto* document : master.documents()) eachRecord(*document, check);
}

TEST(Master, hasElevenPlacesInAFormationOfEachGroup) {
    sandbox::Master master;
    std::set<int> groups;
    for (auto& formation : master.c2->Formation) {
        groups.insert(formation->formation_rough_type);
        EXPECT_EQ(formation->pos_xy_list.size(), 10) << formation->name.c_str();
        std::set<std::pair<int, int>> cells;
        // Collects the first position of each place. Two places on the same cell would leave nine
        // in the set instead of ten.
        for (auto& place : formation->pos_xy_list) cells.emplace(place->pos_list[0]->pos_x, place->pos_list[0]->pos_y);
        EXPECT_EQ(cells.size(), 10u) << formation->name.c_str();
    }
    EXPECT_EQ(groups.size(), 9u);
}

TEST(Master, tellsWhereARowIsWrong) {
    std::string path = testing::TempDir() + "wrong.rows";
    // Each case is a text and a part of the message it must cause. The first two also expect the
    // line number, and the third gives three values for two columns.
    const char* cases[][2] = {{"Nothing: a\n", ":1: there is no table"}, {"Tactics: nothing\n", ":1: Tactics has no"},
        {"Tactics: tactics_id name\n 1 \"a\" 2\n", "long"}, {"Tactics: tactics_id\n \"a\"\n", "needs a number"},
        {"Tactics: tactics_id name\n 1\n", "needs a text"}, {" 1\n", "belongs to no table"}};
    for (auto& [text, trouble] : cases) {
        // The stream is a temporary, so the file is emptied, written and closed before readRows()
        // opens it.
        std::ofstream(path) << text;
        // A new document for each case, so that no rows are left from the one before.
        auto document = New<Palvo::HttpRequest::Common::SSvBaseDataCategory2>();
        try {
            sandbox::readRows(path, {document.get()});
            // Reached only if nothing was thrown. The failure is noted and the remaining cases
            // still run.
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(trouble), std::string::npos) << error.what();
        }
    }
}
