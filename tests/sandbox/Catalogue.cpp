/*
 * Checks that the players made for the ids of catalogue() differ by name and cover the needed
 * kinds and countries; values are collected in sets, where a duplicate shows as a missing element.
 */
#include "sandbox/server/rules/Catalogue.h"

#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

#include <gtest/gtest.h>
#include <set>

using namespace sandbox;

TEST(Catalogue, hasDifferentPlayersOfEveryKind) {
    Master master;
    std::set<std::string> names;
    std::set<int> countries;
    std::set<std::pair<int, int>> kinds;
    for (int id : catalogue()) {
        auto player = playerOf(master, id);
        for (int language : {kEnglish, kChinese}) EXPECT_NE(translated(player->name, language), player->name);
        names.emplace(player->name.view());
        countries.insert(player->country);
        kinds.insert({player->rarity, player->pd_id});
    }
    EXPECT_EQ(int(names.size()), kCatalogueSize);
    // A club whose country is 0 asks for nothing; for another one at least one player must come
    // from its country.
    for (auto& club : master.c1->ClubTeam) EXPECT_TRUE(!club->country || countries.contains(club->country)) << club->country;
    EXPECT_EQ(int(kinds.size()), 5 * GameDef::POS_DETAIL_CF);
}

// Cards and the pitch show only the family name.
TEST(Catalogue, hasNoNamesakesInAnyLanguage) {
    Master master;
    for (int language : {kJapanese, kEnglish, kChinese}) {
        std::set<std::string> names;
        for (int id : catalogue()) {
            String name = translated(playerOf(master, id)->s_name, language);
            // For a name that is already in the set, emplace() returns false in second, so the
            // message is the namesake.
            EXPECT_TRUE(names.emplace(name.view()).second) << name.view();
        }
    }
}
