#pragma once

#include "engine/ui.h"

class BtmTab;
class ClubEmblem;
namespace Palvo::HttpRequest::Common {
struct SSvLimitedOffer;
struct SSvSaleCpShop;
}  // namespace Palvo::HttpRequest::Common
namespace Palvo::Scenes::Shared {
class RoomMatchTicket;
class StaminaGauge;
}  // namespace Palvo::Scenes::Shared

// The frame over every screen: the club and its money on top, the way back and the facilities below. Screens say what
// they want of it in their last line. What the bars show, and how amounts are counted, stands in header/Bars.cpp.
class Header : public Component {
public:
    // The bar on top: none, the club with its date and money, its emblem alone, or the bar of the star challenge or of the rooms.
    enum Top { NoTop, EmblemWzHeader, EmblemOnly, StarChallenge, RoomMatch };

    ELEMENT(Node, mHeaderBaseGo, top);
    ELEMENT(ClubEmblem, mEmblemImg, in(mHeaderBaseGo));
    ELEMENT(Label, mCalendarTxt, in(mHeaderBaseGo));
    ELEMENT(Button, mPremiumPassBtn, in(mHeaderBaseGo));
    ELEMENT(Palvo::Scenes::Shared::StaminaGauge, mStaminaGauge, in(mHeaderBaseGo), say(""));
    ELEMENT(Label, mCoinTxt, in(mHeaderBaseGo));
    ELEMENT(Button, mCpPlusBtn, in(mHeaderBaseGo));

    ELEMENT(Node, mStarHeaderBaseGo, top);
    ELEMENT(Label, mPointTxt, in(mStarHeaderBaseGo));
    ELEMENT(Label, mDaysTxt, in(mStarHeaderBaseGo));
    ELEMENT(Button, mPlayerBtn, in(mStarHeaderBaseGo));  // shows the trainee
    ELEMENT(Button, mPlayerListBtn, in(mStarHeaderBaseGo));
    ELEMENT(Palvo::Scenes::Shared::StaminaGauge, mStarStaminaGauge, in(mStarHeaderBaseGo), say(""));

    ELEMENT(Node, mRoomHeaderBaseGo, top);
    ELEMENT(Palvo::Scenes::Shared::RoomMatchTicket, mTicket, in(mRoomHeaderBaseGo), say(""));
    ELEMENT(Button, mTicketInfoBtn, text("header_friend_ticket_info"), in(mRoomHeaderBaseGo));

    ELEMENT(Button, mBkBtn, text("common_back"), bottom, icon("chevron-left"));
    ELEMENT(Node, mSpaceObj, bottom);  // keeps the place of the facilities while they are hidden
    // The enum Facilities, and a tab for each of them.
    ELEMENT_KEYS(BtmTab, Facilities, mTabBtns, Home, HumanAffair, TeamFormation, Scout, Shop, Menu);
    static constexpr Facilities None = Facilities(-1);

    struct Bars {
        Top top = EmblemWzHeader;
        bool footer = true;     // the facilities are shown
        Facilities tab = None;  // the facility that is marked; None leaves the mark where it is
        bool menu = true;       // the global menu can be opened
        bool players = false;   // the players of the star challenge can be looked at
        bool tabs = true;       // false: the facilities are seen but switched off
        bool canTopUp = true;   // false: energy and CP are seen, but can't be topped up
        Callback<> back;        // what its back button does; without it there is none
    };
    // How bars leave that a screen doesn't want.
    enum class Exit {
        Slide,            // beyond the edge of the screen; the page grows into their place
        AtOnce,           // the same without a movement
        FadeBelowWindow,  // a window has opened over the page, which is still seen and doesn't move
        SlideBeforePage,  // the page leaves as well, and doesn't move until then
    };

    static Header& instance();
    static void DisposeInstanceIfExist();  // the next header is made in the language that is chosen by then
    // Called by a view that comes in, or comes back.
    void Register(const Bars& bars, Exit exit = Exit::Slide);
    void UnregisterViewAndRemoveBkBtnCb();  // for a view that leaves: the back button doesn't lead to it any more
    void Hide(Exit exit = Exit::Slide);
    void MarkTab(Facilities tab);             // until the next screen registers
    void SetInteractable(bool interactable);  // whether anything in it can be tapped; it looks the same
    void UpdateClubInfo();
    // Shows another team's emblem in place of the club's, until the next screen.
    void SetOpponentEmblem(int emblemId, int teamColor1Id, int teamColor2Id, int teamGrade, bool isNationalFlag = false);
    // Shows on the shop's tab how long the offer and the sale last. Either may be none.
    void SetShopLimitedOffer(const Ref<Palvo::HttpRequest::Common::SSvLimitedOffer>& offer,
        const Ref<Palvo::HttpRequest::Common::SSvSaleCpShop>& sale);
    // What the plus beside the energy leads to. It holds on later screens too, so bind it to no scene.
    void SetRecovery(const Callback<>& recovery);
    // Calls `change`, which gives or takes coins, CP or points, and then lets the bar count from the old amounts to the new ones.
    void Count(const Callback<>& change, const Callback<>& done);

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { EndCount(); }

private:
    struct Amounts {
        int coin = 0, cp = 0, point = 0;
        bool operator==(const Amounts&) const = default;
    };
    static Amounts amounts();  // what the player has now
    static bool isCpSold();
    Node* footer() const;
    void UpdateTabs();
    void UpdateFooterHeight();
    void UpdateBackButton();
    void FitBackButton();
    void UpdateAllFooterBadges();
    void UpdateView();
    void OpenPremiumPass();
    void SetStarChallengeHeadView();
    void OpenStarPlayer();
    void Write(const Amounts& amounts);
    bool isCounting() const { return mCounted >= 0; }
    void EndCount();

    Bars mBars;
    Facilities mCurrFacilities = Home;
    int mMode = 0;         // the career whose colours the bars have
    Amounts mLatest;       // what the player has now: here a count ends
    Amounts mFrom;         // the amounts at which the last count began
    float mCounted = -1;   // seconds since the count began; -1 while nothing is counted
    int mCountSound = -1;  // the sound that plays during a count
    Callback<> mCountDone;
};
