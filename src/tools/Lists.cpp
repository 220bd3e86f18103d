// Every kind of list, to scroll, fill and empty by hand.
#include "tools/Screens.h"

#include "engine/Window.h"
#include "engine/ui.h"

namespace {

struct Item {
    String title;
    bool marked = false;
    Array<Item> shelf = {};  // what lies on its shelf; none until that is first seen
};

struct Cell : Component {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Toggle, mRemoveTgl, text("lists_remove"));
};

// A list in a list.
struct Shelf : Component {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(List<Cell>, mCells, across(3));

    void Show(const String& title, const Array<Item>& items) {
        mTtlTxt->SetText(title);
        // Kept here because the handlers set in Fill() remove from it later, long after this call.
        mItems = items;
        mCells.Show(mItems, bind(this, &Shelf::Fill));
    }

    // A row can keep the index of its item: once an item is removed, the list fills all rows again.
    void Fill(Cell& cell, Item& item, int index) {
        cell.mTtlTxt->SetText(item.title);
        // Without notice, because a row that is used again still has the handler of its former
        // item, and that would remove something. For the same reason the new handler is set only
        // afterwards.
        cell.mRemoveTgl->SetIsOnWithoutNotify(false);
        cell.mRemoveTgl->onValueChanged = bind(this, [this, index](bool) {
            // The item goes first and the list is told second, since it fills its rows from what
            // is left.
            mItems.removeAt(index);
            mCells->ItemRemoved(index);
        });
    }

    Array<Item> mItems;
};

struct ListsView : Component {
    // The kinds of lists, in the order of the drop-down. Each of the first eight is a sum of these traits.
    enum { Snaps = 1, Loops = 2, Sideways = 4 };
    // The sums of the traits reach from 0 to 7, so the other kinds start at 8. Kind 5 is Snaps +
    // Sideways, and the sixth option is indeed "Horizontal Snap".
    enum { Vertical = 0, Centre = 8, TwoDimensional };

    ELEMENT(Label, mTitleTxt, text("lists_title"));
    ELEMENT(DropDown, mKindDropDown, top, span(.6f));
    ELEMENT(InputField, mIndexInput, say("0"), top, span(.2f));
    ELEMENT(InputField, mInitDobjLenTxt, top, span(.2f));  // how many items the list gets
    ELEMENT(List<Cell>, mList, text("lists_empty"));
    ELEMENT(List<Cell>, mStrip, text("lists_empty"), across(3));
    ELEMENT(List<Shelf>, mShelves);
    ELEMENT(Toggle, mBatchRemoveTgl, text("lists_mark"), span(.5f));
    ELEMENT(Button, mBatchRemoveBtn, text("lists_remove_marked"), span(.5f));
    ELEMENT(Toggle, mInitUpdateTgl, text("lists_init"), span(.34f));  // whether the list is filled anew, or updated in place
    ELEMENT(Button, mGenListBtn, span(.33f));
    ELEMENT(Button, mPlus1Btn, span(.33f));
    ELEMENT(Button, mPrependBtn, text("lists_prepend"), span(.33f));
    ELEMENT(Button, mAppendBtn, text("lists_append"), span(.33f));
    ELEMENT(Button, mSnapToBtn, text("lists_snap_to"), span(.34f));
    ELEMENT(Button, mJumpBkBtn, text("lists_jump_back"), span(.25f));
    ELEMENT(Button, mJumpFwdBtn, text("lists_jump_forward"), span(.25f));
    ELEMENT(Button, mScrollBkBtn, text("lists_back"), span(.25f));
    ELEMENT(Button, mScrollFwdBtn, text("lists_forward"), span(.25f));

    void Show() {
        mKindDropDown->SetOptions({"Vertical", "Vertical Snap", "Vertical Loop", "Vertical SnapLoop", "Horizontal",
            "Horizontal Snap", "Horizontal Loop", "Horizontal SnapLoop", "Centre", "2D"});
        mKindDropDown->onValueChanged = bind(this, &ListsView::Choose);
        mInitUpdateTgl->onValueChanged = bind(this, &ListsView::NameButtons);
        mGenListBtn->onClick = bind(this, &ListsView::GenList);

        mPlus1Btn->onClick = bind(this, [this] {
            ++mInserted;
            // Added at the end like "append", but followed by a whole update, whereas Insert()
            // tells the list about one index only.
            mItems.add({Format::text("+1 {0} {1}", fillName(), mInserted)});
            Update(fillsAnew());
        });
        mPrependBtn->onClick = bind(this, [this] { Insert("prepend", 0); });
        mAppendBtn->onClick = bind(this, [this] { Insert("append", mItems.size()); });

        mSnapToBtn->onClick = bind(this, [this] { current().LerpToIndex(focus()); });
        mJumpBkBtn->onClick = bind(this, [this] { current().JumpBackward(); });
        mJumpFwdBtn->onClick = bind(this, [this] { current().JumpForward(); });
        mScrollBkBtn->onClick = bind(this, [this] { current().LerpBackward(); });
        mScrollFwdBtn->onClick = bind(this, [this] { current().LerpForward(); });

        mBatchRemoveTgl->onValueChanged = bind(this, [this](bool on) { mBatchRemoveBtn->SetInteractable(on); });
        mBatchRemoveBtn->onClick = bind(this, &ListsView::RemoveMarked);
        mBatchRemoveBtn->SetInteractable(false);

        Choose(Vertical);
        // NameButtons() has to be connected by now, or the two buttons would stay without a text.
        // The length is set next, as GenList() reads it from the field.
        mInitUpdateTgl->SetIsOn(true);  // also calls NameButtons()
        mInitDobjLenTxt->SetText("10000");
        GenList();
    }

    // The keys A and S jump back and forward, once each time they are pressed.
    void OnFrame() override {
        char key = 0;
        // A goes before S when both are held. Letting go of A while S is still held then counts as
        // a press of S.
        for (char one : {'a', 's'})
            if (!key && engine::Window::isHeld(one)) key = one;
        // Calls the button's own handler, so that key and button can't come to differ.
        if (key && key != mKey) (key == 'a' ? mJumpBkBtn : mJumpFwdBtn)->onClick();
        mKey = key;
    }

    bool fillsAnew() { return mInitUpdateTgl->isOn(); }
    const char* fillName() { return fillsAnew() ? "Init" : "Updt"; }
    void NameButtons(bool anew) {
        mGenListBtn->SetText(anew ? "Init&Focus" : "Update&Focus");
        mPlus1Btn->SetText(anew ? "+1Init" : "+1Update");
    }

    void GenList() {
        auto count = Format::toWhole(mInitDobjLenTxt->text());
        if (!count) return;
        // Limited while it still has 64 bits, so a huge number can't overflow the int: 2000000
        // becomes 1000000, and -5 becomes 0. Text that isn't a whole number has left the list as
        // it was.
        mItems.resize(int(std::clamp<int64_t>(*count, 0, kMostItems)));
        // Replaces old items too, and with them their marks and shelves.
        for (int i = 0; i < mItems.size(); ++i) mItems[i] = {Format::text("{0} {1}", fillName(), i)};
        Update(fillsAnew());
    }

    void Choose(int kind) {
        // Kinds 8 and 9 aren't sums of traits. Without this, 9 would have the bit of Snaps set,
        // and the shelves would snap.
        int traits = kind < Centre ? kind : 0;
        mSideways = traits & Sideways;
        mShelves->SetActive(kind == TwoDimensional);
        mStrip->SetActive(mSideways);
        mList->SetActive(!mSideways && kind != TwoDimensional);

        using enum ListView::Stop;
        // Only now, since current() goes by mSideways and by whether the shelves are active, which
        // are both set above.
        ListView& list = current();
        list.stop = kind == Centre ? Center : traits & Snaps ? Start : Anywhere;
        list.loops = traits & Loops;
        constexpr float kEverySecond = 1, kNever = 0;
        list.autoScroll = list.loops ? kEverySecond : kNever;
        constexpr bool kAnew = true;
        // The list that has just come up may hold nothing yet, or older items, so it is filled
        // whatever the toggle says.
        Update(kAnew);
    }

    // Shelves are always filled anew.
    void Update(bool anew) {
        if (mShelves->node().active()) return mShelves.Show(mItems, bind(this, &ListsView::FillShelf), focus());
        if (anew) return (mSideways ? mStrip : mList).Show(mItems, bind(this, &ListsView::Fill), focus());
        // Updating in place relies on an earlier Show() of the same list, which Choose() sees to.
        current().Refresh();
        current().ScrollTo(focus());
    }

    void Fill(Cell& cell, Item& item, int index) {
        cell.mTtlTxt->SetText(item.title);
        // The mark lives in the item and not in the row, so it comes back when the item is
        // scrolled into view again.
        cell.mRemoveTgl->SetIsOnWithoutNotify(item.marked);
        cell.mRemoveTgl->onValueChanged = bind(this, [this, index](bool on) {
            // Goes by index and not by the reference to the item, which need not hold once the
            // array has changed. While marking is off, a touch removes the item at once.
            if (mBatchRemoveTgl->isOn()) mItems[index].marked = on;
            else Remove(index);
        });
    }

    void FillShelf(Shelf& shelf, Item& item) {
        if (!item.shelf) {
            constexpr int kOnShelf = 12;
            // Made when the shelf is first filled and then kept with its item. With the 10000
            // items of the start, making all shelves at once would mean 120000 more.
            item.shelf = Array<Item>(0);
            for (int i = 0; i < kOnShelf; ++i) item.shelf.add({item.title + "-" + Format::number(int64_t(i))});
        }
        shelf.Show(item.title, item.shelf);
    }

    void Insert(const char* title, int index) {
        ++mInserted;
        mItems.insert(index, {Format::text("{0} {1}", title, mInserted)});
        // The list hears of the item only after it is in the array. The index is 0 for the front,
        // or the old size for the end.
        current().ItemInserted(index);
    }

    void Remove(int index) {
        mItems.removeAt(index);
        current().ItemRemoved(index);
    }

    void RemoveMarked() {
        // From the back, so that a removal moves only items that have been looked at. With marks
        // at 2 and 5, 5 goes first and 2 is still in its place. An empty array ends the loop at
        // once.
        for (int i = mItems.size(); i--;)
            if (mItems[i].marked) mItems.removeAt(i);
        current().Refresh();
    }

    // The one list that Choose() has left active. The shelves are asked about first, as mSideways
    // is false for them too.
    ListView& current() { return mShelves->node().active() ? *mShelves : mSideways ? *mStrip : *mList; }
    // Text that isn't a whole number counts as 0, the first item.
    int focus() { return int(Format::toWhole(mIndexInput->text()).value_or(0)); }  // the item that the list shall show first

    static constexpr int kMostItems = 1000000;
    Array<Item> mItems = Array<Item>(0);
    int mInserted = 0;
    char mKey = 0;  // the key that is held
    bool mSideways = false;
};

}  // namespace

void openLists() { CreateFromTemplate<ListsView>("Tools/lists", Look::Page)->Show(); }
