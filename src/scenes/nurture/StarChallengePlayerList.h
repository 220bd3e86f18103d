#pragma once

#include "scenes/nurture/Run.h"
#include "ui/Buttons.h"
#include "widgets/ContextMenu.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::StarChallenge {

// A player's card, or a slot that is still free.
struct PlayerCell : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Button, mPlayerBlank, text("event_starchallenge_companion_sel_unregistered"), tile, icon("plus"));
    ELEMENT(Tag, mDeckTxt);  // lies below the card

    // Writes the mark below the card. In a list without marks, `hasRoom` is false, and the cells are as high as their cards.
    void SetDeckMark(bool hasRoom, const String& mark);
    void Dress() override;
    void OnFrame() override;
};

// The list of the event's players, with its heading, tabs and filter. Each screen adds its own buttons.
struct PlayerListView : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDescriptionTxt, note, top);
    ELEMENT(Label, mCountTxt, top);
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
    ELEMENT(Shared::RadioBtn, mTabs, top);
    ELEMENT(List<PlayerCell>, mList, text("player_list_noitem"), columns(4), icon("user"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
};

// The players of the event, one position at a time. It sends nothing: the screen says what a tap does, and who is picked.
class StarChallengePlayerList : public Object {
public:
    using Roster = EventNurtureIntroPlayerListResponse;  // the replies of the other lists are copied into one of these
    static constexpr int PLAYABLE_NUM_MAX = 5;           // the matches that a rested companion can play

    Callback<const Player&> onClickIcon;  // gets none for a free slot
    Callback<TabType> onClickTab;         // the tab changes only when UpdateList is called
    Callback<> mSortMenuClosedCb;

    // The picks stay the caller's, who changes them and calls Refresh.
    StarChallengePlayerList(PlayerListView& view, const Ref<Roster>& roster, ListType type, const Array<int64_t>& picks);
    void UpdateList(TabType tab);                                                  // shows the players of another position
    void RefreshList(const Array<Ref<SSvEventNurturePosPlayerInfo>>& companions);  // takes these over from a reply
    void Refresh();  // shows the same players again, for example with other picks
    // Opens the menu at the player's card, or closes it if it is open there already.
    void OpenContextMenu(const Player& player, const Array<Shared::ContextMenu::Entry>& entries);

    // The ids of positions count down from the forwards. TabType::All has no tab, and shows the forwards, too.
    static int GetPosId(TabType tab) { return tab == TabType::All ? GameDef::POS_ID_FW : GameDef::POS_ID_FW - int(tab); }
    Array<int64_t> companionsAt(TabType tab) const;
    Array<int64_t> shownCompanions() const;  // without those whom the filter hides
    int GetPosSlotMax(TabType tab) const;
    std::optional<int> playableOf(int64_t player) const;  // how many matches of the run he can still play; none if he isn't in it
    bool isCompanion(const Player& player) const { return companionsAt(mTabType).contains(player->uniq_id); }
    // Whether he can't be picked: no slot is free, he needs no rest, or another card of his takes part.
    bool isBarred(const Player& player) const;
    Array<Player> picked() const;

private:
    // An item of the list. It can't be the Player himself, since there is none in a free slot.
    struct Slot {
        Player player;
    };

    bool isDuplicated(const Player& player) const;
    void Fill(PlayerCell& cell, Slot& slot);
    void ShowTabsAndCount();
    void OnClickSort();
    void OnClickSwitch();

    Handle<PlayerListView> mView;
    Ref<Roster> mRoster;
    ListType mListType;
    TabType mTabType = TabType::FW;
    Array<int64_t> mPicks;
    Array<Slot> mSlots;
    Player mLastClicked;
    PlayerDetailShield::DisplayMode mDispMode = PlayerDetailShield::MixMode;
};

}  // namespace Palvo::Scenes::StarChallenge
