/*
 * Walks through the players made from ids and the squads made for rivals, and checks that names
 * don't collide and that countries fit. Each test has its own Master, gets players from playerOf
 * or newRival, and collects what it saw in sets or maps, where a failed insertion means a repeat.
 */
#include "sandbox/server/rules/Origins.h"

#include "api/Career.h"
#include "api/MasterClub.h"
#include "api/Player.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Career.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

using namespace sandbox;

TEST(Origins, everyPlayerHasHisOwnNameAndEverySquadHasElevenCountries) {
    Master master;
    std::set<std::string> names;
    std::set<int> countries[kSquads];
    for (int id = kFirstPlayerId; id < kFirstCatalogueId + kCatalogueSize; ++id) {
        auto player = playerOf(master, id);
        EXPECT_TRUE(names.emplace(player->name.view()).second) << player->name.view();
        // Integer division picks out countries 30 to 39, for which skin_color must be at least 5.
        if (isInCatalogue(id)) EXPECT_TRUE(player->country / 10 != 3 || player->skin_color >= 5) << player->name.view();
        // The first kSquadSize ids fall into squad 0, the next into squad 1, and so on.
        if (!isInCatalogue(id)) countries[(id - kFirstPlayerId) / kSquadSize].insert(player->country);
    }
    for (auto& squad : countries) EXPECT_EQ(squad.size(), 11u);
}

// Or one would be taken for the other when both score.
TEST(Origins, nobodyInAMatchSharesHisGivenName) {
    Master master;
    auto givenName = [](const Palvo::HttpRequest::SSvPlayerDetail& player) {
        std::string whole(translated(player.name, kEnglish).view());
        // Cuts off the last word. A name without a space stays whole, since rfind then gives npos.
        return whole.substr(0, whole.rfind(' '));
    };

    std::map<std::string, int> own;  // of a club whose owner has signed everybody
    for (int id = kFirstPlayerId; id < kFirstCatalogueId + kCatalogueSize; ++id) {
        // Of the starting squads only the first is put together with the catalogue.
        if (!isInCatalogue(id) && id >= kFirstPlayerId + kSquadSize) continue;
        // A repeated name leaves the earlier entry in place, so the message can show both ids.
        auto [known, isNew] = own.emplace(givenName(*playerOf(master, id)), id);
        EXPECT_TRUE(isNew) << known->first << " " << known->second << " " << id;
    }

    auto expectOthers = [&](const String& name, int emblem) {
        std::set<std::string> theirs;
        auto rival = newRival(master, name, emblem, 1);
        for (auto& player : rival->players) {
            std::string given = givenName(*player);
            EXPECT_TRUE(theirs.insert(given).second && !own.contains(given)) << name.view() << " " << given;
        }
    };
    for (auto& nation : master.c1->Country) expectOthers(nation->name, nation->country);
    for (auto& clubs : {master.c1->ClubTeam, master.leagueClubs})
        for (auto& club : clubs) expectOthers(club->name, club->emblem);
}

TEST(Origins, aRivalsPlayersComeFromWhereItPlays) {
    Master master;
    auto teamOf = [&](const String& name, int emblem, int country, int atLeast) {
        std::set<std::string> names;
        int natives = 0;
        auto team = newRival(master, name, emblem, 1);
        for (auto& player : team->players) {
            names.emplace(player->name.view());
            // The comparison counts as 1 or 0.
            natives += player->country == country;
            for (int language : {kEnglish, kChinese}) EXPECT_NE(translated(player->name, language), player->name);
        }
        EXPECT_EQ(names.size(), size_t(kSquadSize)) << name.view();
        EXPECT_GE(natives, atLeast) << name.view();
    };

    for (auto& nation : master.c1->Country) teamOf(nation->name, nation->country, nation->country, kSquadSize);
    // Clubs without a country are passed over. The others need three quarters natives, which is 15
    // in a squad of 20, while a nation needs all.
    for (auto& club : master.c1->ClubTeam)
        if (club->country) teamOf(club->name, club->emblem, club->country, kSquadSize * 3 / 4);
}
