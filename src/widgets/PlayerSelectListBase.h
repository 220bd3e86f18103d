#pragma once

#include "engine/ui/Element.h"
#include "model/UniformSetting.h"
#include "model/open/Players.h"
#include "model/sort/GetSortList.h"
#include "ui/ViewBase.h"
#include "widgets/ContextMenu.h"
#include "widgets/cards/PlayerDetailShield.h"

class Button;
class ToggleNoReactIsOn;

namespace Palvo::HttpRequest {
struct SSvPrize;
}

namespace Palvo::Scenes::AthleteDevSkillInheritance {
class SkillPanel;
}

namespace Palvo::Scenes::Shared {

// Which players of a deck a list has.
enum class OrganizationPlayerListType {
    ALL,
    ALL_defaultReserve,  // the same players; the reserve is seen first
    Stamen,
    Bench,
    Reserve,
    StamenBench,

    // For these, GetList() gives all players.
    BenchAndOther,
    StamenAndOther,
    SpNationalReserve,
    UniformNumber,
};

// What the cards show while the list is sorted by this term. `current` is what they show before; sorting by tactics leaves it.
int SortTermToViewMode(int sortTerm, int current);

// Base of views with the user's players. He sorts and filters them, and says what their cards show; a tap on a card opens a
// menu beside it.
//
//   struct View : Shared::PlayerSelectListBase { … };                   // with the elements of the screen
//   mView->mMenuOf = bind(this, &Scene::MenuOf);
//   mView->Setup(players, SortFilter::Mode::UniformNumber, mBuilder->mPlace);
class PlayerSelectListBase : public DaskExtensions::ViewBase {
public:
    using Player = Ref<HttpRequest::SSvPlayerDetail>;
    using Card = Common::UI::PlayerDetailShield;
    using Menu = Array<ContextMenu::Entry>;

    Callback<Card&, const Player&> mOnFill;      // called for each filled card: the screen may add to it, or change its taps
    std::function<Menu(const Player&)> mMenuOf;  // the menu that his card opens; without it, a tap only chooses him
    Callback<const Player&> mOnSelect;  // called with a player who was chosen, and with none when nobody is chosen any more
    Callback<> mOnSorted;               // called when the user has sorted or filtered the players
    Callback<int> mOnSwitched;          // the user wants the cards to show something else: a DisplayMode
    Array<int> mDispModes;              // what the cards can show, one after the other
    // What the cards show once the user has sorted the players anew: faces, the value that sorts them, or the same as before.
    enum class AfterSorting : uint8_t { Faces, SortTerm, Same };
    AfterSorting mAfterSorting = AfterSorting::Faces;

    std::optional<UniformSettingGroup> mKits;  // what the players wear; none is the kit of the user's club

    // What marks the cards; set before Setup. What is left out marks nobody.
    Map<int64_t, bool> mNewUidRead;  // new players, and whether the user has seen them; set to true when the list shows them
    // The items of the user: a badge marks players who could be made better with them.
    Array<Ref<HttpRequest::SSvPrize>> mItemList;
    std::function<int(bool isZIzav)> mPosCoin;    // the money that the user has, for the same badge
    Array<int64_t> mRentalList;                   // these players are covered and labelled
    std::function<bool(const Player&)> mInvalid;  // these players are dim, and can't be tapped

    // A panel of the view that previews who is chosen.
    void SetPanel(AthleteDevSkillInheritance::SkillPanel& panel, int formationId);

    void Setup(
        const PlayerDetails& players, SortFilter::Mode mode, const Ref<PlayersPlace>& place, const PlayerListInfo& info = {});
    void Refresh();                       // fills the cards again
    void Select(const Player& player);    // does what a tap on his card does; the card must be in sight
    void Remember(const Player& player);  // call it before another screen opens: on the way back he is chosen again
    void Deselect();
    void OpenSortWindow();

    const PlayerDetails& Shown() const { return mShown; }
    const Player& Selected() const { return mSelected; }

    // The players of a list. `uidList` has those of the deck in the order of their places; without it, the records of the players
    // tell their places.
    static PlayerDetails GetList(
        OrganizationPlayerListType type, const PlayerDetails& players, const Array<int64_t>& uidList = {});
    // Writes the title, with how many players there are and may be. Without a limit for the reserve, it tells no numbers.
    void SetCount(OrganizationPlayerListType type, int reserveMax);

    void OnCreate() override;

    ELEMENT(Label, mWinTitleTxt);
    ELEMENT(List<Card>, mScrollRect, text("player_list_noitem"), columns(4), icon("user"));
    ELEMENT(ContextMenu, mContextMenu);
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);

private:
    int modeAfterSorting(int sortTerm) const;
    void ShowSorted();
    void Fill(Card& card, HttpRequest::SSvPlayerDetail& player);
    void PutMarks(Card& card, const Player& player);
    void Preview();
    void SetSelected(const Player& player);
    Menu menuOf(const Player& player);
    Card::ExtraInfo extraOf(const Player& player) const;
    void SwitchCards();

    PlayerDetails mPlayers{PlayerDetails(0)};
    PlayerDetails mShown{PlayerDetails(0)};
    SortFilter::Mode mMode = SortFilter::Mode::PlayerList;
    PlayerListInfo mInfo;
    Ref<PlayersPlace> mPlace;
    Player mSelected;
    Array<int64_t> mShownAsNew;  // these players keep their mark until the list is made anew
    Handle<AthleteDevSkillInheritance::SkillPanel> mPanel;
    int mFormationId = 0;
};

}  // namespace Palvo::Scenes::Shared
