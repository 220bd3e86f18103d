#pragma once

#include "engine/ui/ListView.h"
#include "widgets/ContextMenu.h"
#include "widgets/SetScroll.h"

#include <algorithm>
#include <functional>

namespace Palvo::Scenes::Shared {

// Lets the user choose among the cards of a list: one, which gets a menu beside it, or several, which are numbered.
//
//   ELEMENT(List<PlayerDetailShield>, mList, columns(4));    // in the view
//   ELEMENT(ContextMenu, mContextMenu);
//   mGrid = New<PlayerGrid>(mView->mList, mView->mContextMenu);
//   mGrid->mMenuOf = …;
//   mGrid->Show(players);
template <class Card, class Data>
class CardGrid : public Object {
public:
    using Item = Ref<Data>;
    using Items = Array<Item>;
    using Menu = Array<ContextMenu::Entry>;

    CardGrid(ListView* list, ContextMenu* menu) : mList(list), mContextMenu(menu) {}

    std::function<Menu(const Item&)> mMenuOf;    // the menu that a card opens; without it, a tap only chooses the card
    Callback<const Item&> mOnSelect;             // called with none when nothing is chosen any more
    std::function<bool(const Item&)> mCanCheck;  // while it is set, taps choose several; it says whether this one may be added
    Callback<> mOnChecked;                       // called when a tap has added or removed a card

    // Shows these cards. Nothing is chosen afterwards.
    void Show(const Items& items) {
        Deselect();
        mChecked = Items(0);
        mItems = items;
        mList->Show(New<engine::ListItems<Card, Item>>(items, bind(this, &CardGrid::fillAndMark)));
    }
    // Does what Show does, but a list that shows these items already keeps its place and doesn't fade in anew.
    void Update(const Items& items) {
        auto id = [this](const Item& item) { return IdOf(*item); };
        if (items.empty() || !std::ranges::equal(items, mItems, {}, id, id)) return Show(items);
        Deselect();
        mChecked = Items(0);
        for (int i = 0; i < items.size(); ++i) mItems[i] = items[i];  // the list holds this array
        Refresh();
    }
    void Refresh() { mList->Refresh(); }

    // After Show: goes where the list was left, and notes where it stands from now on.
    void Keep(const Ref<ScrollPosSnapshot>& place) {
        mPlace = place;
        RestoreFromScrollPosSnapshot(*mList, place, mItems.map([this](auto& item) { return IdOf(*item); }),
            bind(this, [this](int index) { Select(mItems.get(index)); }));
    }
    // Before another screen opens: notes this card, which Keep chooses again on the way back.
    void Remember(const Item& item) {
        if (mPlace) mPlace->Remember(mItems.indexOf(item), IdOf(*item));
    }
    void KeepSelectedForReturn() {
        if (mSelected) Remember(mSelected);
    }

    // Does what a tap on its card does. The card must be in sight. `item` is a copy, since Deselect clears mSelected.
    void Select(Item item) {
        auto* card = item ? static_cast<Card*>(mList->row(mItems.indexOf(item))) : nullptr;
        if (!card) return;
        bool isMenuMissing = mMenuOf && !mContextMenu->IsOpened();  // it may be closed while its card stays chosen
        if (item == mSelected && !isMenuMissing) return Deselect();
        Deselect();
        MarkAndTell(item);
        if (mMenuOf) mContextMenu->Show(card->node(), menuKeepingChoice(item), bind(this, &CardGrid::Deselect));
    }
    // Closes the menu for a window that is about to open: the card stays chosen below it. A tap on an entry does the same.
    void CloseMenu() {
        Item item = mSelected;  // a copy: the menu calls Deselect when it closes
        mContextMenu->Hide();
        MarkAndTell(item);
    }
    // Opens the menu again when the window above has closed.
    void ReopenMenu() {
        if (!mContextMenu->IsOpened()) Select(mSelected);
    }
    void Deselect() {
        if (!mSelected) return;
        mSelected = nullptr;  // first, since the menu calls Deselect again when it closes
        if (mContextMenu) mContextMenu->Hide();
        MarkAndTell(nullptr);
    }
    void ClearChecks() {
        mChecked = Items(0);
        Refresh();
    }

    const Items& Shown() const { return mItems; }
    const Item& Selected() const { return mSelected; }
    const Items& Checked() const { return mChecked; }  // in the order in which they were tapped

protected:
    virtual void Fill(Card& card, const Item& item) = 0;  // fills all but the marks of chosen cards
    virtual int64_t IdOf(const Data& item) const = 0;

private:
    void fillAndMark(Card& card, Data& data) {
        Item item = &data;
        card.mOnClick = bind(this, [this, item] {
            if (mCanCheck) check(item);
            else Select(item);
        });
        Fill(card, item);
        card.SetCursor(item == mSelected || mChecked.contains(item));

        // Cards that can show a number get their place among the chosen ones, from 1. With 0, they show none.
        if constexpr (requires { card.SetNumber(0); }) card.SetNumber(mChecked.indexOf(item) + 1);
    }

    void MarkAndTell(const Item& item) {
        mSelected = item;
        mOnSelect(item);
        Refresh();
    }

    // The menu goes when an entry is tapped, but its card stays chosen under the windows that the entry opens.
    Menu menuKeepingChoice(const Item& item) {
        Menu entries = mMenuOf(item);
        for (auto& entry : entries)
            entry.click = bind(this, [this, item, click = entry.click] {
                MarkAndTell(item);
                click();
            });
        return entries;
    }

    void check(const Item& item) {
        if (!mChecked.remove(item)) {
            if (!mCanCheck(item)) return;
            mChecked.add(item);
        }
        Refresh();
        mOnChecked();
    }

    Handle<ListView> mList;
    Handle<ContextMenu> mContextMenu;
    Ref<ScrollPosSnapshot> mPlace;  // where the list stands, for the way back
    Items mItems = Items(0);
    Items mChecked = Items(0);
    Item mSelected;
};

}  // namespace Palvo::Scenes::Shared
