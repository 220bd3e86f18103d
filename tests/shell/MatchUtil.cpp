/*
 * Checks the texts for a match's place in its competition against a small master table, which is
 * loaded before the names are asked for.
 */
#include "shell/match/MatchUtil.h"

#include "api/MasterMatch.h"
#include "framework/Localize.h"
#include "model/ext/Records.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes::Shared;
using namespace MatchUtil;
using enum Match::SceneMode;
using Palvo::Scenes::MatchTop::GameEvent;

TEST(MatchUtil, namesEveryKindOfMatch) {
    // The cup and the crown share id 2, so the mode has to pick the table.
    useMaster(R"({"MatchLeague": [{"league_id": 1, "name": "League"}], "MatchCup": [{"cup_id": 2, "name": "Cup"}],
                  "MatchSpClubCup": [{"sp_club_cup_id": 3, "name": "Clubs"}], "ZizavMatchCrownsCup": [{"cup_id": 2, "name": "Crown"}]})");
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);

    // A place holds mode, event, league id, matchday, cup id, round and match. Rounds of a normal
    // cup count down to 1, the final, with 2 as the semi-final; round 7 has no name, so the full
    // name is empty while the short one stays "Cup". League 9 is unknown and gives two empty
    // texts.
    const struct {
        MatchPlace match;
        const char *name, *only;
    } cases[] = {
        {{Normal, GameEvent::League, 1, 5}, "League, matchday 5", "League"},
        {{Normal, GameEvent::Cup, 0, 0, 2, 2, 1}, "Cup, semi-final 1", "Cup"},
        {{Normal, GameEvent::Cup, 0, 0, 2, 1, 1}, "Cup, final", "Cup"},
        {{Normal, GameEvent::Cup, 0, 0, 2, 7, 1}, "", "Cup"},
        {{Normal, GameEvent::League, 9, 5}, "", ""},
        {{SpClubLeague, GameEvent::League, 3, 2}, "Clubs, qualifying matchday 2", "Clubs"},
        {{SpClubFinalCup, GameEvent::Cup, 0, 0, 3, 3, 4}, "Clubs, quarter-final 4", "Clubs"},
        {{DEvazadCrowns, GameEvent::Cup, 0, 0, 2, 6, 1}, "Crown, round 1, match 1", "Crown"},
        {{PvPArena, GameEvent::League, 1, 5}, "", ""},
    };
    for (auto& c : cases) {
        EXPECT_EQ(GetMatchName(c.match), c.name);
        EXPECT_EQ(GetMatchOnlyName(c.match), c.only);
    }

    EXPECT_EQ(Palvo::HttpRequest::GetCupTitle("Cup", 7), "Cup");
    EXPECT_EQ(GetLeagueResult(3), "3rd");
    EXPECT_EQ(GetCupResult(Competition::SpClub, 2), "Runners-up");
}
