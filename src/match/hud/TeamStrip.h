#pragma once

#include "match/hud/Behaviour.h"

// A strip in both colours of a team. The first one is the wider.
class MatchUITeamStrip : public Component, public OwnLook {
public:
    void SetColor(const MatchTeamColors& colors, MTC_TEAM_SIDE side);
    void Mirror();  // lays the first colour to the right
    void Dress() override;

protected:
    ELEMENT(Image, m_img_color);
    ELEMENT(Image, m_img_color_sub);
};
