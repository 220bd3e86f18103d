#include "match/hud/MainPanel.h"

#include "engine/ui/Kit.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/Score.h"

WIDGET(MatchUIMainPanel)

using namespace engine::kit;

static constexpr float kInset = 16;                  // from the parts of the panel to the edges of the screen
static constexpr Vec2 kWideCommentary = {718, 156};  // its size on a wide screen
static constexpr float kUprightHeight = 294;         // of the commentary on an upright screen
static const char* const kSpeedIcons[] = {"play", "forward", "fast-forward"};

void MatchUIMainPanel::SetMatchPhase(const String& match_phase) { m_txt_match_phase->SetText(match_phase); }
void MatchUIMainPanel::SetMatchTime(const String& match_time) { m_txt_match_time->SetText(match_time); }

void MatchUIMainPanel::SetMatchSpeed(MTC_MATCH_SPEED speed) {
    if (uint32_t(speed) < std::size(kSpeedIcons)) face(m_btn_match_speed, kSpeedIcons[speed]);
}

bool MatchUIMainPanel::IsPauseable() const {
    return (state() == IN || state() == OUT_TO_IN) && m_btn_pause->running() && m_btn_pause->interactable();
}

// On an upright screen the commentary goes from edge to edge; a wide one has the match beside it.
void MatchUIMainPanel::SetOrientation(bool isWide) {
    Node& commentary = m_broadcast_panel->node();
    commentary.SetAnchorMax({isWide ? 0.f : 1.f, 0});
    commentary.SetSizeDelta(isWide ? kWideCommentary : Vec2{-2 * kInset, kUprightHeight});
}

// ---- Looks

void MatchUIMainPanel::Dress() {
    Node& board = dock(box(node(), "Board"), {0, 1}, {kInset, -kInset});
    plate(board);
    row(board, {.x = 14, .y = 8}, 14);

    Node& clock = column(box(board, "Clock"), {}, -6);
    put(clock, m_txt_match_time, m_txt_match_phase);
    room(clock, {.width = 88});
    put(board, m_score_panel);
    say(m_txt_match_time, 30);
    say(m_txt_match_phase, 18, kSoft);
    row(dock(*m_top_btn_panel.node(), {1, 1}, {-kInset, -kInset}), {}, 10);
    put(*m_top_btn_panel.node(), m_btn_camera, m_btn_match_speed, m_btn_pause);
    face(m_btn_camera, "video-camera");
    face(m_btn_match_speed, kSpeedIcons[0]);
    face(m_btn_pause, "pause");
    dock(*m_broadcast_panel.node(), {0, 0}, {kInset, kInset}, {kWideCommentary.x, kUprightHeight});
    fades(*m_broadcast_panel.node());
}
