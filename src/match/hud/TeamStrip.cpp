#include "match/hud/TeamStrip.h"

#include "engine/ui/Kit.h"

WIDGET(MatchUITeamStrip)

constexpr float kFirst = 2 / 3.f;  // the first colour's share of the strip

void MatchUITeamStrip::SetColor(const MatchTeamColors& colors, MTC_TEAM_SIDE side) {
    m_img_color->SetColor(colors.of(side));
    m_img_color_sub->SetColor(colors.subOf(side));
}

// ---- Looks

// Lays a part from one share of the strip's width to another. Around both parts, a thin edge of the strip itself stays in sight.
// An edge around each of them would leave too little of the second colour.
static void span(Node& part, float from, float to) {
    constexpr float kEdge = 1;
    part.SetAnchorMin({from, 0});
    part.SetAnchorMax({to, 1});
    part.SetOffsetMin({from == 0 ? kEdge : 0, kEdge});
    part.SetOffsetMax({to == 1 ? -kEdge : 0, -kEdge});
}

void MatchUITeamStrip::Dress() {
    using namespace engine::kit;
    plate(node(), kTeamEdge, 0);
    span(plate(*m_img_color.node(), kWhite, 0), 0, kFirst);
    span(plate(*m_img_color_sub.node(), kSoft, 0), kFirst, 1);
}

void MatchUITeamStrip::Mirror() {
    span(*m_img_color.node(), 1 - kFirst, 1);
    span(*m_img_color_sub.node(), 0, 1 - kFirst);
}
