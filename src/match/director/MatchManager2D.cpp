#include "match/director/MatchManager2D.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "match/Match2D.h"
#include "match/effects/MatchEffect.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/MainPanel.h"
#include "match/hud/PausePanel.h"
#include "match/hud/PkMatch.h"
#include "matchcore/Predicates.h"
#include "matchcore/ReplayConversion.h"
#include "model/ext/Clubs.h"
#include "ui/AbName.h"

using namespace Palvo;
using enum se_match;
using Combos = FormationComboHistStep;

static constexpr float kHighlightShown = 2;  // seconds

Routine MatchManager2D::InitMatchLoad(int skip_step) {
    logInfo("#### Match2D LOAD START ####");
    co_await MatchInfoRequest();
    if (!m_res_init_param) co_return;

    // Until here, the request showed a busy sign of its own in the same place.
    m_ui_ctrl->CenterLoadMark();
    m_ui_ctrl->SetActiveLoadMark(true);

    logInfo("#### Match2D LOAD START2 ####");
    SetupMatchInfo(*m_res_init_param);
    co_await InitAndLoadMatchSound({.from_3d_match = from_3d_match, .bgm_volume = bgm_volume});
    PlayMatchSE(CTRL_CAMERA_MATCH_2D);  // the stadium sounds as it does from above

    LoadMatch2DUI();
    m_ui_ctrl->m_pause_ui->m_btn_exit->SetActive(false);  // it leads from a match in 3D to this view
    m_ui_ctrl->m_main_ui->m_btn_camera->SetActive(false);
    m_ui_ctrl->m_main_ui->m_btn_match_speed->SetInteractable(false);  // seen, but this view has only one speed
    m_ui_ctrl->SetMatch2D();

    m_2d_ctrl = Match2DController::Create(m_ui_ctrl->node());
    m_2d_ctrl->Load(*this, m_ui_ctrl->colors(), AbName::Match::GetPitch_PitchId(HttpRequest::ExtGetPitchId(m_res_init_param)));

    co_await LoadMatchLogic();
    constexpr bool kFromAbove = true;
    MatchEffect::AddEffectList(kFromAbove);
    co_await MatchEffect::LoadSkillEffects();

    logInfo("#### Match2D LOAD START3 ####");
    m_HistorySkipMode = skip_step > 0;
    MatchInit();
    MainMatchStart();
    getWorkMatch().setMatchSpeed(MTC_MATCH_SPEED_RESULT);  // the speed of the view from above
    SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    if (m_HistorySkipMode) co_await CalcHistorySkip(skip_step);
    m_ui_ctrl->SetActiveLoadMark(false);
    RiseFromBlack();
    co_await Palvo_MatchMain();

    m_2d_ctrl->Disable2DDraw();
    co_await TimeUpPerformance();
    if (IsTrophyPerformance()) co_await WinningPerformance();
    constexpr bool kIsResultReplay = true;
    Palvo_MatchBroadcastingCheck(!kIsResultReplay);  // checks nothing: keeps the commentary for the summary
    m_seconds_to_black = .2f;                        // the pitch is still seen, so it fades
    logInfo("#### Match2D MATCH END ####");
    Palvo_Finalize();
}

Routine MatchManager2D::Palvo_MatchMain() {
    do {
        Palvo_ExecUpdate();
        Palvo_DrawUpdate();
        co_await nextFrame();
    } while (!m_palvo_match_end);
}

void MatchManager2D::Palvo_DrawUpdate() {
    MatchManagerBase::Palvo_DrawUpdate();
    m_2d_ctrl->DrawUpdate();
}

void MatchManager2D::HalfTime() {
    MatchManagerBase::HalfTime();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);  // the next half begins at once
}

void MatchManager2D::OnExecStackList(float frames) {
    if (is_waiting_playset) return;  // commentary and skills wait until the words about the kick-off have gone
    MatchManagerBase::OnExecStackList(frames);
    m_2d_ctrl->ExecSkillEffectCb();
}

// ---- On the markers

void MatchManager2D::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MatchManagerBase::OnHistoryPlayJustStart(step, source);
    if (m_HistorySkipMode) return;
    HttpRequest::SMpMatchZevoriPlay* highlight = GetNextZevoriPlay();
    if (highlight && highlight->st == step.step()) ZevoriStopTimer(convertPlayer(highlight->player));

    // In the order in which the commentary tells of the skills.
    for (HIST_SKILL_SLOT slot : {HIST_SKILL_SLOT::SECOND, HIST_SKILL_SLOT::FIRST}) {
        MTC_MatchPlayerIndex user = MatchHistoryExtensions::GetSkillActorIndexInHistory(step, slot);
        if (MatchHistoryExtensions::isSkillInHistory(step, slot) && user.isValid())
            m_2d_ctrl->SetSkillPlayer(step.matchContext.teamSide[user.pos_side], user.ridx, step.playsetResult.GetPSkill(slot));
    }
}

Routine MatchManager2D::ZevoriStopTimer(MTC_MatchPlayerIndex player) {
    m_is_pause_slow_effect = true;
    m_2d_ctrl->SetZevoriPlayer(getWorkMatch().getCurrentTeamSide(player.pos_side), player.ridx);
    PlayMatchSE(SE_MATCH_ZEVORI_EFFECTIVE_1);
    co_await seconds(kHighlightShown);
    m_is_pause_slow_effect = false;
    m_2d_ctrl->EndZevoriPlayer();
}

void MatchManager2D::execFormationComboIfExist(int step) {
    for (MTC_TEAM_SIDE side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
        Array<int> debuffs(TEAM_DATA::kRegulars);  // of each opponent: a bit for each way in which he is weakened
        for (const Combos& combos : m_res_formation_combo)
            if (combos.hist_step <= step && !combos.is_finish && !m_HistorySkipMode) showAbilities(combos, side, debuffs);

        auto opponents = MTC_TEAM_SIDE(1 - side);
        bool isAnyWeakened = debuffs.find([](int bits) { return bits > 0; });
        if (isAnyWeakened) m_2d_ctrl->PlayDebuffEffect(opponents, debuffs);
    }
    MatchManagerBase::execFormationComboIfExist(step);  // last, since it marks the abilities as finished
}

void MatchManager2D::showAbilities(const Combos& combos, MTC_TEAM_SIDE side, Array<int>& debuffs) {
    for (auto& lane : combos.of(Combos::LANE, side, Combos::ACTIVATE)) m_2d_ctrl->PlayLaneEffect(side, lane.abi_id);
    for (auto& combination : combos.of(Combos::COMBOABI, side, Combos::ACTIVATE))
        m_2d_ctrl->PlayCombinationAbilityEffect(side, GetTeamData(side)->getRidx(combination.pidx));
    for (auto& area : combos.of(Combos::AREA, side, Combos::ACTIVATE)) m_2d_ctrl->PlayAreaEffect(side, area.area_type);

    // These kinds can weaken opponents: view_type_list tells whom, and how. Lanes do so besides their effect above.
    for (Combos::Kind kind : {Combos::CAP, Combos::LANE, Combos::OFKM, Combos::DFKM, Combos::NORMAL})
        for (auto& ability : combos.of(kind, side, Combos::ACTIVATE))
            for (int ridx = 0; ridx < debuffs.size(); ++ridx) debuffs[ridx] |= ability.view_type_list.get(ridx);
}

// ---- Words and sound

void MatchManager2D::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    MatchManagerBase::OnInplayToOutofPlay(info);
    bool isTold = IS_PKMATCH_MATCH_PHASE(info.clock.phase);  // the base class tells of the shoot-out itself
    if (!m_HistorySkipMode && !isTold) OutofPlayTextAnim(info);
}

void MatchManager2D::OutofPlayTextAnim(const MTC_OutOfPlayInfo& info) {
    if (IS_OUTOFPLAY_GOAL(info.outofplayID) && in_goal) {  // the ball was seen in the net
        // A goal in a shoot-out names no side, so only a crowd without a favourite cheers.
        MTC_TEAM_SIDE scorers = info.outofplayID == MTC_OUTOFPLAY_GOAL_HOME   ? MTC_TEAM_SIDE_HOME
                                : info.outofplayID == MTC_OUTOFPLAY_GOAL_AWAY ? MTC_TEAM_SIDE_AWAY
                                                                              : MTC_TEAM_SIDE_INVALID;
        PlayMatchCheerSEOfSide(scorers, SE_MATCH_CHEER_GOAL, SE_MATCH_CHEER_GOAL_NEU);
        PlayMatchSE(SE_MATCH_REFEREE_5_2);
    }

    if (IS_OUTOFPLAY_FOUL(info.outofplayID)) {
        MTC_TEAM_SIDE offenders = getWorkMatch().getCurrentTeamSide(info.foulPlayer.pos_side);
        PlayMatchCheerSEOfSide(offenders, SE_MATCH_CHEER_FOUL, SE_MATCH_CHEER_FOUL_NEU);  // the crowd's answer to their foul
    }

    MatchManagerBase::OutofPlayTextAnim(info);
}

// The whistle for a restart has a sound of its own here.
void MatchManager2D::PlayMatchSE(se_match se) {
    MatchManagerBase::PlayMatchSE(se == SE_MATCH_REFEREE_1 ? SE_MATCH_REFEREE_5_1 : se);
}
