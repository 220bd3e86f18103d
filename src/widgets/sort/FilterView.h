#pragma once

#include "engine/ui/ScrollRect.h"
#include "model/sort/SortSetting.h"
#include "ui/Buttons.h"
#include "ui/ViewBase.h"
#include "widgets/Icons.h"
#include "widgets/RadioBtn.h"
#include "widgets/sort/Choices.h"

namespace Palvo::Scenes::SortWindow {

// How the user wants to see a list. Windows that ask for it derive their view from this one.
class FilterView : public DaskExtensions::ViewBase {
public:
    // Shows what was last saved. `first` are groups of choices that stand above those for the order.
    void Show(const Builder& builder, const Array<Group>& first = {});
    void Save();

protected:
    struct Cell : Component {
        ELEMENT(ToggleNoReactIsOn, mTgl);
        ELEMENT(RawImage, mImg, in(mTgl), tall(48));
        ELEMENT(TacticIcon, mTacticIcon, in(mTgl), tall(48));
        ELEMENT(WearFrame, mWearFrame, in(mTgl), tall(48));

        void Show(const Choice& choice);
        void LoadPicture(const Choice& choice);
    };
    struct Section : Component {
        ELEMENT(Label, mTitleTxt);
        ELEMENT(Label, mNoteTxt);
        ELEMENT(Node, mChoices);
        ELEMENT(Template<Cell>, mCell, span(.3f));
    };
    ELEMENT(Shared::RadioBtn, mRadio2Btn, top);  // tabs: the order, and the filters
    ELEMENT(Shared::RadioBtn, mRadio4Btn, top);  // tabs: the pages of the filters
    ELEMENT(ScrollRect, mScrollRect);
    ELEMENT(Template<Section>, mSection, in(mScrollRect));  // its copies lie on sheets, one for each tab
    ELEMENT(Button, mResetBtn, bottom, span(.5f));
    ELEMENT(Button, mAllResetBtn, bottom, span(.5f));

    // Everything that some tabs show and others don't, with whether a certain tab shows it.
    using Parts = std::vector<std::pair<Node*, bool>>;
    virtual void AddParts(Parts& /*parts*/, bool /*isFilter*/) const {}
    SortedList mList = SortFilter::Mode::PlayerList;
    SortSetting mSetting;

private:
    static constexpr int kFilterTab = 1;  // of mRadio2Btn
    static constexpr int kSorting = 0;    // the sheet with the order; those of the filters follow
    struct Shown {                        // a cell, and the choice in it
        Handle<Cell> cell;
        int sheet, group, choice;
    };
    bool isFilter() const { return mSortGroups.empty() || mRadio2Btn->CurrentTab() == kFilterTab; }
    int currentSheet() const { return isFilter() ? 1 + mRadio4Btn->CurrentTab() : kSorting; }
    Array<Group>& groupsOf(int sheet) { return sheet == kSorting ? mSortGroups : mPages[sheet - 1].groups; }
    Parts partsOf(int sheet) const;
    void KeepHeight();
    void ShowTab();
    void LoadPictures(int sheet);
    void AddSheet(const Array<Group>& groups);
    void AddGroup(int sheet, int index);
    void Choose(int sheet, int groupIndex, int choiceIndex);
    void Reset(Page& page);
    void Refresh();

    Array<int> mTerm, mDir;  // what the list is sorted by, and which way: one value each, which a Group changes in its array
    Array<Group> mSortGroups;
    Array<Page> mPages;
    std::vector<Handle<Node>> mSheets;
    int mSheet = kSorting;  // the one that is shown
    std::vector<Shown> mShown;
};

}  // namespace Palvo::Scenes::SortWindow
