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
    // Counts coins and CP from what was shown to what the change makes of them.
    void Count(const Callback<>& change, const Callback<>& done);
    static void GoTo(Facilities facility);         // once the screen agrees to be left

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { EndCount(); }

private:
    struct Amounts {
        int coin = 0, cp = 0;
        bool operator==(const Amounts&) const = default;
    };
    void UpdateView();
    void Write(const Amounts& amounts);
    void EndCount();
    Amounts mShown, mFrom;
    float mCounted = -1;                           // seconds, while it counts
    Callback<> mCountDone;
    Handle<Node> mTopGo, mFooterGo;
    Handle<Button> mBkBtn;
    Handle<Label> mClubTxt, mCoinTxt, mCpTxt, mStaminaTxt;
    Handle<Button> mTabs[Max];
    Facilities mCurrFacilities = None;
};
