// Every kind of list, to scroll, fill and empty by hand.
#include "tools/Screens.h"

#include "engine/ui.h"

namespace {

struct Item {
    String title;
    bool marked = false;
};

struct Cell : Component {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Toggle, mRemoveTgl, text("lists_remove"));
};

// A list in a list.
struct Shelf : Component {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(List<Cell>, mCells, across(3));
};

struct ListsView : Component {
    ELEMENT(Label, mTitleTxt, text("lists_title"));
    ELEMENT(DropDown, mKindDropDown, top, span(.6f));
    ELEMENT(InputField, mIndexInput, say("0"), top, span(.4f));
    ELEMENT(List<Cell>, mList, text("lists_empty"));
    ELEMENT(List<Cell>, mStrip, text("lists_empty"), across(3));
    ELEMENT(List<Shelf>, mShelves);
    ELEMENT(Toggle, mBatchRemoveTgl, text("lists_mark"));
    ELEMENT(Button, mBatchRemoveBtn, text("lists_remove_marked"));
    ELEMENT(Button, mPrependBtn, text("lists_prepend"));
    ELEMENT(Button, mAppendBtn, text("lists_append"));
    ELEMENT(Button, mSnapToBtn, text("lists_snap_to"));
    ELEMENT(Button, mScrollBkBtn, text("lists_back"));
    ELEMENT(Button, mScrollFwdBtn, text("lists_forward"));

    void Show() {
        mKindDropDown->SetOptions({"Vertical", "Vertical Snap", "Vertical Loop", "Vertical SnapLoop", "Horizontal",
            "Horizontal Snap", "Horizontal Loop", "Horizontal SnapLoop", "Centre", "2D"});
        mKindDropDown->onValueChanged = bind(this, &ListsView::GenList);
        mPrependBtn->onClick = bind(this, [this] { Insert("prepend", 0); });
        mAppendBtn->onClick = bind(this, [this] { Insert("append", mItems.size()); });
        mSnapToBtn->onClick = bind(this, [this] { Current().LerpToIndex(Index()); });
        mScrollBkBtn->onClick = bind(this, [this] { Current().LerpBackward(); });
        mScrollFwdBtn->onClick = bind(this, [this] { Current().LerpForward(); });
        mBatchRemoveTgl->onValueChanged = bind(this, [this](bool on) { mBatchRemoveBtn->SetInteractable(on); });
        mBatchRemoveBtn->onClick = bind(this, &ListsView::RemoveMarked);
        mBatchRemoveBtn->SetInteractable(false);
        GenList(0);
    }

    void GenList(int kind) {
        mItems = Array<Item>(0);
        for (int i = 0; i < 10000; ++i) mItems.add({Format::text("{0}", i)});
        mSideways = kind >= 4 && kind < 8;
        mShelves->SetActive(kind == 9);
        mStrip->SetActive(mSideways);
        mList->SetActive(kind < 4 || kind == 8);
        for (Button* button : {mPrependBtn.get(), mAppendBtn.get(), mSnapToBtn.get(), mScrollBkBtn.get(), mScrollFwdBtn.get()})
            button->SetInteractable(kind != 9);
        if (kind == 9) return mShelves.Show(mItems, bind(this, &ListsView::FillShelf));
        ListView& list = Current();
        list.stop = kind == 8 ? ListView::Stop::Center : kind % 2 ? ListView::Stop::Start : ListView::Stop::Anywhere;
        list.loops = kind < 8 && kind % 4 >= 2;
        list.autoScroll = list.loops ? 1 : 0;
        (mSideways ? mStrip : mList).Show(mItems, bind(this, &ListsView::Fill), Index());
    }

    void Fill(Cell& cell, Item& item, int index) {
        cell.mTtlTxt->SetText(item.title);
        cell.mRemoveTgl->SetIsOnWithoutNotify(item.marked);
        cell.mRemoveTgl->onValueChanged = bind(this, [this, index](bool on) {
            if (mBatchRemoveTgl->isOn()) mItems[index].marked = on;
            else Remove(index);
        });
    }

    void FillShelf(Shelf& shelf, Item& item) {
        shelf.mTtlTxt->SetText(item.title);
        Array<Item> items(0);
        for (int i = 0; i < 12; ++i) items.add({item.title + "-" + Format::number(int64_t(i))});
        shelf.mCells.Show(items, unbound([](Cell& cell, Item& item) { cell.mTtlTxt->SetText(item.title); }));
    }

    void Insert(const char* title, int index) {
        mItems.insert(index, {Format::text("{0} {1}", title, ++mInserted)});
        Current().ItemInserted(index);
    }

    void Remove(int index) {
        mItems.removeAt(index);
        Current().ItemRemoved(index);
    }

    void RemoveMarked() {
        for (int i = mItems.size(); i--;)
            if (mItems[i].marked) mItems.removeAt(i);
        Current().Refresh();
    }

    ListView& Current() { return mSideways ? *mStrip : *mList; }
    int Index() { return int(Format::toWhole(mIndexInput->text()).value_or(0)); }

    Array<Item> mItems;
    int mInserted = 0;
    bool mSideways = false;
};

}  // namespace

void openLists() { CreateFromTemplate<ListsView>("Tools/lists", Look::Page)->Show(); }
