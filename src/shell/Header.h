#pragma once

#include "engine/ui.h"

// The frame over every screen: the club and its money on top, the way back and the facilities below. Screens say what
// they want of it in their last line.
class Header : public Component {
public:
    enum Top { NoTop, EmblemWzHeader };
    enum Facilities { None = -1, Home, HumanAffair, TeamFormation, Scout, Shop, Menu, Max };
    static constexpr float kTopHeight = 100, kFooterHeight = 116;

    struct Bars {
        Top top = EmblemWzHeader;
        bool footer = true;              // the facilities
        Facilities tab = None;           // to mark
        Callback<> back;                 // none: no way back
    };

    static Header& instance();
    void Register(const Bars& bars);     // by a view that comes in, or comes back
    void UnregisterViewAndRemoveBkBtnCb();
    void Hide();
    void SetInteractable(bool interactable);       // of all it has
    static void (*onFacility)(Facilities facility);

    void OnCreate() override;

private:
    void UpdateView();
    Handle<Node> mTopGo, mFooterGo;
    Handle<Button> mBkBtn;
    Handle<Label> mClubTxt, mCoinTxt, mCpTxt, mStaminaTxt;
    Handle<Button> mTabs[Max];
    Facilities mCurrFacilities = None;
};
