/*
 * Takes a match from the decision to play to the scene that shows it. A table ties scene mode and
 * event to the server's calls; CompetitionOf() finds the row and Send() fills and queues one of
 * its calls. ToNextMatchExec() gathers the fields from the model, has the match played and copies
 * what the reply says into the shared MatchRepeatPackage. Only then does ToNextSceneMatch() pick
 * the scene, since that scene gets the same package. A match to be skipped goes from there
 * straight to ToMatchResult().
 */
#include "match/MatchModeExec.h"

#include "api/Event.h"
#include "api/EventNurture.h"
#include "api/EventPvpCup.h"
#include "api/Follow.h"
#include "api/Match.h"
#include "api/MatchModel.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpLoser.h"
#include "api/MatchSpNational.h"
#include "api/NpcArena.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/ResCode.h"
#include "api/Tournament.h"
#include "api/ZIzavMatch.h"
#include "engine/Log.h"
#include "framework/scene/Manager.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/features/MatchModels.h"
#include "model/open/CupEvent.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/NpcArena.h"
#include "model/open/Tower.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Base.h"
#include "shell/scene/Transition.h"

namespace Palvo::Scenes::MatchTop {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using namespace HttpRequest::EventNurture;
using namespace HttpRequest::Match;
using namespace HttpRequest::MatchSpClub;
using namespace HttpRequest::MatchSpLoser;
using namespace HttpRequest::MatchSpNational;
using namespace HttpRequest::NpcArena;
using namespace HttpRequest::PvPArena;
using namespace HttpRequest::PvPChampionship;
using namespace HttpRequest::ZIzavMatch;
using enum Shared::Match::SceneMode;
using enum MatchExecMode;
using AutoScheduling::AutoStatus;

// Gives each request type a plain function without arguments, whose address fits
// Competition::Call. So the table can be constexpr and still name types: nothing is created until
// Send() makes the call, and each call creates a new request.
template <class Request>
Ref<RORUR::Http::Request> call() {
    return New<Request>();
}

// clang-format off
constexpr Competition kCompetitions[] = {
    // mode                   belongs to         played as                  category calls for the menu, the match and its result
    {Normal,                  GameEvent::League, LEAGUE,                    1,       call<MatchLeagueMenuRequest>, call<MatchLeagueMatchExecRequest>, call<MatchLeagueMatchResultRequest>},
    {Normal,                  GameEvent::Cup,    CUP,                       2,       call<MatchCupMenuRequest>, call<MatchCupMatchExecRequest>, call<MatchCupMatchResultRequest>},
    {LoserLeague,             {},                LOSER_LEAGUE,              9,       call<MatchSpLoserCupMenuRequest>, call<MatchSpLoserCupMatchExecRequest>, call<MatchSpLoserCupMatchResultRequest>},
    {SpClubLeague,            {},                SP_CLUB_LEAGUE,            6,       call<MatchSpClubQualifyMenuRequest>, call<MatchSpClubQualifyMatchExecRequest>, call<MatchSpClubQualifyMatchResultRequest>},
    {SpClubFinalLeague,       {},                SP_CLUB_FINAL_LEAGUE,      7,       call<MatchSpClubFinalLeagueMenuRequest>, call<MatchSpClubFinalLeagueMatchExecRequest>, call<MatchSpClubFinalLeagueMatchResultRequest>},
    {SpClubFinalCup,          {},                SP_CLUB_FINAL_CUP,         8,       call<MatchSpClubFinalCupMenuRequest>, call<MatchSpClubFinalCupMatchExecRequest>, call<MatchSpClubFinalCupMatchResultRequest>},
    {SpNationalLeague,        {},                SP_NATIONAL_LEAGUE,        3,       call<MatchSpNationalQualifyMenuRequest>, call<MatchSpNationalQualifyMatchExecRequest>, call<MatchSpNationalQualifyMatchResultRequest>},
    {SpNationalFinalLeague,   {},                SP_NATIONAL_FINAL_LEAGUE,  4,       call<MatchSpNationalFinalLeagueMenuRequest>, call<MatchSpNationalFinalLeagueMatchExecRequest>, call<MatchSpNationalFinalLeagueMatchResultRequest>},
    {SpNationalFinalCup,      {},                SP_NATIONAL_FINAL_CUP,     5,       call<MatchSpNationalFinalCupMenuRequest>, call<MatchSpNationalFinalCupMatchExecRequest>, call<MatchSpNationalFinalCupMatchResultRequest>},
    {EventTower,              {},                EVENT_TOWER,               14,      call<EventTowerMatchMenuRequest>, call<EventTowerMatchExecRequest>, call<EventTowerMatchResultRequest>},
    {DEvazad,                 {},                Z_LEAGUE,                  15,      call<ZIzavMatchLeagueMenuRequest>, call<ZIzavMatchLeagueMatchExecRequest>, call<ZIzavMatchLeagueMatchResultRequest>},
    {DEvazadCrowns,           {},                Z_LEAGUE_CROWNS,           18,      call<ZIzavMatchCrownsCupMenuRequest>, call<ZIzavMatchCrownsCupMatchExecRequest>, call<ZIzavMatchCrownsCupMatchResultRequest>},
    {DEvazadZevazaQualify,    {},                Z_LEAGUE_ZEVAZA_QUALIFY,   16,      call<ZIzavMatchZevazaQualifyMenuRequest>, call<ZIzavMatchZevazaQualifyMatchExecRequest>, call<ZIzavMatchZevazaQualifyMatchResultRequest>},
    {DEvazadZevazaFinalCup,   {},                Z_LEAGUE_ZEVAZA_FINAL_CUP, 17,      call<ZIzavMatchZevazaFinalCupMenuRequest>, call<ZIzavMatchZevazaFinalCupMatchExecRequest>, call<ZIzavMatchZevazaFinalCupMatchResultRequest>},
    {NpcArenaDaily,           {},                NPC_ARENA_DAILY,           19,      call<NpcArenaDailyMatchMenuRequest>, call<NpcArenaDailyMatchExecRequest>, call<NpcArenaDailyMatchResultRequest>},
    {NpcArenaEvent,           {},                NPC_ARENA_EVENT,           20,      call<NpcArenaEventMatchMenuRequest>, call<NpcArenaEventMatchExecRequest>, call<NpcArenaEventMatchResultRequest>},
    {StarTrainingMatch,       {},                STAR_CHALLENGE_TRAINING,   21,      call<EventNurtureCellNormalMatchMenuRequest>, call<EventNurtureCellNormalMatchExecRequest>, call<EventNurtureCellNormalMatchResultRequest>},
    {StarSpecialMatch,        {},                STAR_CHALLENGE_SPECIAL,    21,      call<EventNurtureCellNormalMatchMenuRequest>, call<EventNurtureCellNormalMatchExecRequest>, call<EventNurtureCellNormalMatchResultRequest>},
    {StarNationalMatch,       {},                STAR_CHALLENGE_NATIONAL,   21,      call<EventNurtureCellNationalMatchMenuRequest>, call<EventNurtureCellNationalMatchExecRequest>, call<EventNurtureCellNationalMatchResultRequest>},
    {StarChallengeMatch,      {},                STAR_CHALLENGE_CHALLENGE,  21,      call<EventNurtureCellChallengeMatchMenuRequest>, call<EventNurtureCellChallengeMatchExecRequest>, call<EventNurtureCellChallengeMatchResultRequest>},
    {EventTrialTower,         {},                EVENT_TRIAL_TOWER,         25,      call<EventTrialTowerMatchMenuRequest>, call<EventTrialTowerMatchExecRequest>, call<EventTrialTowerMatchResultRequest>},
    {PvPArena,                {},                PVP_ARENA,                 10,      call<PvPArenaMatchMenuRequest>, call<PvPArenaMatchExecRequest>, call<PvPArenaMatchResultRequest>},
    {PvPCSQualifyPre,         {},                PVP_CS_QUALIFY_PRE,        11,      call<PvPCSQualifyPreMatchMenuRequest>, call<PvPCSQualifyPreMatchExecRequest>, call<PvPCSQualifyPreMatchResultRequest>},
    {PvPCSQualifyLast,        {},                PVP_CS_QUALIFY_LAST,       12,      call<PvPCSQualifyLastMatchMenuRequest>, call<PvPCSQualifyLastMatchExecRequest>, call<PvPCSQualifyLastMatchResultRequest>},
    {PvPFriend,               {},                PVP_FRIEND,                22,      call<Follow::FollowMatchMenuRequest>, call<Follow::FollowMatchExecRequest>, call<Follow::FollowMatchResultRequest>},
    {PvPEventCCT,             {},                PVP_EVENT_CCT,             24,      call<EventPvpCup::EventPvpCupMatchMenuRequest>, call<EventPvpCup::EventPvpCupMatchExecRequest>, {}},
    {PvPCSSupport,            {},                PVP_CS_SUPPORT,            0,       call<PvPCSFinalTournamentWatchMenuRequest>, {}, call<PvPCSFinalTournamentWatchResultRequest>},
    {PvPRoom,                 {},                PVP_ROOM,                  0,       call<Tournament::PrivateTournamentRoomWatchMenuRequest>, {}, call<Tournament::PrivateTournamentRoomWatchResultRequest>},
    {PvPCSWatch,              {},                PVP_CS_WATCH,              0,       call<PvPCSFinalTournamentWatchMenuRequest>, {}, call<PvPCSFinalTournamentWatchResultRequest>},
    {PvPCSPlayoff,            {},                PVP_CS_WATCH,              0,       call<PvPCSFinalTournamentWatchMenuRequest>, {}, call<PvPCSFinalTournamentWatchResultRequest>},
};
// clang-format on

// Refusals after which there is nothing left to do here.
constexpr int kLeadHome[] = {ResCode::PVP_ARENA_OLD_TERM_MATCHING, ResCode::PVPCS_QUALIFY_FIN, ResCode::EVENT_TOWER_FIN_TO_HOME,
    ResCode::NPC_ARENA_DAILY_FIN_TO_HOME, ResCode::NPC_ARENA_EVENT_FIN_TO_HOME, ResCode::EVENT_PVP_CUP_FIN_TO_HOME};

// After any other refusal the user stays on the page before the match.
void leaveFor(int refusal) {
    // This refusal leads to the event's own top page and is therefore missing from kLeadHome.
    // EVENT_PVP_CUP_FIN_TO_HOME, which is in that list, leads home instead.
    if (refusal == ResCode::EVENT_PVP_CUP_FIN) New<EventCCT::Top::Builder>()->ChangeSceneNoReturn();
    else if (std::ranges::count(kLeadHome, refusal)) New<HomeTop::Builder>()->ChangeSceneNoReturn();
}

// What the call for a match tells of a run through its tower: 1 while there is one, otherwise 0. The trial tower's call alone also
// knows 2, for a run that repeats one floor.
int autoModeOf(SceneMode mode) {
    // Status and mode must agree, as a run may be on while another kind of match is called for.
    // With TOWER_PROGRESS, a match in EventTower gives 1, but one in PvPArena gives 0.
    switch (AutoScheduling::GetAutoStatus()) {
        case AutoStatus::TOWER_PROGRESS:
        case AutoStatus::TOWER_REPEAT: return mode == EventTower ? 1 : 0;
        case AutoStatus::TRIAL_TOWER_PROGRESS: return mode == EventTrialTower ? 1 : 0;
        // Here repeating differs from progress, 2 against 1, while TOWER_REPEAT above shares the 1
        // of TOWER_PROGRESS.
        case AutoStatus::TRIAL_TOWER_REPEAT: return mode == EventTrialTower ? 2 : 0;
        // DISABLE ends here, as does a run that has nothing to do with a tower. Such a run is
        // still told to the server, by `is_auto`.
        default: return 0;
    }
}

// Works for a Builder that has an `mMatch` to take the package and a sceneId(). Without a
// transition the scene manager gets null.
template <class Builder>
void open(const Ref<MatchRepeatPackage>& match, RORUR::Scene::ITransition* transition = nullptr) {
    auto next = New<Builder>();
    // Has to come before the change of scene, which is handed the builder with the match already
    // in it.
    next->mMatch = match;
    RORUR::Scene::Manager::ChangeSceneNoReturnTransition(next->sceneId(), next, transition);
}

}  // namespace

// The first row that fits is taken. Normal stands in the table twice and is told apart by the
// event: Normal with GameEvent::Cup passes over the League row and gets the one of category 2. A
// row whose event is None fits whatever event is asked for, so it would hide rows of the same mode
// that come after it.
const Competition& CompetitionOf(SceneMode mode, GameEvent event) {
    // Static, because a reference to it is returned. Its three calls are empty, so a caller has to
    // compare `playedAs` with DEBUG before it uses one of them.
    static constexpr Competition kNone{SceneMode::None, GameEvent::None, DEBUG, 0, {}, {}, {}};
    // By reference, since the row itself is returned: a copy would be gone when the function ends.
    for (auto& row : kCompetitions)
        if (row.mode == mode && (row.event == GameEvent::None || row.event == event)) return row;

    // Matches of the developers' showcase are normal ones that belong to no competition: no fault.
    if (mode != Normal) logError("Connection Mode[", int(mode), "] Undefined!");
    return kNone;
}

// `call` must not be empty, as it is called unchecked. The table has gaps: `play` is missing for
// PvPCSWatch, for example, and `result` for PvPEventCCT. The request is returned so that the
// caller can wait for its reply.
Ref<RORUR::Http::Request> Send(Competition::Call call, const MatchCallData& fields) {
    auto request = call();
    // Before the request is queued, so that it is complete when its turn comes.
    copySameFields(fields, *request);
    RORUR::Http::Queue(request);
    return request;
}

// The tutorial is asked about first, so the table isn't searched then and no error is logged for a
// mode that it lacks. Outside the tutorial such a mode gives DEBUG.
MatchExecMode GetMode(SceneMode mode, GameEvent event) {
    return Base::Tutorial::Manager::IsTutorial() ? TUTORIAL : CompetitionOf(mode, event).playedAs;
}

// The one place that knows by which screen a match is seen.
void ToNextSceneMatch(const Ref<MatchRepeatPackage>& match) {
    MatchConnection::s_commentaries = nullptr;  // may still be those of the match before
    // Asked before the type of the match, so a skipped match opens neither of the two match
    // scenes, whether it is Flat or not.
    if (match->mIsSkip) ToMatchResult(match);
    else if (match->mMatchType == MatchRepeatPackage::Flat) open<FootballMatch2D::Builder>(match);
    else open<FootballMatch::Builder>(match);
}

void ToMatchResult(const Ref<MatchRepeatPackage>& match) {
    SceneMode mode = match->mModel->sceneMode;
    auto* fromBlack = Palvo::Transition::Fade::Create();  // since a match ends in black
    // Asked before IsPvP(), so that this mode gets its own result page whatever IsPvP() says of
    // it.
    if (mode == PvPEventCCT) open<EventCCT::MatchResult::Builder>(match, fromBlack);
    else if (IsPvP(mode)) open<PvPMatchResult::Builder>(match, fromBlack);
    else open<MatchResult::Builder>(match, fromBlack);
}

// Ends in one of three ways: it does nothing, it opens a match played earlier at once, or it
// queues the call and returns. In the last case the scene changes only when the reply is there, so
// a caller can't take the match for opened, nor the package for filled, on return.
void ToNextMatchExec(Palvo::Scene::Base& scene, const Ref<MatchRepeatPackage>& match, int autoRecovery, int autoOrder) {
    MatchTopModel& model = *match->mModel;
    auto& competition = CompetitionOf(model.sceneMode, model.gameEvent);
    // An unknown competition has an empty `play` too. Without this test it would be taken below
    // for a match that has been played already, and a scene would open for it.
    bool isKnown = competition.playedAs != DEBUG;
    if (!isKnown || Base::Tutorial::Manager::IsTutorial()) return;  // the tutorial opens its match itself

    // A match that has been played already is only shown.
    if (!competition.play) {
        // No reply will bring these two, so they come from the model. The category in the table is
        // no help: it is 0 in the rows without `play`.
        match->m_category = model.matchCategory;
        match->m_log_uid = model.matchLogUid;
        return ToNextSceneMatch(match);
    }

    bool isAuto = AutoScheduling::GetAutoStatus() != AutoStatus::DISABLE;
    // Filled alike for whatever match it is. Send() copies only what the request at hand has, so a
    // field that means nothing to it does no harm, and a new kind of match needs no branch here.
    MatchCallData fields;
    fields.idx = match->mActiveDeckNo;
    // A negative argument stands for the user's setting, others are sent as they are: 0 forbids
    // the healing even if the user has it switched on, -1 sends what IsAutoInjury() returns. The
    // next line does the same for the line-up.
    fields.auto_recovery = autoRecovery < 0 ? Context2::IsAutoInjury() : autoRecovery;
    fields.auto_order = autoOrder < 0 ? Context2::IsAutoOrder() : autoOrder;
    fields.auto_mode = autoModeOf(model.sceneMode);
    fields.is_auto = isAuto;
    // Goes with `is_auto`: outside a run both are 0, whatever start an earlier run has left
    // behind.
    fields.auto_start_timestamp = isAuto ? AutoScheduling::AutoStartTimestamp() : 0;
    fields.stage_id = model.TE_StageId;
    fields.stage_no = model.TrialTowerStageNo;
    fields.event_id = match->mEventId;
    // The model has this only for some matches; otherwise the field keeps its default.
    if (model.npcArenaInfo) fields.arena_id = model.npcArenaInfo->arena_id;

    // The server says how long the call for a match shall wait. Each reply sets the time anew, for the calls that follow.
    RORUR::Http::Request::waitTime = Context::clientMatchWait;
    // The handler runs later, so it holds a Ref to the package of its own. `model`, `competition`
    // and `fields` belong to this call and must not be captured by reference. A refusal by the
    // server goes to leaveFor() instead.
    scene.AddIndependentJob(Send(competition.play, fields),
        [match](auto reply) {
            // The two numbers are treated differently when they are missing. A `match_log_uid` of
            // -1 ends the handler before a scene is opened, while an `arena_id` of -1 is passed on
            // to the package as it is.
            constexpr int kMissing = -1;  // stays where the reply has no such field
            MatchExecData played;
            played.match_log_uid = kMissing;
            played.arena_id = kMissing;
            copySameFields(*reply, played);

            // A new day has begun: the run ends, and the match hasn't been played.
            if (played.is_en_natural_recoveried && AutoScheduling::GetAutoStatus() != AutoStatus::DISABLE)
                return AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::DAY_CROSSING);
            // Comes after the test for a new day, so that a run is ended even by a reply without a
            // match. Outside a run a new day alone stops nothing: if the reply has a number, the
            // match is shown.
            if (played.match_log_uid == kMissing) return;  // no match to show: the user stays on the page before it

            // The package is first written to here, so the returns above leave it as it was.
            match->m_category = played.match_category;
            match->m_log_uid = played.match_log_uid;
            match->m_arena_id = played.arena_id;
            ToNextSceneMatch(match);
        },
        {.onLogicError = leaveFor});
}

}  // namespace Palvo::Scenes::MatchTop
