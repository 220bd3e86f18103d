/*
 * Draws a line across the pitch at a given z and fades it from yellow to red. Colour and position
 * share one marker, made in OnCreate(), so that has to run first. Each colour change also sets the
 * points again at the last z.
 */
#include "match/effects/MatchOffsideLine.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/space/Trail.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

static constexpr float kWidth = .3f, kHeight = .05f;

// Tracks the two greatest depths towards the defenders' own goal: for the right side, 30, 45, 20
// give 30. Both start at the halfway line, so fewer than two men behind it give 0.
float MatchOffsideLine::LineOf(std::span<const float> defenders, MTC_POSITION_SIDE side) {
    float back = side == MTC_POSITION_SIDE_RIGHT ? 1 : -1, deepest = 0, line = 0;
    for (float z : defenders) {
        // Comes before deepest is updated, or a man would be compared with himself.
        line = std::max(line, std::min(z * back, deepest));
        deepest = std::max(deepest, z * back);
    }
    return line * back;
}

void MatchOffsideLine::OnCreate() {
    m_tgt_marker_line = node().AddComponent<Line>();
    m_tgt_marker_line->startWidth = m_tgt_marker_line->endWidth = kWidth;
    ResetColor();
}

void MatchOffsideLine::SetLinePositionZ(float pos_z) {
    m_current_pos = pos_z;
    m_tgt_marker_line->SetPoints({{-Pitch::PALVO_PITCH_X, kHeight, pos_z}, {Pitch::PALVO_PITCH_X, kHeight, pos_z}});
}

void MatchOffsideLine::SetGreenColor(float green) {
    m_tgt_marker_line->startColor = m_tgt_marker_line->endColor = {1, green, 0, 1};
    SetLinePositionZ(m_current_pos);
}

void MatchOffsideLine::ResetColor() {
    // A change cut short here never calls its on_finish.
    StopAllRoutines();
    SetGreenColor(1);
}

void MatchOffsideLine::StartColorChange(int chg_frame, int wait_frame, const Callback<>& on_finish) {
    StopAllRoutines();
    changeColor(std::max(chg_frame, 1), std::max(wait_frame, chg_frame), on_finish);
}

Routine MatchOffsideLine::changeColor(int chg_frame, int wait_frame, Callback<> on_finish) {
    for (float frames = 0; frames < float(wait_frame); frames += MTC_SECOND(Clock::deltaTime())) {
        // With 7 and 60, green reaches 0 at frame 7, and the line stays red until frame 60.
        SetGreenColor(std::max(1 - frames / float(chg_frame), 0.f));
        co_await nextFrame();
    }
    on_finish();
}
