#pragma once

#include "match/hud/NextButton.h"
#include "match/hud/Score.h"

#include <vector>

namespace Palvo::HttpRequest {
struct SMpFieldPos;
struct SMpTeamInfo;
}  // namespace Palvo::HttpRequest

// A combo or an ability that is switched on or off: what it is called, and how many there are of it.
class MatchUIFormationComboItem : public MatchUIPopBase {
public:
    enum Kind {
        COMBO,     // a formation combo
        CAP,       // a captain's ability
        LANE,      // an ability for a lane
        OFKM,      // the ability of the key man in attack
        DFKM,      // the ability of the key man in defence
        BAND,      // a Bandiera's ability
        COMBOABI,  // a combination ability
        POL,       // a policy
        AREA,      // an area ability
    };
    struct Info {
        Kind kind = COMBO;
        int id = 0;  // the id of a combo for COMBO, that of an ability for all others
        bool activate = true;
        int count = 1;           // several players with the same ability share one name
        bool isSupport = false;  // the ability supports the captain
    };
    void Set(const Info& info, Color color);
    void Dress() override;

protected:
    ELEMENT(Image, m_img_color);
    ELEMENT(Image, mCaptainSupportMark);
    ELEMENT(Image, mKind);
    ELEMENT(Palvo::Scenes::Shared::Emblem, mBandieraEmblem);
    ELEMENT(Label, m_name_text);
    ELEMENT(Label, mMultipleCount);
    ELEMENT(Label, m_activate_text);
};

// Names of combos and abilities, stacked at the side of their team. A name for which there is no room waits.
class MatchUIFormationComboPanel : public Component, public OwnLook {
public:
    void PlayComboAnim(MTC_TEAM_SIDE team, const MatchUIFormationComboItem::Info& info);
    void SetTeamColor(const MatchTeamColors& colors) { mColors = colors; }
    void OnFrame() override;
    void Dress() override;

protected:
    ELEMENT(Template<MatchUIFormationComboItem>, m_item_temp);
    ELEMENT(Node, m_home_root);
    ELEMENT(Node, m_away_root);

private:
    MatchTeamColors mColors;
    std::vector<MatchUIFormationComboItem::Info> mWaiting[2];
    int mPlaying[2] = {};  // how many names each side shows now
};

// One team's line-up. Its players appear one after the other, the goalkeeper first.
class MatchUIFormationInfoPanel : public MatchUIBehaviour {
public:
    void SetFormationInfo(
        const Palvo::HttpRequest::SMpTeamInfo& team, const MatchTeamColors& colors, MTC_TEAM_SIDE side, bool national_flag);
    void Show(bool isActive, bool isAnim = true) override;
    void SetOrientation(bool isWide) override;
    void Dress() override;
    // A place on the grid of 21 by 20, as a share of the pitch; the own goal is at the lower edge.
    static Vec2 GetPosFromTacticPos(int pos_x, int pos_y);

    ELEMENT(MatchUINextButton, m_btn_skip);

protected:
    struct Item : Component, OwnLook {
        ELEMENT(Image, m_img_color_sub);
        ELEMENT(Image, m_img_color);
        ELEMENT(Label, m_txt_player_name);
        bool mIsTaken = false;  // whether somebody plays there
        void RunUp();           // lets the player slide to his place
        void Dress() override;
    };
    ELEMENT(Palvo::Scenes::Shared::Emblem, m_emblem);
    ELEMENT(Label, m_txt_team_name);
    ELEMENT(Label, m_txt_formation_name);
    ELEMENT(Node, m_parent_formation);
    ELEMENT(Item[11], m_items);

private:
    Routine InstInfoItems();  // lets the players appear one after the other
};
