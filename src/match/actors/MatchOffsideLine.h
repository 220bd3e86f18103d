#pragma once

#include "engine/Callback.h"
#include "engine/Node.h"

// The line across the pitch in the replay of an offside: yellow, then red. Frames are thirtieths of a second.
class MatchOffsideLine : public Component {
public:
    void SetLinePositionZ(float pos_z);
    void SetSctive(bool isActive);
    bool IsActive() const { return m_tgt_marker_line && m_tgt_marker_line->active(); }
    void ResetColor();
    void SetGreenColor(float green);
    // Calls back after the longer of the two times; never when both are 0.
    void StartColorChange(int chg_frame, int wait_frame, const Callback<>& on_finish);
    bool IsColorChanging() const { return m_color_frame_remain > 0; }
    bool IsWaiting() const { return m_wait_frame_remain > 0; }

    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<Node> m_tgt_marker_line;
    Callback<> m_on_finish;
    float m_COLOR_CHG_TIME = 7;      // frames that the change of colour takes in all
    float m_color_frame_remain = 0;  // frames until it is red
    float m_wait_frame_remain = 0;   // frames until m_on_finish is called
};
