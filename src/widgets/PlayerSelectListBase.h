#pragma once

#include "engine/ui/Element.h"
#include "model/open/Players.h"
#include "model/sort/GetSortList.h"
#include "ui/ViewBase.h"
#include "widgets/ContextMenu.h"

class Button;
class ToggleNoReactIsOn;

namespace Palvo::Common::UI {
class PlayerDetailShield;
}

namespace Palvo::Scenes::Shared {

// Who belongs to a list: of a deck, by his place in it.
enum class OrganizationPlayerListType {
    ALL,
    ALL_defaultReserve,
    Stamen,
    Bench,
    Reserve,
    StamenBench,
    BenchAndOther,
    StamenAndOther,
    SpNationalReserve,
    UniformNumber,
};

// Base of views with the user's players. He sorts and filters them, and says what their cards show; who is tapped has a menu
// beside him.
//
//   struct View : Shared::PlayerSelectListBase { … };                   // with the elements of the screen
//   mView->mMenuOf = bind(this, &Scene::MenuOf);
//   mView->Setup(players, SortFilter::Mode::UniformNumber, mBuilder->mPlace);
class PlayerSelectListBase : public DaskExtensions::ViewBase {
public:
    using Player = Ref<HttpRequest::SSvPlayerDetail>;
    using Card = Common::UI::PlayerDetailShield;
    using Menu = Array<ContextMenu::Entry>;

    Callback<Card&, const Player&> mOnFill;      // what the screen has to say of a player, or does when he is tapped
    std::function<Menu(const Player&)> mMenuOf;  // none: he is only chosen
    Callback<const Player&> mOnSelect;           // he has been chosen; none: nobody is any more
    Callback<> mOnSorted;                        // the user wants to see them otherwise
    Array<int> mDispModes;                       // what cards can show, in turn

    void Setup(
        const PlayerDetails& players, SortFilter::Mode mode, const Ref<PlayersPlace>& place, const PlayerListInfo& info = {});
    void Refresh();  // the cards
    void Deselect();
    void OpenSortWindow();

    const PlayerDetails& Shown() const { return mShown; }
    const Player& Selected() const { return mSelected; }

    // The players of a list, who stand in the deck at the places of `uidList`; without it, where they say themselves.
    static PlayerDetails GetList(
        OrganizationPlayerListType type, const PlayerDetails& players, const Array<int64_t>& uidList = {});
    void SetCount(OrganizationPlayerListType type, int reserveMax);  // as a title

    void OnCreate() override;

    ELEMENT(Label, mWinTitleTxt);
    ELEMENT(List<Card>, mScrollRect, text("player_list_noitem"), columns(4));
    ELEMENT(ContextMenu, mContextMenu);
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"));
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"));

private:
    void ShowSorted();
    void Fill(Card& card, HttpRequest::SSvPlayerDetail& player);
    void Select(const Player& player, Card& card);
    void SwitchCards();

    PlayerDetails mPlayers{PlayerDetails(0)}, mShown{PlayerDetails(0)};
    SortFilter::Mode mMode = SortFilter::Mode::PlayerList;
    PlayerListInfo mInfo;
    Ref<PlayersPlace> mPlace;
    Player mSelected;
};

}  // namespace Palvo::Scenes::Shared
