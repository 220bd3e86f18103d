#include "sandbox/server/rules/Origins.h"

#include "api/Player.h"
#include "sandbox/server/World.h"

#include <gtest/gtest.h>

#include <set>

using namespace sandbox;

TEST(Origins, everyPlayerHasHisOwnNameAndEverySquadHasElevenCountries) {
    World world("");
    world.create();
    std::set<std::string> names;
    std::set<int> countries[kSquads];
    for (int id = kFirstPlayerId; id < kFirstCatalogueId + kCatalogue; ++id) {
        auto player = playerOf(world.master(), id);
        EXPECT_TRUE(names.emplace(player->name.view()).second) << player->name.view();
        if (!isInCatalogue(id)) countries[(id - kFirstPlayerId) / kSquad].insert(player->country);
    }
    for (auto& squad : countries) EXPECT_EQ(squad.size(), 11u);
}
