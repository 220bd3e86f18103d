#pragma once

// The panels that are shown while nobody plays: before the match, after a goal, in a break and at the end.
#include "match/hud/NextButton.h"
#include "match/hud/Score.h"

namespace Palvo::Scenes::Organization {
class EvalRader;
}
namespace Palvo::HttpRequest {
struct SMpMatchInterval;
struct SMpMatchIntervalDetail;
}  // namespace Palvo::HttpRequest
struct TEAM_DATA;

// What a match is played for, and how hard it is.
class MatchUITitle : public Component, public OwnLook {
public:
    void SetMatchInfo(const String& info, int difficulty);  // `difficulty`: that of an arena, from 1 on; else 0
    void Dress() override;

protected:
    ELEMENT(Label, m_txt_match_info);
    ELEMENT(Label, m_txt_difficulty);
};

// Shows the score after a goal, and at the end of the match.
class MatchUIPopupScore : public MatchUIBehaviour {
public:
    void ShowFor(float seconds);           // tells the score alone, and disappears by itself
    void ShowWithTitleFor(float seconds);  // also tells what the match was played for
    void SetOrientation(bool isWide) override;
    void Dress() override;

    ELEMENT(MatchUITitle, m_title);
    ELEMENT(MatchUILargeScore, m_play_score);

protected:
    ELEMENT(Node, m_board);
};

// Between two phases: what both teams have done.
class MatchUIPhaseInterval : public MatchUIBehaviour {
public:
    void SetIntervalInfo(const Palvo::HttpRequest::SMpMatchInterval* data);  // without data, all numbers are 0
    void Show(bool isActive, bool isAnim = true) override;
    void Dress() override;
    Callback<> onResume;  // called by its button, or else after ten seconds

    ELEMENT(MatchUILargeScore, m_play_score);
    ELEMENT(MatchUINextButton, m_btn_resume);

protected:
    void AnimInEnd() override;

    static constexpr int kRows = 9;  // so many things are told of both teams
    struct Row : Component, OwnLook {
        ELEMENT(Label, m_txt_home);
        ELEMENT(Label, m_txt_what);
        ELEMENT(Label, m_txt_away);
        void Dress() override;
    };
    ELEMENT(Row[kRows], m_rows);
};

// Shows before kick-off how the teams face each other, and then what they are good at.
class MatchUIVersusPanel : public MatchUIBehaviour {
public:
    enum MATCH_UI_VERSUS_PANEL_VIEW_MODE { UNCHANGE, TEAM_INFO, RADAR_CHART };
    void SetMode(MATCH_UI_VERSUS_PANEL_VIEW_MODE mode);
    void SetRadarChart(const TEAM_DATA& home, const TEAM_DATA& away);
    void SetSkippable(bool isSkippable);  // keeps a place free for the button, which comes once all is loaded
    void Show(bool isActive, bool isAnim = true) override;
    void SetOrientation(bool isWide) override;
    void Dress() override;

    ELEMENT(MatchUITitle, m_title);
    ELEMENT(MatchUILargeScore, m_teams);
    ELEMENT(MatchUINextButton, m_btn_skip);

protected:
    ELEMENT(Node, m_btn_place);
    ELEMENT(Palvo::Scenes::Organization::EvalRader[2], m_radar);
    ELEMENT(Node[2], m_team_info);
    ELEMENT(Label[2], m_txt_formation);
    ELEMENT(Label[2], m_txt_grade);
};

// Who has won it all.
class MatchUIWinners : public MatchUIBehaviour {
public:
    struct Winner {
        String match_info, team;
        int emblem = 0;
        bool national_flag = false;
        Color color;
    };
    void SetWinner(const Winner& winner);
    // `onClosed` is called by its button, which appears when the panel has come in.
    void ShowWith(const Callback<>& onOpened, const Callback<>& onClosed);
    void Dress() override;

    ELEMENT(MatchUINextButton, m_ok_button);

protected:
    void AnimInEnd() override;
    void AnimOutEnd() override;
    ELEMENT(Image, m_img_match_winner_color);
    ELEMENT(Label, m_txt_match_info);
    ELEMENT(Palvo::Scenes::Shared::Emblem, m_emblem);
    ELEMENT(Label, m_txt_team_winner);

private:
    Callback<> mOnOpened, mOnClosed;
};

// The winners again, placed so that the ceremony with the trophy stays in sight.
class MatchUIWinners3d : public MatchUIWinners {
public:
    void Dress() override;
};
