#include "scenes/home/Fixtures.h"

#include "api/GameDef.h"
#include "api/League.h"
#include "api/MasterMatch.h"
#include "api/SecondMode.h"
#include "api/ZIzavCommon.h"
#include "engine/T.h"
#include "model/BaseData.h"
#include "model/ext/Records.h"
#include "ui/AbName.h"
#include "ui/Words.h"

namespace Palvo::Scenes::ScheduleProgressCalendar {
namespace {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using LanguageExtentions::ConvertNumberToOrderFormat;

struct Named {
    String name, logo;
};
template <class Row>
String nameOf(const Ref<Row>& row) {
    return row ? row->name : String();
}

// ---- Competitions by id

Named league(int id) {
    auto row = BaseData::MatchLeague().get(id);
    return {nameOf(row), row ? row->emblem_name + ".png" : AbName::Icon::League(id)};
}
Named cup(int id) {
    auto row = BaseData::MatchCup().get(id);
    return {nameOf(row), row ? row->emblem_name + ".png" : AbName::Icon::Cup(id)};
}
Named national(int id) {
    auto row = BaseData::MatchSpNationalCup().get(id);
    // A tournament without a logo of its own shows the usual one.
    return {nameOf(row), AbName::GetAbNameOrDefault(row ? row->emblem_name + ".png" : String(), AbName::Icon::SpNational(id))};
}
Named club(int id) { return {nameOf(BaseData::MatchSpClubCup().get(id)), AbName::Icon::SpClub(id)}; }
Named loser(int id) { return {nameOf(BaseData::MatchSpLoserCup().get(id)), AbName::Icon::SpLoser()}; }
Named secondLeague(int id) { return {nameOf(BaseData::ZizavMatchLeague().get(id)), AbName::Icon::DEvazad(id)}; }
Named zevaza(int id) { return {nameOf(BaseData::ZizavMatchZevazaCup().get(id)), AbName::Icon::DEvazadZevaza()}; }
Named crowns(int id) { return {nameOf(BaseData::ZizavMatchCrownsCup().get(id)), AbName::Icon::DEvazadCrowns()}; }

// ---- What one match is called

String round(const String&, int match) { return T("common_league_sche_idx", match); }
String nameOnly(const String& name, int) { return name; }
String nthMatch(const String&, int match) {
    return match < 1 ? String("") : T("calendar_match_count", ConvertNumberToOrderFormat(match));
}
using Title = String (*)(const String& name, int match);

// ---- How it has ended

String leaguePlacing(int result) {
    return result == 1 ? T("home_cup_result_chanpion") : T("calendar_ranking", ConvertNumberToOrderFormat(result));
}
String cupPlacing(int result) { return ExtToCupResultStr(result); }
// There are words for the results from 1 to `last`.
String textFor(const char* key, int result, int last) {
    return result >= 1 && result <= last ? T(Format::text(key, result)) : String();
}
String zevazaPlacing(int result) { return textFor("league_common_result_zm_zevaza_{0}", result, 4); }
String crownsPlacing(int result) { return textFor("league_common_result_zm_crowns_{0}", result, 7); }

constexpr struct Competition {
    int category;
    Named (*find)(int id);
    Title match;                    // makes a title for each match; none where `named` is used
    const char* named;              // the text of a title for the whole competition, with its name in it
    const char* undecided;          // the text for a week of which only the kind of competition is known
    String (*placing)(int result);  // how far the club got, in words
} kCompetitions[] = {
    {GameDef::MATCH_CATEGORY_SCHE_LEAGUE, league, round, nullptr, nullptr, nullptr},
    {GameDef::MATCH_CATEGORY_SCHE_CUP, cup, GetCupTitle, nullptr, "calendar_cup", cupPlacing},
    {GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, national, nullptr, "calendar_sp_national_qualify_n",
        "calendar_sp_national_qualify", leaguePlacing},
    {GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_LEAGUE, national, nullptr, "calendar_sp_national_final_league_n",
        "calendar_sp_national_final_league", leaguePlacing},
    {GameDef::MATCH_CATEGORY_SP_NATIONAL_FINAL_CUP, national, nullptr, "calendar_sp_national_final_cup_n",
        "calendar_sp_national_final_cup", cupPlacing},
    {GameDef::MATCH_CATEGORY_SP_CLUB_QUALIFY, club, nullptr, "calendar_sp_club_cup_qualify_n", "calendar_sp_club_cup_qualify",
        leaguePlacing},
    {GameDef::MATCH_CATEGORY_SP_CLUB_FINAL_LEAGUE, club, nullptr, "calendar_sp_club_cup_final_league_n",
        "calendar_sp_club_cup_final_league", leaguePlacing},
    {GameDef::MATCH_CATEGORY_SP_CLUB_FINAL_CUP, club, nullptr, "calendar_sp_club_cup_final_cup_n",
        "calendar_sp_club_cup_final_cup", cupPlacing},
    {GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE, loser, nthMatch, nullptr, "calendar_sp_loser_league", leaguePlacing},
    {GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE, secondLeague, round, nullptr, nullptr, nullptr},
    {GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_QUALIFY, zevaza, nameOnly, nullptr, nullptr, zevazaPlacing},
    {GameDef::MATCH_CATEGORY_ZIZAV_ZEVAZA_FINAL, zevaza, GetCupTitle, nullptr, nullptr, zevazaPlacing},
    {GameDef::MATCH_CATEGORY_ZIZAV_CROWNS, crowns, GetDEvazadCrownsTitle, nullptr, nullptr, crownsPlacing},
};

const Competition* competitionOf(const SSvCalendarWeek& week) {
    if (week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_LEAGUE_SELECT) return nullptr;  // not chosen yet
    for (auto& row : kCompetitions)
        if (row.category == week.compe_category) return &row;
    return nullptr;
}

// Whether the week tells which competition it is. One that the club may still fall into has only a general name.
bool isNamed(const SSvCalendarWeek& week) {
    bool isAhead = week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_INFO;
    bool isForLosers = week.compe_category == GameDef::MATCH_CATEGORY_SP_LOSER_LEAGUE;
    return week.compe_id && !(isAhead && isForLosers);
}

}  // namespace

String LogoOf(const SSvCalendarWeek& week) {
    auto* competition = competitionOf(week);
    if (!competition || !isNamed(week)) return "";
    bool isOver = week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_RESULT;
    if (isOver && competition->find == national) return "";  // only the kind of tournament is shown then
    return competition->find(week.compe_id).logo;
}

String TitleOf(const SSvCalendarWeek& week) {
    auto* competition = competitionOf(week);
    if (!competition) return "";
    if (competition->undecided && !isNamed(week)) return T(competition->undecided);

    String name = competition->find(week.compe_id).name;
    // Once a competition is over, its name is enough. A tournament of nations shows its kind, and the cup also its last round.
    bool isOver = week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_RESULT;
    if (isOver && competition->find == national) return T(competition->undecided);
    if (isOver && competition->find != cup) return name;
    return competition->named ? T(competition->named, name) : competition->match(name, week.compe_match_idx);
}

String ScoreOf(const SSvCalendarWeek& week) {
    auto ownFirst = [&](int home, int away, const char* key) {
        return week.is_own_home == 1 ? T(key, home, away) : T(key, away, home);
    };
    String score = ownFirst(week.goal_home, week.goal_away, "league_result_game_score");
    if (week.last_phase != GameDef::MATCH_PLAYHISTORY_PHASE_PKMATCH) return score;
    return score + "\n" + ownFirst(week.goal_pk_home, week.goal_pk_away, "calendar_penalties");
}

String PlacingOf(const SSvCalendarWeek& week) {
    auto* competition = competitionOf(week);
    return competition && competition->placing ? competition->placing(week.compe_result) : "";
}

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
