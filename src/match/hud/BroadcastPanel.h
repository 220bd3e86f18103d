#pragma once

#include "match/Commentary.h"
#include "match/hud/Behaviour.h"

// A line of the commentary: when, whose, and what. The summary after the match consists of such lines too.
class MatchUIBroadcastItemView : public Component, public OwnLook {
public:
    void SetInfo(const CommentaryLine& line);
    static inline bool is_tutorial_match_grey_out = false;  // dims the teams' colours while the tutorial points at a button
    static void SetTeamColor(const MatchTeamColors& colors) { sColors = colors; }  // for all lines that are filled from now on
    void Dress() override;

protected:
    ELEMENT(Image, m_goal);            // frames the line of a goal in the colour of those who have scored
    ELEMENT(Image, m_excellent_goal);  // a golden frame within, for the goal of a highlight
    ELEMENT(Label, m_txt_time);
    ELEMENT(Image, m_img_team_side);
    ELEMENT(Image, m_icon);
    ELEMENT(Label, m_txt_msg);

private:
    static inline MatchTeamColors sColors;
};

// The commentary while the match is on, the newest line on top.
class MatchUIBroadcastPanel : public MatchUIBehaviour {
public:
    void ChangeBroadDraw(const MatchManager_Core& match);  // called in every frame, mostly without any news
    void Dress() override;
    void OnEnable() override;

protected:
    ELEMENT(List<MatchUIBroadcastItemView>, m_BroadcastList);

private:
    Array<Ref<CommentaryLine>> mLines = Array<Ref<CommentaryLine>>(0);
    size_t mHeard = 0;  // how many lines the core had when the panel last looked
};
