#pragma once

#include "api/Replay.h"
#include "matchcore/MatchManager_Core.h"
#include "sandbox/matches/Match.h"

// Simulated matches between two teams of equal players. Inline, because benchmarks use them too.

struct MatchToShow {
    Ref<Palvo::HttpRequest::SMpMatchHeader> header;
    sandbox::matches::Match match;
};

inline sandbox::matches::Side sideOf(int firstId) {
    using namespace Palvo::HttpRequest;
    sandbox::matches::Side side{New<SMpTeamInfo>(), std::vector<sandbox::matches::Strength>(20)};
    side.info->team_edit = New<SMpTeamEditInfo>();
    for (int i = 0; i < 20; ++i) {
        auto player = New<SMpPlayerInfo>();
        player->uniq_id = firstId + i;
        player->pos_idx = i < 11 ? i + 1 : 0;
        player->edit_info = New<SMpPlayerEditInfo>();
        side.info->player_list.add(player);
    }
    return side;
}

// Simulates a match, and puts it where the core reads it.
inline MatchToShow simulate(uint64_t seed, sandbox::matches::Kind kind = sandbox::matches::Kind::League) {
    MatchToShow shown;
    shown.match = sandbox::matches::simulateMatch(sideOf(100), sideOf(200), kind, seed);
    shown.header = shown.match.header;
    HistoryDataLoader::SetLogicTables(sandbox::matches::logicTables());
    HistoryDataLoader::CacheSMpHistory(shown.match.work->history);
    return shown;
}
