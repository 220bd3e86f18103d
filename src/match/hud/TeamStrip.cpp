#include "match/hud/TeamStrip.h"

#include "engine/ui/Kit.h"

WIDGET(MatchUITeamStrip)

constexpr float kFirst = 2 / 3.f;  // the first colour's share of the strip

void MatchUITeamStrip::SetColor(const MatchTeamColors& colors, MTC_TEAM_SIDE side) {
    m_img_color->SetColor(colors.of(side));
    m_img_color_sub->SetColor(colors.subOf(side));
}

// ---- Looks

static void span(Node& part, float from, float to) {
    part.Fill();
    part.SetAnchorMin({from, 0});
    part.SetAnchorMax({to, 1});
}

void MatchUITeamStrip::Dress() {
    using namespace engine::kit;
    span(plate(*m_img_color.node(), kWhite, 0), 0, kFirst);
    span(plate(*m_img_color_sub.node(), kSoft, 0), kFirst, 1);

    const Shape edged = {.border = 1, .borderColor = MatchTeamColors::kEdge};
    m_img_color->SetShape(edged);
    m_img_color_sub->SetShape(edged);
}

void MatchUITeamStrip::Mirror() {
    span(*m_img_color.node(), 1 - kFirst, 1);
    span(*m_img_color_sub.node(), 0, 1 - kFirst);
}
