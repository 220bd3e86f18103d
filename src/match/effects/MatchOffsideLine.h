#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"
#include "matchcore/Codes.h"

#include <span>

class Line;

// Lies across the pitch in the replay of an offside: yellow, and red from the moment of the pass.
class MatchOffsideLine : public Component {
public:
    // Where the last defender but one stands, of these places along the pitch; never beyond the halfway line.
    static float LineOf(std::span<const float> defenders, MTC_POSITION_SIDE side);

    void SetLinePositionZ(float pos_z);
    void ResetColor();  // and forgets who waits
    void StartColorChange(int chg_frame, int wait_frame, const Callback<>& on_finish);

    void OnCreate() override;

private:
    void SetGreenColor(float green);
    Routine changeColor(int chg_frame, int wait_frame, Callback<> on_finish);

    Handle<Line> m_tgt_marker_line;
    float m_current_pos = 0;
};
