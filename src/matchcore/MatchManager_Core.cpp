#include "matchcore/MatchManager_Core.h"

#include "api/Replay.h"
#include "engine/Clock.h"
#include "framework/Options.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"

MatchManager_Core::MatchManager_Core(std::unique_ptr<MPlaysetPlayer_Core> playsetPlayer)
    : m_playset_player_core(std::move(playsetPlayer)) {
    m_playset_player_core->m_match_manager_core = this;
    m_wkMatch.player_goal_memo.reserve(64);  // more goals than there ever are, since a running match allocates nothing
}

MatchManager_Core::~MatchManager_Core() = default;

void MatchManager_Core::SetupMatchInfo(const Palvo::HttpRequest::SMpMatchHeader& header) {
    ResetTimescale();
    if (header.team_home) m_teams[0].set(MTC_TEAM_SIDE_HOME, *header.team_home);
    if (header.team_away) m_teams[1].set(MTC_TEAM_SIDE_AWAY, *header.team_away);
}

// ---- The sequence: halves, restarts, replays

int MatchManager_Core::lastBegunStep() const {
    constexpr bool kAlsoWhenOver = true;
    return m_hist_manager.GetCurrentPlayingStep(HISTORY_BUFFER_SOURCE_ID_CALC, GET_HIST_STEP_TYPE::LAST, kAlsoWhenOver);
}

void MatchManager_Core::MatchInit() { m_playset_player_core->cleanup(); }

void MatchManager_Core::MainMatchStart() {
    m_req_restart_oopstep = lastBegunStep();  // asked before restartPrecalc() drops the steps
    restartPrecalc();
    m_wkMatch.restartReq = true;
}

void MatchManager_Core::Palvo_ExecUpdate() {
    for (int steps = GetCurrentMatchSpeedRate_Ext(); steps--;) Palvo_ExecUpdate_Once();
}

void MatchManager_Core::Palvo_ExecUpdate_Once() {
    switch (NextSequenceRequest) {
        case SEQUENCE_ID_MAIN_MATCH_INIT_LOAD:
            MatchInit();
            MainMatchStart();
            NextSequenceRequest = SEQUENCE_ID_MAIN_MATCH_PLAY;
            break;
        case SEQUENCE_ID_MAIN_MATCH_PLAY: ExecMainPlay(); break;
        case SEQUENCE_ID_MAIN_AFTER_MATCH: m_palvo_match_end = true; break;
        case SEQUENCE_ID_MAIN_HALFTIME:
            if (!m_is_pause()) HalfTime();
            break;
        case SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT: break;
    }
}

void MatchManager_Core::HalfTime() {
    NextSequenceRequest = SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT;
    m_playset_player_core->cleanup();
}

void MatchManager_Core::ExecMainPlay() {
    if (m_startwait) m_startwait = m_playset_player_core->isLoading();
    ExePauseFrame();
    if (!m_startwait && !m_is_pause()) playOneStep();
    m_playset_player_core->updateLoad();
}

void MatchManager_Core::playOneStep() {
    OnReqRestartJudgement();              // tells of a restart that has been noted before
    if (m_wkMatch.restartReq) restart();  // a half begins
    calcHistory();
    if (!OnUpdateOffsideReplay()) {
        CalcBallPositionSE();
        leaveOutOfPlay();
    }
    calcRealtime(GetTimeScale());
}

void MatchManager_Core::leaveOutOfPlay() {
    bool isCut = IsMatchPlayModeReplay() && m_reqForceEndReplay;
    if (m_is_pause() || (!isCut && !m_playset_player_core->isEmpty())) return;  // a scene is shown to its end
    if (m_wkMatch.matchState == MTC_MATCH_STATE_MATCHEND) return endPlay(SEQUENCE_ID_MAIN_AFTER_MATCH);
    if (m_wkMatch.matchState != MTC_MATCH_STATE_AFTER_OUTOFPLAY) return;
    if (m_wkMatch.outofplayInfo.outofplayID == MTC_OUTOFPLAY_TIMEUP) return endPlay(SEQUENCE_ID_MAIN_HALFTIME);

    bool wasReplay = IsMatchPlayModeReplay();
    switchMatchPlayMode();
    if (IsMatchPlayModeReplay()) {
        if (!wasReplay) startReplay();
        return;
    }

    const MTC_OutOfPlayInfo& stop = m_hist_manager.getNextOutOfPlayInfo();  // why play has stopped
    // Only whoever has got a red card is sent off.
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        m_teams[team].sendOff(stop, m_wkMatch.getCurrentPositionSide(team));
    ReqRestart();  // asks for the step after which play has stopped, so it comes before the steps are dropped
    restartPrecalc();
    if (wasReplay) OnReplayEnd();
    restart();
}

void MatchManager_Core::endPlay(SEQUENCE_ID next) {
    if (next == SEQUENCE_ID_MAIN_AFTER_MATCH) m_wkMatch.speed = MTC_MATCH_SPEED_NORMAL;  // for the scenes after the match
    changeSequenceRequest(next);
    OnMatchModeChange();
}

void MatchManager_Core::restartPrecalc() {
    m_playset_player_core->cleanup();
    int last = m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_CALC).getCurrentStep();
    m_hist_manager.restart(HistoryDataLoader::GetCachedHistory(last + 1));
    calcHistory();
}

// Keeps at least three steps waiting. The last of them has the ball in its scene, since a kick must know where it is going. Steps
// after the next stop of play are not fetched yet.
void MatchManager_Core::calcHistory() {
    if (IsMatchPlayModeReplay()) return;
    HistoryRing& ring = currentRing();
    auto hasRoom = [&] { return m_hist_manager.getCurrentUsedHistoryPlayInfoNum() < HistoryRing::kSize; };
    auto needsMore = [&] { return m_hist_manager.waitingNum() < 3 || !ring.getLatestHistory()->isBallInScene(); };

    while (!ring.getOutOfPlayFlag() && needsMore() && hasRoom()) {
        auto step = HistoryDataLoader::GetCachedHistory(ring.getCurrentStep() + 1);
        if (!step) return;
        m_hist_manager.store(*step);
        queueStep(*step);
        chargeRuns(*step);
    }
}

// Running costs stamina. Whoever takes part in the scene of a step runs for nothing.
void MatchManager_Core::chargeRuns(const PALVO_MatchHistory& step) {
    const PlaysetActorAssign& actors = step.playsetResult.actorAssign;
    for (MTC_POSITION_SIDE side : {MTC_POSITION_SIDE_LEFT, MTC_POSITION_SIDE_RIGHT})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            MTC_MatchPlayerIndex player = {side, ridx};
            PLAYER_DATA* data = GetPlayerData_Ridx(step.matchContext.teamSide[side], ridx);
            if (!data || std::ranges::count(actors, player)) continue;
            const auto& way = step.player(player);
            data->addRunDist((way.end.posG - way.start.posG).length());
        }
}

void MatchManager_Core::queueStep(const PALVO_MatchHistory& step) {
    constexpr int kNoScene = -1;
    int handle = step.hasPlayset() ? m_playset_player_core->addPlayList(step) : kNoScene;
    m_hist_manager.queueHistoryPlayInfo(getCurrentHistoryBufferSourceID(), step.step(), handle);
}

void MatchManager_Core::restart() {
    DisableOffsideLine();
    m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_REPLAY).forget();
    m_replayCountThisOop = 0;
    m_wkMatch.restart(m_hist_manager.getRestartInfo());

    const HistoryRing& ring = currentRing();
    if (auto first = ring.findHistoryWithStep(ring.getOldestStep())) {
        UpdateHpInfo(*first, HISTORY_BUFFER_SOURCE_ID_CALC);
        placeActors(m_wkMatch.frame_count, *first, AT_BEGINNING, m_wkMatch.restartInfo.ballPos);
    }

    m_last_blh_side = m_last_blh_ridx = -1;  // nobody has had the ball yet
    m_startwait = m_playset_player_core->isLoading();
    m_broadcasting.setBroadcastingHeal();
    m_broadcasting.setBroadcastingHP();
}

void MatchManager_Core::startReplay() {
    m_last_blh_side = m_last_blh_ridx = -1;
    const HistoryRing& ring = currentRing();
    int first = firstReplayStep();
    for (int step = first; step <= ring.getCurrentStep(); ++step) queueStep(*ring.findHistoryWithStep(step));

    OnBeforeReplayStart();
    m_wkMatch.replayCount = 0;  // frames
    const PALVO_MatchHistory& begin = *ring.findHistoryWithStep(first);
    placeActors(0, begin, AT_END, begin.objectPosInfoSet.ball.end.posG);  // only the end of the first step is shown
    m_startwait = m_playset_player_core->isLoading();
}

// A replay shows at least so many seconds, up to the moment at which play stopped.
static float replaySeconds(MTC_OUTOFPLAY_ID kind) {
    bool isBehindGoalLine = kind >= MTC_OUTOFPLAY_GOAL_HOME && kind <= MTC_OUTOFPLAY_GOALLINE_GK_R;
    if (isBehindGoalLine) return 4;
    if (kind == MTC_OUTOFPLAY_OFFSIDE) return 3;
    return IS_OUTOFPLAY_FOUL(kind) ? 2 : 0.1f;  // after anything else, the last scene alone
}

// Goes back to a step with the ball in its scene; after an offside, at least to the one at whose end the pass is kicked.
int MatchManager_Core::firstReplayStep() const {
    const HistoryRing& ring = m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_REPLAY);
    float wanted = MTC_SECOND(replaySeconds(m_wkMatch.outofplayInfo.outofplayID));
    auto kick = ring.findHistoryForOffsideKick();

    int first = ring.getOldestStep();
    float shown = 0;  // how long all steps after this one last
    for (int step = ring.getCurrentStep(); step >= ring.getOldestStep(); --step) {
        const PALVO_MatchHistory& history = *ring.findHistoryWithStep(step);
        if (history.isBallInScene()) first = step;
        if (first == step && shown >= wanted && (!kick || step < kick->step())) break;
        shown += history.playTime();
    }
    return first;
}

void MatchManager_Core::placeActors(float frame, const PALVO_MatchHistory& step, PLACES_OF_STEP places, Vec3 ball) {
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            if (!m_teams[team].isInPitch(ridx)) continue;
            const MTC_ObjectPosInfo_Player& player = step.player({m_wkMatch.getCurrentPositionSide(team), ridx});
            const MTC_ObjectPosInfoBase& place = places == AT_END ? player.end : player.start;
            m_wkPlayers[team][ridx].restart(frame, place.posG, place.oriG);
        }
    m_wkBall.restart(frame, {ball.x, std::max(ball.y, Pitch::kBallRadius), ball.z});
}

// ---- Modes, time and pauses

void MatchManager_Core::setMatchPlayMode(MTC_MATCH_PLAY_MODE mode) {
    if (mode == m_matchPlayMode) return;
    m_matchPlayMode = mode;
    m_reqForceEndReplay = false;
    if (mode == MTC_MATCH_PLAY_MODE_REPLAY) ++m_replayCountThisOop;
    m_playset_player_core->cleanup();
    m_hist_manager.clearHistoryPlayInfo();
}

bool MatchManager_Core::isWaitingForReplayEnd() const {
    return IsMatchPlayModeReplay() && !m_reqForceEndReplay && !m_hist_manager.hasPlayedAll();
}

void MatchManager_Core::ResetTimescale() {
    if (auto options = Palvo::Option::Manager::Instance()) MATCH_DRAW_FPS = options->FrameRateMatch() == 60 ? 60 : 30;
    Clock::SetTargetFrameRate(MATCH_DRAW_FPS);
    Clock::SetTimeScale(1);
}

int MatchManager_Core::GetMatchSpeedRate_Ext(MTC_MATCH_SPEED speed) {
    // By MTC_MATCH_SPEED. With 999 steps a frame, the match is over at once.
    constexpr int steps[] = {1, 3, 7, 999, 20, 42};
    return steps[speed];
}

bool MatchManager_Core::isMatchEndEnable() const {
    return !HistoryDataLoader::GetCachedHistory(m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_CALC).getCurrentStep() + 1);
}

bool MatchManager_Core::IsPkMatchPhase() const { return IS_PKMATCH_MATCH_PHASE(m_wkMatch.clock.phase); }

bool MatchManager_Core::m_is_pause() const {
    return m_is_pause_event_scene || m_is_pause_text_anim || m_is_pause_slow_effect || m_is_pause_offside_line ||
           m_is_pause_menu || m_is_pause_game_plan || m_is_pause_substitution || m_is_pause_formation_combo ||
           m_is_pause_digest_change || m_is_pause_debug || m_is_pause_tutorial || m_is_pause_outofplay_waittime > 0;
}

void MatchManager_Core::ForceEndPause() {
    m_is_pause_event_scene = m_is_pause_text_anim = m_is_pause_slow_effect = m_is_pause_offside_line = m_is_pause_menu = false;
    m_is_pause_game_plan = m_is_pause_formation_combo = m_is_pause_digest_change = m_is_pause_debug = m_is_pause_tutorial = false;
    m_is_pause_outofplay_waittime = 0;
    m_pause_frame = 0;
}

void MatchManager_Core::SetPauseFrame(int frames) {
    m_pause_frame = frames;
    m_is_pause_slow_effect = frames > 0;
}

void MatchManager_Core::ExePauseFrame() {
    if (m_pause_frame > 0) SetPauseFrame(m_pause_frame - 1);
}
