#pragma once

#include "match/hud/Behaviour.h"

#include <vector>

class MatchManager_Core;

// A marker on the flat pitch: a player with his number, in his team's colour.
class MatchPlayer2D : public Component, public OwnLook {
public:
    void Setup(int number, Color color);
    void SetKeyman(int type, bool isKeyman);  // `type`: 1 for the attack, 2 for the defence
    void SetDebuffEffect(int level);          // 0 for none
    void SetZevori();                         // sparks fly around him, as his highlight begins
    void SetCombinationAbiEffect();
    void Dress() override;

protected:
    ELEMENT(Image, mCombinationAbiObj);
    ELEMENT(Image, m_img_team_color);
    ELEMENT(Label, m_no_text);
    ELEMENT(Image, m_keyman_image);
    ELEMENT(Image, m_def_keyman_image);
    ELEMENT(Label, m_debuff);

private:
    int m_no = -1;
    bool mIsKeyman[2] = {};  // of the attack; of the defence
    Routine ExecCombinationAbiEffect();
};

// The pitch from above, as the stadium's picture has it.
class MatchPitch2D : public RawImage {
public:
    void Draw(engine::DrawList& list) const override;  // draws plain grass and lines until the picture is there
};

// Shows a match from above: 22 markers and a ball, where the core has them.
class Match2DController : public Component, public OwnLook {
public:
    static Match2DController* Create(Node& hud);  // lies behind the HUD
    void Load(MatchManager_Core& match, const MatchTeamColors& colors, const String& pitchPicture);
    void DrawUpdate();     // called in every frame, after the core
    void Disable2DDraw();  // stops drawing players and ball

    // While his highlight lasts, everything but him and the ball is dark.
    void SetZevoriPlayer(MTC_TEAM_SIDE team, int ridx);
    void EndZevoriPlayer();
    void SetSkillPlayer(MTC_TEAM_SIDE team, int ridx, int skill_id);  // prepares the effect of his skill
    void ExecSkillEffectCb();                                         // starts all effects that are prepared
    void PlayCombinationAbilityEffect(MTC_TEAM_SIDE team, int ridx);
    // `weakenedBy`: for each of the eleven, the abilities that weaken him, with a bit for each.
    void PlayDebuffEffect(MTC_TEAM_SIDE team, const Array<int>& weakenedBy);
    // Lights up a part of the half that the team plays from: the lane of an ability, or an area, 1 to 3. Each ability has a
    // light of its own, so a part shines the brighter the more of them it has.
    void PlayLaneEffect(MTC_TEAM_SIDE team, int abilityId);
    void PlayAreaEffect(MTC_TEAM_SIDE team, int area);
    void Dress() override;

protected:
    ELEMENT(MatchPitch2D, m_pitch);
    ELEMENT(Node, m_2d_parent);
    ELEMENT(Template<MatchPlayer2D>, m_player_template);
    ELEMENT(Node, m_effect_template);
    ELEMENT(Image, m_black);
    ELEMENT(Image, m_ball);

private:
    MatchPlayer2D* playerAt(MTC_TEAM_SIDE team, int ridx) const;
    void fit();
    Vec2 placeOf(Vec3 at) const;  // from metres on the pitch to canvas units around its middle
    void light(MTC_TEAM_SIDE team, Rect share);

    MatchManager_Core* m_match_manager_2d = nullptr;  // the MatchManager2D, of which only the core is asked
    MatchTeamColors mColors;
    Handle<MatchPlayer2D> m_player[2][11];
    std::vector<Callback<>> mExecSkillEffectCbList;  // start the effects that wait for ExecSkillEffectCb()
    float m_pitch_rate = 1;                          // canvas units for a metre
    bool mIsWide = false;                            // the pitch lies on its side
};
