#pragma once

#include "match/hud/Behaviour.h"
#include "matchcore/MatchWork.h"

class MatchUIBroadcastPanel;
class MatchUIScore;

// What is seen while play goes on: score and clock, the commentary, and the buttons.
class MatchUIMainPanel : public MatchUIBehaviour {
public:
    void SetMatchPhase(const String& match_phase);
    void SetMatchTime(const String& match_time);
    void SetMatchSpeed(MTC_MATCH_SPEED speed);  // the speed that its button shows: one of the first three
    bool IsPauseable() const;                   // whether the panel and its button are there
    void SetOrientation(bool isWide) override;
    void Dress() override;

    ELEMENT(MatchUIScore, m_score_panel);
    ELEMENT(MatchUIBroadcastPanel, m_broadcast_panel);
    ELEMENT(Node, m_top_btn_panel);
    ELEMENT(Button, m_btn_camera);
    ELEMENT(Button, m_btn_match_speed);
    ELEMENT(Button, m_btn_pause);

protected:
    ELEMENT(Label, m_txt_match_phase);
    ELEMENT(Label, m_txt_match_time);
};
