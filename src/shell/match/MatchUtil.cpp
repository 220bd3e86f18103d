#include "shell/match/MatchUtil.h"

#include "api/Championship.h"
#include "api/League.h"
#include "api/MasterMatch.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "api/ZIzavCommon.h"
#include "engine/Log.h"
#include "engine/T.h"
#include "model/BaseData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "model/features/MatchModels.h"
#include "ui/Words.h"

namespace Palvo::Scenes::Shared::MatchUtil {

using namespace HttpRequest;
using enum Match::SceneMode;
using LanguageExtentions::ConvertNumberToOrderFormat;

// ---- Names

namespace {

String crownsTitle(const String& cupName, int round, int match) {
    constexpr const char* kKeys[] = {"common_crowns_final", "common_crowns_semifinal", "common_crowns_top8",
        "common_crowns_top16", "common_crowns_top32", "common_crowns_top55"};
    return round >= 1 && round <= int(std::size(kKeys)) ? T(kKeys[round - 1], cupName, match) : "";
}

// The name in a row of master data, as in nameIn<BaseData::MatchCup>(cupId).
template <auto& rows>
String nameIn(int id) {
    auto row = rows().get(id);
    return row ? row->name : String("");
}

// Where a competition's name stands, and how a match of it is called: by its day, or by its round.
struct Kind {
    Match::SceneMode mode;
    String (*nameOf)(int id);
    const char* dayKey;  // of the text with the day's number; none where a match is called by its round
    String (*roundTitle)(const String& cupName, int round, int match) = nullptr;
};
constexpr Kind kLeague = {Normal, nameIn<BaseData::MatchLeague>, "common_league_time"};
constexpr Kind kCup = {Normal, nameIn<BaseData::MatchCup>, nullptr, GetCupTitle};
constexpr Kind kKinds[] = {
    {LoserLeague, nameIn<BaseData::MatchSpLoserCup>, "common_league_time"},
    {SpClubLeague, nameIn<BaseData::MatchSpClubCup>, "sp_club_first_league_match_name"},
    {SpClubFinalLeague, nameIn<BaseData::MatchSpClubCup>, "sp_club_final_league_match_name"},
    {SpClubFinalCup, nameIn<BaseData::MatchSpClubCup>, nullptr, GetCupTitle},
    {SpNationalLeague, nameIn<BaseData::MatchSpNationalCup>, "sp_national_first_league_match_name"},
    {SpNationalFinalLeague, nameIn<BaseData::MatchSpNationalCup>, "sp_national_final_league_match_name"},
    {SpNationalFinalCup, nameIn<BaseData::MatchSpNationalCup>, nullptr, GetCupTitle},
    {DEvazad, nameIn<BaseData::ZizavMatchLeague>, "common_league_time"},
    {DEvazadCrowns, nameIn<BaseData::ZizavMatchCrownsCup>, nullptr, crownsTitle},
    {DEvazadZevazaQualify, nameIn<BaseData::ZizavMatchZevazaCup>, "common_league_qualify_time"},
    {DEvazadZevazaFinalCup, nameIn<BaseData::ZizavMatchZevazaCup>, nullptr, GetCupTitle},
};

// None for a match between people, or against the computer's challengers.
const Kind* kindOf(const MatchPlace& match) {
    for (auto& kind : kKinds)
        if (kind.mode == match.mode) return &kind;

    // The star challenge and matches without a mode are named like those of the main career.
    bool hasNoMode = match.mode == None || match.mode == Max;
    bool isLeagueOrCup = match.mode == Normal || hasNoMode || IsStarChallenge(match.mode);
    if (!isLeagueOrCup) return nullptr;
    return match.event == MatchTop::GameEvent::League ? &kLeague : &kCup;
}

template <class Model>
String nameFor(const Model& match) {
    if (IsWatched(match.sceneMode)) return match.TournamentTitle;
    if (IsStarChallenge(match.sceneMode)) return match.starMatchName;

    switch (match.sceneMode) {
        case PvPArena: return match.ArenaDivisionName;
        case PvPCSQualifyPre:
        case PvPCSQualifyLast: return match.TrovexDivisionInfo ? match.TrovexDivisionInfo->name : String("");
        case PvPFriend:
        case PvPEventCCT: return match.friendMatchName;
        case EventTower: return match.TE_MatchTitle;
        case EventTrialTower: return match.TrialTowerMatchTitle;
        case NpcArenaDaily:
        case NpcArenaEvent: return match.npcArenaInfo ? match.npcArenaInfo->arena_name : String("");
        default:
            return GetMatchName({match.sceneMode, match.gameEvent, match.leagueId, match.leagueScheduleIdx, match.cupId,
                match.cupRoundIdx, match.matchIdx});
    }
}

}  // namespace

String GetMatchOnlyName(const MatchPlace& match) {
    auto* kind = kindOf(match);
    // Where matches are called by their day, `leagueId` has the number of the competition, even of a cup.
    return kind ? kind->nameOf(kind->dayKey ? match.leagueId : match.cupId) : "";
}

String GetMatchName(const MatchPlace& match) {
    auto* kind = kindOf(match);
    String name = GetMatchOnlyName(match);
    if (name.empty()) return "";  // also where there is no kind
    return kind->dayKey ? T(kind->dayKey, name, match.leagueScheduleIdx)
                        : kind->roundTitle(name, match.cupRoundIdx, match.matchIdx);
}

String GetMatchName(const MatchTopModel& match) { return nameFor(match); }
String GetMatchName(const MatchResultModel& match) { return nameFor(match); }

// ---- How it ended

String GetLeagueRank(int rank) {
    return rank == 0 ? T("league_top_no_rank") : T("league_top_rank", ConvertNumberToOrderFormat(rank));
}

String GetLeagueResult(int result) {
    if (result == 1) return T("league_common_champion");
    return result == 2 ? T("league_common_2nd") : T("league_common_rank", ConvertNumberToOrderFormat(result));
}

String GetCupResult(Competition competition, int result) {
    constexpr const char* kNames[] = {"cup", "sp_national", "sp_club", "zm_crowns", "zm_zevaza"};  // in the order of Competition
    const char* name = kNames[int(competition)];
    if (result != 0) return T(Format::text("league_common_result_{0}_{1}", name, result));
    logWarning("no result of a cup: ", name);
    return "";
}

// ---- Leagues

String GetZizavDivName(int division) {
    constexpr const char* kKeys[] = {"common_zizav_league_name_j3", "common_zizav_league_name_j2", "common_zizav_league_name_j1"};
    return division >= 1 && division <= 3 ? T(kKeys[division - 1]) : "";
}

Color GetZizavDivColor(int division) {
    constexpr Color kColors[] = {Color::hex(0x363636), Color::hex(0x007F41), Color::hex(0xE7000A)};
    return division >= 1 && division <= 3 ? kColors[division - 1] : Color();
}

String GetLeagueUnlockText(const Array<Ref<HttpRequest::Common::SSvLeagueUnlock>>& conditions) {
    constexpr int kRankElsewhere = 1;  // the type of a condition: a rank in another league
    auto lines = conditions.where([](auto& condition) { return condition->type == kRankElsewhere; }).map([](auto& condition) {
        String league = nameIn<BaseData::MatchLeague>(condition->val1);
        int rank = condition->val2;
        return T("league_select_unlock_type_league_rank_high", league, rank);
    });
    return String::join("\n", lines);
}

Ref<SSvLeagueTeamRanking> GetLeagueTeamRanking(const Ranking& rows, bool isOwn, int npcTeamId) {
    // The user's team is the only one in a league that the computer doesn't lead.
    auto* row = rows.find([&](auto& team) { return isOwn ? !team->is_npc : team->npc_team_id == npcTeamId; });
    return row ? *row : nullptr;
}

Ref<SSvLeagueTeamRanking> GetLeagueTeamRanking(const Array<Ref<SSvMultiLeagueTeamRanking>>& leagues, bool isOwn, int npcTeamId) {
    for (auto& league : leagues)
        if (auto row = GetLeagueTeamRanking(league->team_ranking_list, isOwn, npcTeamId)) return row;
    return nullptr;
}

Ref<SSvMatchTeam> GetMyTeam(const Ref<SSvMatchTeam>& home, const Ref<SSvMatchTeam>& away) {
    if (home->is_own == away->is_own) return nullptr;
    return home->is_own == 1 ? home : away;
}

}  // namespace Palvo::Scenes::Shared::MatchUtil
