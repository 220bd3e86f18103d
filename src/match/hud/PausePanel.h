#pragma once

#include "match/hud/Behaviour.h"

struct TEAM_DATA;
class MatchUIPlayerInfo;
class MatchUIScore;

// While the match waits: both teams, and whether to go on.
class MatchUIPausePanel : public MatchUIBehaviour {
public:
    void Show(bool isActive, bool isAnim = true) override;  // the buttons can't be tapped while the panel closes
    void SetPauseUIPlayerInfo(const TEAM_DATA& home, const TEAM_DATA& away);
    void Dress() override;

    ELEMENT(MatchUIScore, m_teams);
    ELEMENT(Button, m_btn_exit, text("match_common_ui_pause_panel_btn_exit"));
    ELEMENT(Button, m_btn_resume, text("match_common_ui_pause_panel_btn_resume"));

protected:
    ELEMENT(MatchUIPlayerInfo[11], m_player_info_home);
    ELEMENT(MatchUIPlayerInfo[11], m_player_info_away);
};
