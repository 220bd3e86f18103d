#include "tests/matchcore/Matches.h"

#include "engine/engine.h"

using namespace Palvo::HttpRequest;
using namespace sandbox::matches;

static Side sideOf(int firstId) {
    Side side{New<SMpTeamInfo>(), std::vector<Strength>(20)};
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

MatchToShow simulate(uint64_t seed, Kind kind) {
    Side home = sideOf(100), away = sideOf(200);
    auto header = New<SMpMatchHeader>();
    header->team_home = home.info;
    header->team_away = away.info;
    return {header, play(home, away, kind, seed)};
}

void cache(const MatchToShow& shown) {
    HistoryDataLoader::SetLogicTables(logicTables());
    HistoryDataLoader::CacheSMpHistory(shown.match.work->history);
}

NotingCore::NotingCore(const MatchToShow& shown) {
    cache(shown);
    SetupMatchInfo(*shown.header);
    MatchInit();
    MainMatchStart();
}

void NotingCore::playToTheEnd() {
    int limit = int(30 * 60 * 30 / GetTimeScale());
    while (!m_palvo_match_end && steps < limit) {
        Palvo_ExecUpdate_Once();
        ++steps;
        watch();
    }
}

void NotingCore::watch() {
    CWKMatchStatus now = getWorkMatchStatus();
    auto mix = [&](float value) { trace = (trace ^ std::bit_cast<uint32_t>(value)) * 1099511628211u; };
    for (float value : {now.ballPosition.x, now.ballPosition.y, now.ballPosition.z}) mix(value);
    for (int side : {0, 1})
        for (int ridx = 0; ridx < 11; ++ridx) {
            const MTC_PlayerStatus& player = now.playerStatus[side][ridx];
            for (float value : {player.position.x, player.position.z, player.orientationY}) mix(value);
            if (!mRestarts) farthestRun = std::max(farthestRun, (player.position - mLast.playerStatus[side][ridx].position).length());
        }
    mLast = now;
    mRestarts = false;
}

void NotingCore::note(const char* what, int which) { events += Format::text("{0} {1}\n", what, which); }

void NotingCore::HalfTime() {
    MatchManager_Core::HalfTime();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
}

void NotingCore::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    note("restart", restart.restartID);
    if (phases.empty() || phases.back() != restart.clock.phase) phases.push_back(restart.clock.phase);
}

void NotingCore::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    note("out", info.outofplayID);
    ++outs[info.outofplayID];
    if (info.outofplayID == MTC_OUTOFPLAY_PKMATCH_GOAL) ++shootOut[getWorkMatch().getCurrentTeamSide(info.lastTouchPlayer.pos_side)];
}

void NotingCore::OnRequestKick(MTC_KICK_TYPE kick) {
    note("kick", int(kick));
    ++kicks;
}

void NotingCore::OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) { note("scene", step.step()); }
