/*
 * Writes the seed of a match and a running report of its sound into a few labels. Each sound goes
 * through record(), which lists it, waits for its length and then marks it as over, and the list
 * is written anew after both steps. The flag m_match_dbg_sound_draw is read when a text about
 * sound is written, so a change of it shows only with the next such text.
 */
#include "match/hud/DebugPanel.h"

#include "engine/Format.h"
#include "engine/ui/Kit.h"

WIDGET(MatchUIDebugPanel)

using namespace engine::kit;

static constexpr size_t kMostListed = 40;  // sounds

void MatchUIDebugPanel::DrawTxtRandomSvSeed(int64_t seed) { m_txt_sv_randomseed->SetText(Format::text("Log ID : {0}", seed)); }

void MatchUIDebugPanel::SetRandSeedOnOff() { m_txt_sv_randomseed->SetActive(!m_txt_sv_randomseed.node()->active()); }
void MatchUIDebugPanel::SetInputCheerOnOff() { InputFieldCheer->SetActive(!InputFieldCheer.node()->active()); }

void MatchUIDebugPanel::DrawTxtControl(float cheer, float excite, float situation) {
    // The parts are kept even while the sound report is off, so the first call after it is
    // switched on has the latest values. DrawTxtControl(-1, .5f, -1) renews the middle line alone.
    if (cheer >= 0) m_se_control_string[0] = Format::text(" Cheer     : {0}", cheer);
    if (excite >= 0) m_se_control_string[1] = Format::text("\n Excite     : {0}", excite);
    if (situation >= 0) m_se_control_string[2] = Format::text("\n Situation : {0}", situation);
    m_txt_se_control->SetText(
        m_match_dbg_sound_draw ? m_se_control_string[0] + m_se_control_string[1] + m_se_control_string[2] : String(""));
}

void MatchUIDebugPanel::DrawTxtSePlaying(int se_id) {
    float length = 2;  // seconds, for a sound whose own length isn't known
    String name = DebugSeExtensions::GetMatchSeNameFromId(se_id, length);
    constexpr int kFirstCamera = 101, kLastCamera = 108;  // ids of the cues that say from where the stadium is heard
    // Both ends count: 101 and 108 are cameras, 100 and 109 are not. A camera cue gets its own
    // label and is listed like other sounds too.
    bool isCamera = se_id >= kFirstCamera && se_id <= kLastCamera;
    if (isCamera) m_txt_se_camera->SetText(m_match_dbg_sound_draw ? "現在設定されているctrl_camera\n→ " + name : String(""));
    // Nothing here waits for the routine, so several sounds can run out side by side.
    record(name, length);
}

void MatchUIDebugPanel::DrawTxtSePlayingForChant(int se_id) {
    constexpr float kLength = 10;  // seconds
    record(se_id == 0 ? "chant.CHANT_REPEAT" : se_id == 1 ? "chant.CHANT_GOAL" : "error", kLength);
}

Routine MatchUIDebugPanel::record(String name, float length) {
    // Numbers start at 1 and aren't used again, so they identify a sound even if its name is
    // listed twice.
    int index = ++mPlayed;
    m_se_list.push_back({.index = index, .se_name = name, .se_length = length});
    // The 41st sound pushes out the oldest, whether that one is over or not.
    if (m_se_list.size() > kMostListed) m_se_list.erase(m_se_list.begin());
    UpdateSeTxtDraw();
    co_await seconds(length);
    // The sound is looked up by its number, because the list may have moved during the wait. If it
    // has been pushed out meanwhile, nothing matches.
    for (auto& sound : m_se_list)
        if (sound.index == index) sound.is_end = true;
    UpdateSeTxtDraw();
}

void MatchUIDebugPanel::UpdateSeTxtDraw() {
    constexpr int kFirstNumber = 0;
    String list = m_se_list.empty() ? "[Not Exist]" : DebugSeExtensions::GetSeListInfo(m_se_list, kFirstNumber);
    m_txt_se_playing->SetText(m_match_dbg_sound_draw ? "SE Playing : \n" + list : String(""));
}

Routine MatchUIDebugPanel::WaitAndShowTxt(String show_text) {
    m_txt_system->SetText(show_text);
    co_await seconds(1);
    m_txt_system->SetText("");
}

// ---- Looks

void MatchUIDebugPanel::Dress() {
    Node& board = dock(box(node(), "Board"), {0, 1}, {12, -100});
    plate(board, kPlate, 8);
    column(board, {.x = 8, .y = 2}, 2);
    put(row(box(board, "Switches"), {}, 8), m_btn_seed, m_btn_cheer, btnCameraChangeTop);
    face(m_btn_seed, "hashtag");
    face(m_btn_cheer, "volume-up");
    sized(btnCameraChangeTop, 220, 72);
    put(board, m_txt_sv_randomseed, m_txt_se_control, m_txt_se_camera, m_txt_se_playing, m_txt_system, InputFieldCheer);
    for (auto* label : {&m_txt_sv_randomseed, &m_txt_se_control, &m_txt_se_camera, &m_txt_se_playing, &m_txt_system})
        label->node()->GetComponent<Label>()->SetStyle(text(18, kSoft, TextAlign::UpperLeft));
    // Both start hidden; SetInputCheerOnOff() and SetTopCamMode() bring them in. The seed isn't
    // hidden, so its first switch takes it away.
    hide(InputFieldCheer);
    hide(btnCameraChangeTop);
}
