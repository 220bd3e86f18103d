/*
 * Prints the state of a running match over its HUD and adds a panel of developer controls.
 * Create() hangs both under the HUD's node and ties their buttons to the match, its sound and its
 * cameras. From then on OnFrame() rebuilds the whole text through Describe(), which reads the
 * history manager and the playset player anew and keeps nothing between frames. The pause flag
 * lives in the match: the button flips it and OnFrame() reads it back for the button's sign. Apart
 * from this, DummyResponse() fills a match header with two made-up teams.
 */
#include "match/director/MatchDebugOverlay.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "engine/ui/Kit.h"
#include "framework/NativePlugin.h"
#include "match/camera/MatchCameras.h"
#include "match/director/MatchManager.h"
#include "match/hud/DebugPanel.h"
#include "match/sound/MatchSoundController.h"
#include "match/stadium/MatchStadium.h"
#include "matchcore/NamedEnum.h"

using namespace engine::kit;
using namespace Palvo::HttpRequest;

namespace {

// The names of the values of each enum, from -1 on.
constexpr const char* kOutOfPlay =
    "NONE, MATCHSTART, TIMEUP, GOAL_HOME, GOAL_AWAY, GOALLINE_CK_L, GOALLINE_CK_R, GOALLINE_GK_L, GOALLINE_GK_R, TOUCHLINE, "
    "FOUL_FK, FOUL_PK, OFFSIDE, PKMATCH_GOAL, PKMATCH_FAIL";
constexpr const char* kRestarts = "NONE, KICKOFF, THROWIN, CORNERKICK, GOALKICK, FREEKICK, PENALTYKICK, MATCHEND";
constexpr const char* kResults = "INVALID, BIG_SUCCESS, SUCCESS, FAILURE, BIG_FAILURE";
// The order has to follow the role numbers, since describeScene() looks names up by its loop
// index: -1 gives INVALID, 0 gives BAL and 7 gives SPT.
constexpr const char* kRoles = "INVALID, BAL, BLH, PSR, GKP, BM1, PM1, DFS, SPT";

String describeSteps(const MatchHistoryManager& history) {
    String text = "";
    for (int i = 0; i < history.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = history.getHistoryPlayInfo(i);
        if (info.state == HistoryPlayInfo::STATE_READY) continue;
        // Whatever is neither READY nor PLAYING is printed as AFTER, so a state added later would
        // show up under that name too.
        text += Format::text("[{0}] : |  {1}|{2} | b = {3}\n", info.historyStep,
            info.state == HistoryPlayInfo::STATE_PLAYING ? "PLAYING" : "AFTER", info.histTime,
            history.stepOf(info).beforeSceneTime());
    }
    return text;
}

String describeScene(int index, const MatchManager::PlaysetEntry& entry) {
    // There may be no scene for this id; the line is then printed with an empty name.
    const SceneInfoData* scene = HistoryDataLoader::SceneInfoTbl(entry.result_data_id);
    String text = Format::text("[{0}] : PS[{1}] RS[{2}] SN[{3}]   {4}|{5}|  {6}\n", index, entry.playsetID,
        nameIn(kResults, int(entry.resultID)), entry.result_data_id, scene ? scene->stem : String(""),
        entry.playing ? "MODE_PLAY_EXEC" : "MODE_PLAY_WAIT", entry.playframe);
    // Roles are listed only for a scene that is playing; a waiting one keeps to its single line.
    if (!entry.playing) return text;

    for (int role = 0; role < kActorTypes; ++role)
        if (entry.ActorAssignFlag[role])
            text += Format::text("          > [ {0} ] {1} : {2} | {3} \n", nameIn(kRoles, role),
                int(entry.actorAssign[role].pos_side), entry.actorAssign[role].ridx,
                entry.actorPlayEnd[role] ? "End" : "Playing");
    return text;
}

// The camera's own mode serves as the memory of this switch. From any other mode it goes to the
// top camera, and from there to the long one, so a different mode used before isn't restored.
void toggleTopCamera(MatchCameras& cameras) {
    if (cameras.m_SystemMode == MatchCameras::UnchangeableCamera)
        cameras.ChangeCameraSystemMode(MatchCameras::ConstantCamera, CAMERA_TYPE::CONSTANT_LONG);
    else cameras.ChangeCameraSystemMode(MatchCameras::UnchangeableCamera, CAMERA_TYPE::CONSTANT_TOP);
}

// The numbers derive from the side to keep the two teams apart: side 0 gets user 1111111, team
// 10001301 and models 1, side 1 gets 2222222, 10001302 and models 2.
Ref<SMpTeamInfo> dummyTeam(int side) {
    constexpr int kPlayers = 30;
    auto team = New<SMpTeamInfo>();
    team->team_side = side;
    team->user_id = 1111111 * (side + 1);
    team->npc_team_id = 10001301 + side;
    team->team_edit = New<SMpTeamEditInfo>();
    for (int i = 0; i < kPlayers; ++i) {
        auto player = New<SMpPlayerInfo>();
        player->pos_idx = i;
        auto look = player->edit_info = New<SMpPlayerEditInfo>();
        look->body_model_id = look->face_model_id = look->hair_model_id = side + 1;
        team->player_list.add(player);
    }
    return team;
}

}  // namespace

void MatchDebugOverlay::Create(MatchManager& match) {
    Node* hud = &match.m_ui_ctrl->node();
    auto* overlay = CreateFromTemplate<MatchDebugOverlay>("Prefabs/FootballMatch/DebugOverlay", Look::Panel, hud);
    // OnFrame() uses this without a check, so it must be set before the first frame.
    overlay->mMatch = &match;
    overlay->m_dbg_pause_btn->onClick = bind(&match, [&match] { match.m_is_pause_debug = !match.m_is_pause_debug; });

    auto* panel = CreateFromTemplate<MatchUIDebugPanel>("Prefabs/FootballMatch/DebugPanel", Look::Panel, hud);
    panel->DrawTxtRandomSvSeed(match.m_res_init_param->rand_seed);
    match.m_sound_ctrl->m_dbg_panel = panel;

    panel->InputFieldCheer->onEndEdit = bind(&match, [&match](const String& text) { match.m_sound_ctrl->SetCheerDebug(text); });
    panel->InputFieldCheer->SetActive(MatchUIDebugPanel::m_match_dbg_sound_draw);
    panel->m_btn_seed->onClick = bind(panel, &MatchUIDebugPanel::SetRandSeedOnOff);
    panel->m_btn_cheer->onClick = bind(panel, &MatchUIDebugPanel::SetInputCheerOnOff);

    // Shows the button for the camera from above. In a digest there is none, since that changes to this camera by itself.
    panel->SetTopCamMode(!match.IsDigestOn());
    panel->btnCameraChangeTop->onClick = bind(&match, [&match] { toggleTopCamera(match.cameras()); });
}

String MatchDebugOverlay::Describe(MatchManager& match) {
    if (match.m_startwait) return "";
    const MatchHistoryManager& history = match.getHistManager();
    String text = Format::text("MODE : {0}\n\nOUT OF PLAY : {1}\n\nRESTART : {2}\n\nHISTORY BUFFER :\n{3}\nPLAYSET ENTRY :\n",
        match.IsMatchPlayModeReplay() ? "<color=#ffff00>REPLAY</color>" : "<color=#00ff00>REALTIME</color>",
        nameIn(kOutOfPlay, history.getNextOutOfPlayInfo().outofplayID), nameIn(kRestarts, history.getRestartInfo().restartID),
        describeSteps(history));
    // The index also counts unused entries, so the number printed is the entry's place in the
    // player's list and stays the same while others come and go.
    for (int index = 0; auto& entry : match.getPlaysetPlayer().entries()) {
        if (entry.used) text += describeScene(index, entry);
        ++index;
    }
    return text;
}

void MatchDebugOverlay::OnFrame() {
    m_txt_state->SetText(Describe(*mMatch));
    m_dbg_pause_btn->SetText(mMatch->m_is_pause_debug ? "＝" : "▲");  // what the match does: "＝" it waits, "▲" it goes on
}

Ref<SMpMatchHeader> MatchDebugOverlay::DummyResponse() {
    auto header = New<SMpMatchHeader>();
    header->stadium_id = 5;
    header->team_home = dummyTeam(MTC_TEAM_SIDE_HOME);
    header->team_away = dummyTeam(MTC_TEAM_SIDE_AWAY);
    return header;
}

void MatchDebugOverlay::Prinf_Memory(const String& label) {
    logInfo("<color=red>### ", label, " ### : ", RORUR::Common::NativePlugin::Memory::UseMemory() / 1024, "\n</color>");
}

String MatchDebugOverlay::DbgStadiumChange() {
    // The value runs 0, 1, -1, 0 and so never leaves -1 to 1. Only 0 shows the stadium, which is
    // why two calls in a row return "[OFF]".
    stadium = stadium >= 1 ? -1 : stadium + 1;
    mMatch->stadium().SetActive(stadium == 0);
    return stadium == 0 ? "[005]" : "[OFF]";
}

// ---- Looks

void MatchDebugOverlay::Dress() {
    dock(*m_txt_state.node(), {0, .5f}, {12, -260}, {726, 600});
    // Aligned to the top, the first lines stay put while the lists of steps and scenes below them
    // grow and shrink.
    say(m_txt_state, 16, kWhite, TextAlign::UpperLeft, kRegular);
    dock(*m_dbg_pause_btn.node(), {1, 1}, {-16, -170}, {76, 76});
}
