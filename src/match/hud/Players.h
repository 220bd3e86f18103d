#pragma once

#include "match/hud/PlayerInfo.h"
#include "match/hud/TeamStrip.h"

class Camera;

namespace Palvo::Scenes::Shared {
class Emblem;
}

// Stands over somebody's head, wherever the camera has him.
class MatchUIFollower : public Component, public OwnLook {
public:
    void Follow(Camera* cam, Node* tgt, float height);
    void SetCamera(Camera* cam);
    void KeepClearOf(MatchUIFollower& other);  // `other` must get its place in each frame before this one does
    void OnLateFrame() override;

protected:
    virtual bool HidesBehindCamera() const { return false; }
    // Where two overlap, the upper one moves further up. One that says yes here always counts as the upper one.
    virtual bool GoesOverOthers() const { return false; }

private:
    std::vector<Handle<MatchUIFollower>> mOthers;
    Handle<Camera> m_cam;
    Handle<Node> m_tgt;
    float mHeight = 0;  // metres
};

// The name of the player who has the ball. Each team has a plate.
class MatchUINamePlate : public MatchUIFollower {
public:
    // Hides without a player.
    void Show(Camera* cam, Node* model, const PLAYER_DATA* player, Color color);
    void SetKeyman(bool isKeyman, bool isDefKeyman);
    void Dress() override;

protected:
    bool HidesBehindCamera() const override { return true; }
    ELEMENT(Node, m_plate);
    ELEMENT(Image, m_img_name_bg, decoration);
    ELEMENT(Label, m_txt_name);
    ELEMENT(MatchUIStaminaGauge, m_gauge_hp);
    ELEMENT(Image, m_keyman_image);
    ELEMENT(Image, m_def_keyman_image);
};

// Names a skill that somebody uses.
class MatchUISkillPopup : public MatchUIFollower {
public:
    // `chainedFrom`: the skill that this one follows in a chain, which is named as well. `is1stChain`: a chain can begin with it.
    void Show(
        Camera* cam, Node* model, const String& skill, Color color, const String& chainedFrom = {}, bool is1stChain = false);
    void Dress() override;

protected:
    bool GoesOverOthers() const override { return true; }
    ELEMENT(Node, m_plate);
    ELEMENT(Image, m_chain_mark);
    ELEMENT(Label, m_txt_chained_from);
    ELEMENT(Label, m_txt_name);
};

// Tells of one player: a goal, a card, an injury, or whose penalty it is.
class MatchUIPlayerEventScene : public MatchUIBehaviour {
public:
    // `posi_detail`: where he plays, such as a POS_DETAIL_GK.
    void SetPlayerInfo(const PLAYER_DATA& player, int posi_detail, int emblem_id, bool national_flag,
        const MatchTeamColors& colors, bool is_pk_mode);
    void SetInfoGoal(int todays_goal);
    void SetInfoCard(int card_yellow, int card_red);
    void SetInfoInjury();
    void ShowFor(float seconds);  // lets the panel come in anew for each player
    void Dress() override;

    ELEMENT(Button, m_btn_skip);  // skips what is being shown

protected:
    ELEMENT(Node, m_trans_panel);
    ELEMENT(MatchUITeamStrip, m_color);
    ELEMENT(Palvo::Scenes::Shared::Emblem, m_emblem);
    ELEMENT(MatchUIPlayerInfo, m_ui_player_info);
    ELEMENT(Label, m_txt_todays_goal);
};

// The changes that are made at one stoppage.
class MatchUISubstitutionPanel : public MatchUIBehaviour {
public:
    void ClearSubstitutionInfo();
    // `posi_out` and `posi_in` are detailed positions. Substitutions for which there is no room are left out.
    void AddSubstitutionInfo(
        int emblem_id, bool national_flag, const PLAYER_DATA& pl_out, int posi_out, const PLAYER_DATA& pl_in, int posi_in);
    void SetTeamColor(const MatchTeamColors& colors) { mColors = colors; }
    void Dress() override;

protected:
    struct Item : Component, OwnLook {
        ELEMENT(MatchUITeamStrip, m_color);
        ELEMENT(Palvo::Scenes::Shared::Emblem, m_emblem);
        ELEMENT(Image, m_out);
        ELEMENT(MatchUIPlayerInfo, m_ui_player_out);
        ELEMENT(Image, m_in);
        ELEMENT(MatchUIPlayerInfo, m_ui_player_in);
        void Dress() override;
    };
    ELEMENT(Item[6], m_item_list);

private:
    MatchTeamColors mColors;
    int m_data_cnt = 0;
};
