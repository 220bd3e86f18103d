/*
 * Joins the panels of the match HUD to the match itself. SetMatch() has to come first: it keeps
 * the match, the team colours and the choice between flags and emblems, which the later calls read
 * without checking. From then on DrawUpdate() copies clock and scores into the panels,
 * SetMatchUIMode() decides which panels are seen, and the calls about players look up their data
 * by side and index before handing it on. Dress() lays everything out hidden, and OnFrame() fits
 * it to the screen again whenever its size changes.
 */
#include "match/hud/MatchUIController.h"

#include "api/ColorDef.h"
#include "api/MasterTeam.h"
#include "api/Replay.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/Formation.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/PausePanel.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "match/hud/PopUps.h"
#include "matchcore/MatchManager_Core.h"
#include "model/ext/Formations.h"
#include "model/ext/Players.h"

using namespace engine::kit;
using namespace Palvo::HttpRequest;
using Palvo::Scenes::Shared::Match::SceneMode;

constexpr int kNoEmblem = -1;

// The side also serves as an index into m_player_name_plate, so other values have to be turned
// away before that.
static bool isTeam(MTC_TEAM_SIDE side) { return side == MTC_TEAM_SIDE_HOME || side == MTC_TEAM_SIDE_AWAY; }

MatchUIController* MatchUIController::Create(Node* parent) {
    return CreateFromTemplate<MatchUIController>("Prefabs/FootballMatch/MatchUI", Look::Panel, parent);
}

void MatchUIController::OnFrame() {
    if (Canvas::screen() != mScreen) fit();
}

// On a wide screen canvas units are smaller. All panels are scaled up there, and have the room of a usual phone on its side.
void MatchUIController::fit() {
    mScreen = Canvas::screen();
    Vec2 usual = Canvas::kUsual;
    bool isWide = mScreen.x > mScreen.y;
    // The smaller ratio wins, so the panels have at least the usual room in both directions. If
    // kUsual were 800 by 1600, a screen of 2000 by 900 would give min(1.25, 1.125) = 1.125, and
    // the node would be about 1778 by 800 units before scaling.
    float scale = isWide ? std::min(mScreen.x / usual.y, mScreen.y / usual.x) : 1;
    // With both anchors on one point, the size delta below is the full size of the node and not a
    // difference from its parent.
    node().SetAnchorMin({.5f, .5f});
    node().SetAnchorMax({.5f, .5f});
    node().SetSizeDelta(mScreen * (1 / scale));
    node().SetLocalScale({scale, scale, 1});
    // Hidden panels are told too, since nothing here tells them the orientation when they are
    // shown later.
    for (auto* panel : node().GetComponentsInChildren<MatchUIBehaviour>(Node::kWithInactive)) panel->SetOrientation(isWide);
}

void MatchUIController::SetMatch2D() {
    // Both flags have to be set before fit(), which makes the panels arrange themselves again.
    m_text_anim->m_is_match_2d = true;
    m_pk_2d->m_is_below_pitch = true;
    fit();  // also moves the board of the shoot-out to its new place
}

// Keeps a pointer to `match`, which must therefore outlive its use here. Both teams need their
// data by now, since it is dereferenced unchecked.
void MatchUIController::SetMatch(MatchManager_Core& match, const SMpMatchHeader& header, SceneMode sceneMode, int difficulty) {
    // `which` picks one of the two uniform colours. A team that is missing, or has no team_edit,
    // gets the colour for 0.
    auto color = [](const Ref<SMpTeamInfo>& team, int SMpTeamEditInfo::*which) {
        return ColorDef::GetUniformColor(team && team->team_edit ? team->team_edit.get()->*which : 0);
    };

    mMatch = &match;
    m_sp_national_match = ShowsFlags(sceneMode);
    mColors = {color(header.team_home, &SMpTeamEditInfo::uni_color1), color(header.team_home, &SMpTeamEditInfo::uni_color2),
        color(header.team_away, &SMpTeamEditInfo::uni_color1), color(header.team_away, &SMpTeamEditInfo::uni_color2)};

    const TEAM_DATA& home = *match.GetTeamData(MTC_TEAM_SIDE_HOME);
    const TEAM_DATA& away = *match.GetTeamData(MTC_TEAM_SIDE_AWAY);
    MatchUIScore* const withNames[] = {m_versus_ui->m_teams, m_pause_ui->m_teams};
    for (MatchUIScore* score : withNames) {
        score->SetTeamName(home.team_name, away.team_name);
        score->SetTeamRanking(home.team_rank, away.team_rank);
    }
    // Names and rankings go to two boards only, but colours and emblems to all of them, including
    // those that are still hidden.
    for (auto* score : node().GetComponentsInChildren<MatchUIScore>(Node::kWithInactive)) {
        score->SetTeamColor(mColors);
        score->SetEmblem(home.team_emblem, away.team_emblem, m_sp_national_match);
    }

    // Giving way goes in one direction: the second plate yields to the first, and the skill to
    // both plates.
    m_player_name_plate[1]->KeepClearOf(*m_player_name_plate[0]);
    for (auto& plate : m_player_name_plate) m_skill_2d->KeepClearOf(*plate);

    m_versus_ui->SetRadarChart(home, away);
    for (MatchUITitle* title : {m_versus_ui->m_title.get(), m_score_ui->m_title.get()})
        title->SetMatchInfo(header.match_info, difficulty);

    // A static call: the colours are shared by all item views and not set for each one.
    MatchUIBroadcastItemView::SetTeamColor(mColors);
    m_pk_2d->SetTeamColor(mColors);
    m_pk_2d->SetEmblem(home.team_emblem, away.team_emblem, m_sp_national_match);
    m_substitution->SetTeamColor(mColors);
    m_formation_combo->SetTeamColor(mColors);
}

// Gives kNoEmblem for a side without team data, so callers needn't check the side first.
int MatchUIController::emblemOf(MTC_TEAM_SIDE team) const {
    const TEAM_DATA* data = mMatch->GetTeamData(team);
    return data ? data->team_emblem : kNoEmblem;
}

// ---- While play goes on

void MatchUIController::DrawClock(const MTC_MatchClock& clock) {
    constexpr const char* phases[] = {"1st", "2nd", "Ex1", "Ex2", "PK Home", "PK Away"};
    constexpr int kTicks = 30;              // a second
    // Minutes aren't split into hours: 162000 ticks are 5400 seconds and show as 90:00, 2850 ticks
    // are 95 seconds and show as 1:35.
    int played = int(clock.time) / kTicks;  // seconds
    // As an unsigned number a negative phase becomes a huge one, so this single comparison guards
    // both ends of the table.
    m_main_ui->SetMatchPhase(uint32_t(clock.phase) < std::size(phases) ? phases[clock.phase] : "INVALID");
    m_main_ui->SetMatchTime(Format::text("{0}:{1:D2}", played / 60, played % 60));
}

void MatchUIController::DrawUpdate() {
    const std::array<int, 2>& goals = mMatch->GetNonPkScores();
    const std::array<int, 2>& kicks = mMatch->GetPkScores();
    DrawClock(mMatch->getWorkMatch().clock);

    // Only the pop-up tells the kicks of a shoot-out apart; elsewhere they count as goals.
    MatchUIScore* const withSums[] = {m_main_ui->m_score_panel, m_interval_ui->m_play_score};
    // After 2:1 in play and 4:3 in kicks, these boards show 6:4, while the pop-up below gets 2:1
    // and 4:3 separately.
    for (MatchUIScore* score : withSums) score->SetScore(goals[0] + kicks[0], goals[1] + kicks[1]);
    m_score_ui->m_play_score->SetScore(goals[0], goals[1]);
    if (mMatch->IsPkMatchPhase()) m_score_ui->m_play_score->SetPkScore(kicks[0], kicks[1]);
    m_main_ui->m_broadcast_panel->ChangeBroadDraw(*mMatch);
}

void MatchUIController::SetMatchUIMode(MATCH_UI_MODE mode) {
    // Stored before the early return below, because ShowPlayerEvent() asks later whether this is a
    // shoot-out.
    mMode = mode;
    bool isPlay = mode == MATCH_INPLAY;
    bool isReplay = mode == MATCH_REPLAY;
    bool isShootOut = mode == PK_MATCH;
    bool isTimeUp = mode == TIME_UP;
    bool isStaged = mode == EVENT_SCENE || mode == ZEVORI_PLAY;

    // The board of the shoot-out takes the place of some parts of the main panel; all else stays as it is.
    if (isShootOut) {
        m_pk_2d->Show(true);
        m_main_ui->m_broadcast_panel->HideAtOnce();
        m_main_ui->m_score_panel->SetActive(false);
        m_main_ui->m_btn_camera->SetActive(false);
        return;
    }

    m_ui_touch_2d->SetActive(mode != DISABLE && !isPlay);  // a touch anywhere skips a scene, but not play itself
    m_main_ui->Show(isPlay);
    m_replay_mark->SetActive(isReplay);
    // Each of these closes only in the modes named; in the others it stays as it was. A score
    // pop-up, for example, outlasts the change to an event scene, but not the change to a replay.
    if (isPlay || isReplay) m_score_ui->Hide();
    if (isPlay) m_substitution->Hide();
    if (isPlay || mode == DISABLE || isTimeUp) m_ui_event_2d->Hide();
    if (isTimeUp) m_pk_2d->HideAtOnce();
    if (isTimeUp || isStaged) ClearPlayerNamePlate();
}

void MatchUIController::PlayCameraChangeAnim(int cam_spr) {
    // While a text animation runs, the camera's sign is dropped, not put off until later.
    if (!m_text_anim->isPlaying()) m_cam_chg_anim->Play(MatchUICameraChangeAnim::CAMERA_SPRITE(cam_spr));
}

// ---- Players

void MatchUIController::SetPlayer2dUICamera(Camera* cam) {
    // Kept as well as passed on: what is showing now changes its camera at once, and later calls
    // to Show() get it from here.
    mCamera = cam;
    for (auto& plate : m_player_name_plate) plate->SetCamera(cam);
    m_skill_2d->SetCamera(cam);
}

void MatchUIController::SetPlayerNamePlate(MTC_TEAM_SIDE team_side, Node* model, int ridx) {
    if (!isTeam(team_side)) return;
    const TEAM_DATA& team = *mMatch->GetTeamData(team_side);
    MatchUINamePlate& plate = *m_player_name_plate[team_side];
    // Without a model the plate gets no player either, so `ridx` isn't looked up in that case.
    plate.Show(mCamera.get(), model, model ? team.GetRegularPlayerData(ridx) : nullptr, mColors.of(team_side));
    // The two entries are compared separately, so one player can be key man in attack and in
    // defence at once.
    bool isForAttack = team.key_player_ridx[0] == ridx;
    bool isForDefence = team.key_player_ridx[1] == ridx;
    plate.SetKeyman(isForAttack, isForDefence);
}

void MatchUIController::HidePlayerNamePlate(MTC_TEAM_SIDE team_side) {
    if (isTeam(team_side)) m_player_name_plate[team_side]->SetActive(false);
}

void MatchUIController::ClearPlayerNamePlate() {
    for (auto& plate : m_player_name_plate) plate->SetActive(false);
}

void MatchUIController::SetPlayerSkill2d(
    MTC_TEAM_SIDE team_side, Node* model, int skill_id, int chain_skill_id, bool is1stChain) {
    // A chain_skill_id of 0 means that there is no second skill, and an empty name is passed for
    // it.
    m_skill_2d->Show(mCamera.get(), model, GetSkillName(skill_id), mColors.of(team_side),
        chain_skill_id ? GetSkillName(chain_skill_id) : String(), is1stChain);
}

// The detailed position at which he plays in this match.
static int posOf(const TEAM_DATA& team, const PLAYER_DATA& player) {
    return player.ActualPosiDetail(ExtGetFormationBase(team.formation_id, TEAM_DATA::kRegulars).get());
}

// Does nothing if there is no such player. The panel is filled before ShowAnew(), so that it
// doesn't start with the previous player.
void MatchUIController::ShowPlayerEvent(MTC_TEAM_SIDE team_side, int ridx) {
    const PLAYER_DATA* player = mMatch->GetPlayerData_Ridx(team_side, ridx);
    if (!player) return;
    int position = posOf(*mMatch->GetTeamData(team_side), *player);
    m_ui_event_2d->SetPlayerInfo(*player, position, emblemOf(team_side), m_sp_national_match, mColors, mMode == PK_MATCH);
    m_ui_event_2d->ShowAnew();
}

void MatchUIController::AddSubstitutionInfo(MTC_TEAM_SIDE team_side, int pidx_out, int pidx_in, bool goesInGoal) {
    // These indices are of the pidx kind, unlike the ridx that ShowPlayerEvent() takes; the two
    // have different lookups and mustn't be mixed up. If either player is missing, nothing is
    // added.
    const PLAYER_DATA* out = mMatch->GetPlayerData_Pidx(team_side, pidx_out);
    const PLAYER_DATA* in = mMatch->GetPlayerData_Pidx(team_side, pidx_in);
    if (!out || !in) return;
    const TEAM_DATA& team = *mMatch->GetTeamData(team_side);
    constexpr int kGoalkeeper = 1;
    // The player who leaves is shown at his place in the formation, the one who comes on at the
    // position that suits him, unless he goes in goal.
    int positionIn = goesInGoal ? kGoalkeeper : in->suitable_posi_detail;
    m_substitution->AddSubstitutionInfo(team.team_emblem, m_sp_national_match, *out, posOf(team, *out), *in, positionIn);
}

// `on_blacktime` is taken by value because the routine still needs it after several frames. It
// runs once the interlude covers the screen, which is the moment to change what lies behind. The
// routine itself ends only when the interlude is over, and the controller has to live until then.
Routine MatchUIController::ExecTransition(Callback<> on_blacktime, MTC_TEAM_SIDE team_side) {
    while (m_interlude->isPlaying()) co_await nextFrame();
    m_interlude->SetTeamInfo(mColors.of(team_side), emblemOf(team_side), m_sp_national_match);
    m_interlude->StartAnim();
    co_await until([this] { return m_interlude->hasCovered(); });
    on_blacktime();
    co_await until([this] { return !m_interlude->isPlaying(); });
}

// ---- Looks

// Not by pin(), which would take the mark's size away.
void MatchUIController::CenterLoadMark() {
    constexpr Vec2 kMiddle = {.5f, .5f};
    m_loading_mark->SetAnchorMin(kMiddle);
    m_loading_mark->SetAnchorMax(kMiddle);
    m_loading_mark->SetPivot(kMiddle);
    // Dress() put the mark 20 units below the upper edge. Left in place, that offset would now
    // keep it 20 units below the middle.
    m_loading_mark->SetAnchoredPosition({});
}

void MatchUIController::Dress() {
    // This loop comes first because it treats all children alike; the lines after it give some of
    // them another place or switch them on again, which Fill() and SetActive(false) would undo.
    for (auto& child : node().children()) {
        child->Fill();
        // Only direct children are reached here. The commentary lies deeper, and
        // MatchUIMainPanel::Dress() gives it its own fade.
        if (child->GetComponent<MatchUIBehaviour>()) fades(*child);
        child->SetActive(false);
    }
    m_formation_combo.node()->SetActive(true);  // it is empty until there are names to show
    fades(dock(*m_player_entry_ui.node(), {.5f, 0}, {0, 60}, {320, 76}));

    Node& mark = dock(*m_loading_mark.node(), {.5f, 1}, {0, -20});  // above the panels, not on them
    plate(mark);
    row(mark, {.x = 18, .y = 8});
    auto* words = box(mark, "Words").AddComponent<Label>();
    words->SetStyle(text(24, kSoft, kCenter));
    words->SetText(T("common_loading"));

    dock(*m_replay_mark.node(), {0, 1}, {20, -20}, {64, 64});
    // The shape is set as a whole, so the radius has to be given again along with the icon.
    plate(*m_replay_mark.node())
        .GetComponent<Image>()
        ->SetShape({.radius = 14, .icon = "repeat", .iconShare = .55f, .iconColor = kGold});
}
