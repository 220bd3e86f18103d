#pragma once

#include "model/squad/OrganizationModel.h"
#include "widgets/PlayerSelectListBase.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scene {
class Base;
}

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {
struct Builder;
}

namespace Palvo::Scenes::Organization {

// What the two lists of the organisation screen share: the user's players in three tabs, by their places in the active deck.
struct PickerView : Shared::PlayerSelectListBase {
    // A club has its players outside of the deck in Reserve. A national team has them in MyTeam, if they are the club's own, and in
    // NonSelected, if they were not called up. Follow has nobody: its tab is there, but can't be opened.
    enum Group : uint8_t { Stamen, Bench, Reserve, MyTeam, NonSelected, Follow };
    struct Tab {
        const char* label;
        Group group;
        bool isOpen = true;
    };
    using Tabs = std::array<Tab, 3>;
    static Tabs OrdinaryTabs(bool starters, bool bench, bool reserve);  // the tabs of a club, and which of them can be opened

    struct Contents {
        Ref<OrganizationModel> model;
        Tabs tabs;
        int firstTab = 0;
        SortFilter::Mode sortMode;
        Ref<PlayersPlace> place;  // where the user has left the list
        int64_t except = 0;       // a player who isn't listed
        bool marksNew = false;
    };
    void Show(const Contents& contents);
    int selectTab() const { return mRadioBtn->CurrentTab(); }  // the tab that is open
    Callback<> mOnListed;                                      // called when the players of a tab are shown

    bool IsRented(const Player& player) const;
    // Opens the hub with this player. On the way back, the list chooses the player who was looked at last.
    void OpenPlayer(const Ref<AthleteDevelopmentTop2pt2::Builder>& hub, const Player& player);
    // Tells the server first if the user has seen new players.
    void Leave(Palvo::Scene::Base& scene, const Callback<>& goBack);

    ELEMENT(Shared::RadioBtn, mRadioBtn, top);

private:
    bool belongs(const Player& player, Group group) const;
    void showTab(int tab);
    // The second half of OpenPlayer(). A long press does only this, and doesn't choose the player.
    void openHub(const Ref<AthleteDevelopmentTop2pt2::Builder>& hub, const Player& player);

    Contents mContents{};
    PlayerDetails mAll;  // all players, with the places that they have in the deck now
};

String GetSceneBg(const OrganizationModel& model);

}  // namespace Palvo::Scenes::Organization
