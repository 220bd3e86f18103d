/*
 * Draws the offside line as a flat strip and turns it from yellow to red. StartColorChange() sets
 * two countdowns that OnFrame() runs down side by side, one for the colour and one for the
 * callback. The strip is made in OnCreate(), which must run before the line is moved, shown or
 * coloured.
 */
#include "match/actors/MatchOffsideLine.h"

#include "engine/Clock.h"
#include "engine/space/Mesh.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

#include <algorithm>

constexpr float kHeight = .05f, kHalfWidth = .09f;  // metres

void MatchOffsideLine::OnCreate() {
    m_tgt_marker_line = Node::Create("offside_line", &node(), Node::kInactive);
    auto* renderer = m_tgt_marker_line->AddComponent<MeshRenderer>();
    renderer->mesh = New<engine::Mesh>();
    auto corner = [](float x, float z) { return engine::Mesh::Vertex{{x * Pitch::PALVO_PITCH_X, 0, z * kHalfWidth}, {0, 1, 0}}; };
    renderer->mesh->addQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));

    renderer->materials = {New<Material>()};
    renderer->materials[0]->shader = "unlit";
    // Needs the material made just above, since it paints that yellow.
    ResetColor();
}

void MatchOffsideLine::SetLinePositionZ(float pos_z) { m_tgt_marker_line->SetPosition({0, kHeight, pos_z}); }
void MatchOffsideLine::SetSctive(bool isActive) { m_tgt_marker_line->SetActive(isActive); }

void MatchOffsideLine::ResetColor() {
    m_color_frame_remain = m_wait_frame_remain = 0;
    // A callback that is still waiting is dropped, not called.
    m_on_finish = {};
    SetGreenColor(1);
}

void MatchOffsideLine::SetGreenColor(float green) {
    m_tgt_marker_line->GetComponent<MeshRenderer>()->materials[0]->SetColor("_Color", {1, green, 0, 1});
}

void MatchOffsideLine::StartColorChange(int chg_frame, int wait_frame, const Callback<>& on_finish) {
    m_COLOR_CHG_TIME = m_color_frame_remain = float(chg_frame);
    // At least as long as the change of colour, so the callback never comes before the line is
    // red. With 7 and 20 it comes after 20 frames, with 7 and 3 after 7.
    m_wait_frame_remain = float(std::max(wait_frame, chg_frame));
    m_on_finish = on_finish;
}

void MatchOffsideLine::OnFrame() {
    float frames = MTC_SECOND(Clock::deltaTime());
    if (IsColorChanging()) {
        m_color_frame_remain = std::max(m_color_frame_remain - frames, 0.f);
        // After 3 of 7 frames, green is 4 / 7, about .57. A change of 0 frames never gets here, so
        // nothing is divided by 0.
        SetGreenColor(m_color_frame_remain / m_COLOR_CHG_TIME);
    }
    if (!IsWaiting()) return;
    m_wait_frame_remain -= frames;
    // Reached only in the frame in which the wait runs out, so one start gives one call.
    if (!IsWaiting()) m_on_finish();
}
