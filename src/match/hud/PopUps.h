#pragma once

#include "match/hud/Behaviour.h"

namespace Palvo::Scenes::Shared {
class Emblem;
}

// A team's colour in four shades side by side.
class MatchUITeamShades : public Component, public OwnLook {
public:
    void SetColor(Color color);
    void Dress() override;

protected:
    ELEMENT(Image[4], m_shades);
};

// Large words across the pitch.
class MatchUITextAnim : public MatchUIPopBase {
public:
    enum MATCH_UI_TEXT_ANIM_SPRITE { KICK_OFF, HALF_TIME, TIME_UP, FOUL, GOAL, OFFSIDE, EXCELLENT_GOAL, EXTRA_TIME };
    void Play(MATCH_UI_TEXT_ANIM_SPRITE spr_type, const Callback<>& on_finish);
    void Dress() override;

    // A match from above announces a goal faster, in the middle of the screen, and no other fouls than grave ones.
    bool m_is_match_2d = false;

protected:
    ELEMENT(Image, m_img_band);
    ELEMENT(Label, m_txt);
};

// The name of the camera that has been chosen.
class MatchUICameraChangeAnim : public MatchUIPopBase {
public:
    enum CAMERA_SPRITE { NORMAL, MIDDLE, DYNAMIC, SPIDER };
    void Play(CAMERA_SPRITE cam_spr);
    void Dress() override;

protected:
    ELEMENT(Label, m_txt);
};

// The plan that a team changes to.
class MatchUIGamePlan : public MatchUIPopBase {
public:
    void Play(int game_plan_type, Color color, const Callback<>& on_finish);
    void Dress() override;

protected:
    ELEMENT(MatchUITeamShades, m_color);
    ELEMENT(Label, m_txt_title, text("match_game_plan_title"));
    ELEMENT(Label, m_txt_game_plan_name);
};

// Covers the screen in a team's colour, while what lies behind is changed.
class MatchUIInterlude : public MatchUIPopBase {
public:
    void SetTeamInfo(Color color, int emblem_id, bool national_flag);
    bool hasCovered() const;  // true from the moment when nothing else is seen, and still when all is over
    void Dress() override;

protected:
    ELEMENT(MatchUITeamShades, m_color);
    ELEMENT(Palvo::Scenes::Shared::Emblem, m_emblem);
};
