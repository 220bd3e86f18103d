/*
 * Turns the action that the schedule asks for into the page where the user carries it out.
 * ToNextScene looks the action up in kSteps, whose functions build a page, set its kind of match
 * and open it; when nothing is due, it asks the server to pass a week and comes back to the home
 * screen. The national team's line-up can also be opened apart from this table, for the stage that
 * an action belongs to, and the texts about auto-progress are read from the master data.
 */
#include "scenes/home/NextGame.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MasterMisc.h"
#include "api/User.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/open/Home.h"
#include "model/open/HumanResource.h"
#include "model/open/Match.h"
#include "model/open/Organization.h"
#include "model/open/Season.h"
#include "model/open/SecondCareer.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::ScheduleProgressCalendar {
namespace {

using enum Shared::Match::SceneMode;
using Shared::Match::SceneMode, PALVO::Server::Define::GameDef;

// A page that is about matches of one kind.
template <class Builder, GameEvent event, SceneMode mode>
Ref<Builder> pageFor() {
    auto made = New<Builder>();
    made->mGameEvent = event;
    made->mSceneMode = mode;
    return made;
}
// Event and mode are template arguments rather than parameters, so that each combination is a
// function of its own that takes nothing, and its address fits into kSteps.
template <GameEvent event, SceneMode mode>
void play() {
    pageFor<MatchTop::Builder, event, mode>()->ChangeScene();
}
// Entries open without a return, unlike the match pages of play(), so the way back doesn't lead to
// the screen from which the entry was opened.
template <GameEvent event, SceneMode mode>
void enter() {
    pageFor<LeagueAndCupSelect::Builder, event, mode>()->ChangeSceneNoReturn();
}
template <class Builder>
void open() {
    New<Builder>()->ChangeScene();
}

void playCup() {
    auto cup = pageFor<MatchTop::Builder, GameEvent::Cup, Normal>();
    cup->mBackDirectHome = true;  // as wherever a cup match is opened: the page before may be that of the entry, which is over
    cup->ChangeScene();
}

void chooseNationalManager() {
    auto managers = New<ManagerContract::Builder>();
    managers->mSceneMode = SpNationalLeague;
    managers->mSortFilterMode = SortFilterManager::Mode::SpNationalFirst;
    managers->ChangeScene();
}

// Shared by the first choice of national players, in kSteps, and by later changes to the team, in
// EditNationalTeam; the two differ in the display mode.
void organize(SceneMode mode, OrganizationTop::DisplayMode display) {
    auto team = New<OrganizationTop::Builder>();
    team->mSceneMode = mode;
    team->mMode = display;
    team->ChangeScene();
}

// What the schedule can ask for, and the page that opens for it.
constexpr struct {
    int action;
    // A plain function pointer: a lambda in this table can't capture anything, and what a page
    // needs must be written into its row.
    void (*open)();
} kSteps[] = {
    {GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY, enter<GameEvent::League, Normal>},
    {GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH, play<GameEvent::League, Normal>},
    {GameDef::SCHEDULE_ACTION_TYPE_CUP_ENTRY, enter<GameEvent::Cup, Normal>},
    {GameDef::SCHEDULE_ACTION_TYPE_CUP_MATCH, playCup},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT, open<IntlcTop::Builder>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_HEADCOACH_SELECT, chooseNationalManager},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_PLAYER_SELECT,
        [] { organize(SpNationalLeague, OrganizationTop::DisplayMode::SpNationalFirst); }},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU, open<SpMatchFinalConfirm::Builder>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_QUALIFY_MENU, play<GameEvent::League, SpNationalLeague>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_LEAGUE_MENU, play<GameEvent::League, SpNationalFinalLeague>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_CUP_MENU, play<GameEvent::Cup, SpNationalFinalCup>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY,
        [] { pageFor<SpMatchSelect::Builder, GameEvent::League, SpClubLeague>()->ChangeScene(); }},
    {GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_QUALIFY_MENU, play<GameEvent::League, SpClubLeague>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_FINAL_LEAGUE_MENU, play<GameEvent::League, SpClubFinalLeague>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_FINAL_CUP_MENU, play<GameEvent::Cup, SpClubFinalCup>},
    {GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_ENTRY,
        [] { pageFor<SpMatchSelectDetail::Builder, GameEvent::League, LoserLeague>()->ChangeScene(); }},
    {GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_MATCH_MENU, play<GameEvent::League, LoserLeague>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_ENTRY, enter<GameEvent::League, DEvazad>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_MATCH, play<GameEvent::League, DEvazad>},
    // There is nothing to choose before these cups: their entries open the match as well.
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_CROWNS_CUP_ENTRY, play<GameEvent::Cup, DEvazadCrowns>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_CROWNS_CUP_MATCH, play<GameEvent::Cup, DEvazadCrowns>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_ZEVAZA_ENTRY, play<GameEvent::Cup, DEvazadZevazaQualify>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_ZEVAZA_QUALIFY_MENU, play<GameEvent::Cup, DEvazadZevazaQualify>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_ZEVAZA_FINAL_CUP_MENU, play<GameEvent::Cup, DEvazadZevazaFinalCup>},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_VIEW_RESULT, [] { New<ReviewYear::Builder>()->ChangeSceneNoReturn(); }},
    {GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_PAY_SALARY, open<ZIzavYearEndPlayerRelease::Builder>},
};

// Nothing is due: a week passes.
void passWeek(Palvo::Scene::Base& scene) {
    using namespace HttpRequest::User;
    scene.AddIndependentJob(ByMode<UserStepCurrentMatchIdxRequest>::Create(),
        [](auto reply) {
            // The phases of both careers are stored before the home screen is opened, so that it
            // starts with the stories of the new week and not with those of the last.
            Context::SetDramaPlayPhase(reply->drama_play_phase_list, reply->zizav_drama_play_phase_list);
            New<HomeTop::Builder>()->ChangeSceneNoReturn();
        },
        {.stays = true});
}

}  // namespace

// GameDef numbers what is due for a national team one after the other.
bool IsSpNational(int scheduleAction) {
    // Both ends belong to the range. The test holds only as long as no unrelated action gets a
    // number between them, and a new national action has to be numbered inside.
    return scheduleAction >= GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU &&
           scheduleAction <= GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_CUP_MENU;
}

void ToNextScene(Palvo::Scene::Base& scene, int scheduleAction) {
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_SCHEDULE_PROGRESS);
    Context2::ChangeRandomTownWeather();
    // SCHEDULE_ACTION_TYPE_NONE has no row in kSteps, so it must be handled before the search.
    if (scheduleAction == GameDef::SCHEDULE_ACTION_TYPE_NONE) return passWeek(scene);
    // The first row with this action wins, and the search ends there. An action without a row
    // opens nothing, though the sound has been played and the weather changed by then.
    for (auto& step : kSteps)
        if (step.action == scheduleAction) return step.open();
}

void EditNationalTeam(int scheduleAction) {
    bool isLeague = scheduleAction == GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_LEAGUE_MENU;
    bool isCup = scheduleAction == GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_CUP_MENU;

    // The qualifying league is the default, which also serves the edit menu. For
    // SPNATIONAL_MATCH_FINAL_CUP_MENU, isLeague is false and isCup true, so the stage goes from
    // SpNationalLeague to SpNationalFinalCup.
    SceneMode stage = SpNationalLeague;
    if (isLeague) stage = SpNationalFinalLeague;
    if (isCup) stage = SpNationalFinalCup;
    organize(stage, OrganizationTop::DisplayMode::SpNational);
}

String AutoTextGet(int type) {
    // The type is a value of AutoText, such as 2 for CannotStart. The search yields a pointer to
    // the reference held in the list, hence the two steps to the message; a type without a row
    // gives an empty text.
    auto* row = BaseData::Category5().MiscLongMessage.find([type](auto& one) { return one->type == type; });
    return row ? (*row)->msg : "";
}

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
