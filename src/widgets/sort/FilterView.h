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
    // Shows what was last saved. `first` are choices that the window has before the order.
    void Show(const Builder& builder, const Array<Group>& first = {});
    void Save();

protected:
    struct Cell : Component {
        ELEMENT(ToggleNoReactIsOn, mTgl);
        ELEMENT(RawImage, mImg, in(mTgl), tall(48));
        ELEMENT(TacticIcon, mTacticIcon, in(mTgl), tall(48));
        ELEMENT(WearFrame, mWearFrame, in(mTgl), tall(48));

        void Show(const Choice& choice);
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
    ELEMENT(Template<Section>, mSection, in(mScrollRect));
    ELEMENT(Button, mResetBtn, bottom, span(.5f));
    ELEMENT(Button, mAllResetBtn, bottom, span(.5f));

    virtual void OnTab(bool /*isFilter*/) {}
    SortedList mList = SortFilter::Mode::PlayerList;
    SortSetting mSetting;

private:
    struct Shown {
        Handle<ToggleNoReactIsOn> toggle;
        int group, choice;
    };
    bool isFilter() const { return mSortGroups.empty() || mRadio2Btn->CurrentTab() == 1; }
    const Array<Group>& groups() const { return isFilter() ? mPages[mRadio4Btn->CurrentTab()].groups : mSortGroups; }
    void ShowTab();
    void ShowGroup(const Group& group, int index);
    void Choose(int group, int choice);
    void Reset(const Array<Page>& pages);
    void Refresh();

    Array<int> mTerm, mDir;
    Array<Group> mSortGroups;
    Array<Page> mPages;
    std::vector<Handle<Section>> mSections;
    std::vector<Shown> mShown;
};

}  // namespace Palvo::Scenes::SortWindow
