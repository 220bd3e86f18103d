/*
 * Lets a user choose the order and the filters of a list. Show() loads the saved setting, makes
 * groups of choices from it and lays them out on sheets: sheet 0 holds the order, sheet n + 1 the
 * filter page n. A tap goes to Choose(), which changes the `chosen` values of one group, and
 * Refresh() then brings toggles and badges in line with all groups. The setting is written back
 * only in Save().
 */
#include "widgets/sort/FilterView.h"

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "model/open/Sort.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::SortWindow {

using namespace engine::kit;

// The node must carry an Image. The style is copied and put back with only its colour changed, so
// the rest of the label's look stays.
static void paintFlat(Node& control, Color ground, Label& words, Color ink) {
    control.GetComponent<Image>()->SetColor(ground);
    control.GetComponent<Image>()->SetShape({.radius = kRound});
    TextStyle style = words.style();
    style.color = ink;
    words.SetStyle(style);
}

void FilterView::Cell::Show(const Choice& choice) {
    mTgl->SetText(choice.text);
    mTgl->label()->SetActive(!choice.text.empty());  // an icon without words stands in the middle
    // A closed choice still has to take taps, because Choose() answers them with the reason for
    // the lock.
    mTgl->FakeInteractable(choice.isOpen);
    mImg->SetActive(!choice.picture.empty());
    mTacticIcon->SetActive(choice.tactics != 0);
    if (choice.tactics) mTacticIcon->UpdateIcon(choice.tactics);
    mWearFrame->SetActive(choice.wearFrame != 0);
    if (choice.wearFrame) mWearFrame->SetIcon(choice.wearFrame);

    // Taps on them are for the toggle below.
    mTacticIcon->SetCatchesRays(false);
    mWearFrame->SetCatchesRays(false);
}

// Kept apart from Show() so that a sheet's pictures are asked for only when its tab comes up.
void FilterView::Cell::LoadPicture(const Choice& choice) {
    if (!choice.picture.empty()) LoadAsync(*mImg, choice.picture);
}

void FilterView::Show(const Builder& builder, const Array<Group>& first) {
    mList = builder.mList;
    mSetting = SortSetting::Load(mList);
    // Both arrays must be filled before SortGroups() gets them, since its groups work on these
    // arrays.
    mTerm = {mSetting.term};
    mDir = {int(mSetting.dir)};
    // The order's groups are added to a copy, so the caller's array doesn't grow.
    mSortGroups = first.copy();
    // The automatic line-up has filters alone: there is no list that could be sorted.
    if (mList.kind != SortedList::AutoAssign) mSortGroups.addAll(SortGroups(builder, mTerm, mDir));
    mPages = FilterPages(builder, mSetting);

    for (Button* button : {mResetBtn.get(), mAllResetBtn.get()}) paintFlat(button->node(), kNothing, *button->label(), kAccent);
    auto& captions = CaptionsOf(mList);
    mResetBtn->SetText(T(captions.reset));
    if (captions.allReset) mAllResetBtn->SetText(T(captions.allReset));
    // The page is looked up at the tap, so the button clears whichever tab is open then.
    mResetBtn->onClick = bind(this, [this] { Reset(mPages[mRadio4Btn->CurrentTab()]); });
    mAllResetBtn->onClick = bind(this, [this] {
        for (auto& page : mPages) Reset(page);
    });

    mRadio2Btn->SetActive(!mSortGroups.empty());
    mRadio2Btn->SetBtns({T(captions.sortTab), T(captions.filterTab)}, bind(this, &FilterView::ShowTab));
    mRadio4Btn->SetBtns(mPages.map([](auto& page) { return page.title; }), bind(this, &FilterView::ShowTab));
    for (int i = 0; i < mPages.size(); ++i) mRadio4Btn->SetEnable(i, mPages[i].isOpen);

    // The sequence matters: groupsOf() takes sheet 0 for the order and page n for sheet n + 1. An
    // order without groups gets its empty sheet too, or all filter sheets would move down by one.
    AddSheet(mSortGroups);
    for (auto& page : mPages) AddSheet(page.groups);
    mSheet = currentSheet();
    KeepHeight();
    LoadPictures(mSheet);
    Refresh();
}

void FilterView::Save() {
    // Index 0 needs a value in both arrays. A group with the rule One ensures it, as Choose()
    // never leaves such a group empty.
    mSetting.term = mTerm[0];
    mSetting.dir = SortDir(mDir[0]);
    mSetting.Save(mList);
}

// ---- Sheets

void FilterView::AddSheet(const Array<Group>& groups) {
    int sheet = int(mSheets.size());
    mSheets.push_back(&column(box(*mSection.node()->parent(), "Choices"), {}, kGap));
    room(*mSheets.back(), {.growX = 1});
    // Groups without title and choices are left out, but `i` still counts them, so it remains
    // valid as an index into groupsOf().
    for (int i = 0; i < groups.size(); ++i)
        if (!groups[i].choices.empty() || !groups[i].title.empty()) AddGroup(sheet, i);
}

void FilterView::AddGroup(int sheet, int index) {
    const Group& group = groupsOf(sheet)[index];
    auto& section = *mSection.Clone(mSheets[size_t(sheet)].get());
    section.mTitleTxt->SetText(group.title);
    section.mNoteTxt->SetText(group.note);
    section.node().GetComponent<Image>()->SetColor(kNothing);

    for (int i = 0; i < group.choices.size(); ++i) {
        auto& cell = *section.mCell.Clone(section.mChoices);
        // Four columns give each cell a span of 0.25. `columns` must not be 0.
        cell.node().GetOrAddComponent<LayoutElement>()->SetSpan(1.f / float(group.columns));
        cell.Show(group.choices[i]);
        paintFlat(cell.mTgl->node(), kPanel, *cell.mTgl->label(), kInk);
        cell.mTgl->SetOnClick(bind(this, [this, sheet, index, i] { Choose(sheet, index, i); }));
        mShown.push_back({&cell, sheet, index, i});
    }
}

void FilterView::LoadPictures(int sheet) {
    for (auto& shown : mShown)
        if (shown.sheet == sheet) shown.cell->LoadPicture(groupsOf(sheet)[shown.group].choices[shown.choice]);
}

// ---- Tabs

FilterView::Parts FilterView::partsOf(int sheet) const {
    // With three pages, sheet 2 shows the page tabs, both reset buttons and itself; sheet 0 shows
    // none of these but itself. With a single page, the tabs and the button for all pages would
    // add nothing.
    bool hasFilters = sheet != kSorting;
    bool hasPages = hasFilters && mPages.size() > 1;
    Parts parts = {{mRadio4Btn.node(), hasPages}, {mResetBtn.node(), hasFilters}, {mAllResetBtn.node(), hasPages}};
    for (int i = 0; i < int(mSheets.size()); ++i) parts.push_back({mSheets[size_t(i)].get(), i == sheet});
    AddParts(parts, hasFilters);
    return parts;
}

// The window is as high as its highest sheet needs it, so that no tab or button moves away from the finger.
void FilterView::KeepHeight() {
    Node& frame = *node().Find("scaller");
    // Each sheet is shown in turn and measured at the frame's present width. Heights of 600, 900
    // and 750 make the frame 900 high.
    float highest = 0;
    int first = mSortGroups.empty() ? kSorting + 1 : kSorting;  // a sheet without groups is never seen
    for (int sheet = first; sheet < int(mSheets.size()); ++sheet) {
        for (auto& [part, isSeen] : partsOf(sheet)) part->SetActive(isSeen);
        highest = std::max(highest, engine::Layout::height(frame, frame.rect().width).preferred);
    }

    // The loop leaves the last sheet visible, so the current one has to be brought back.
    for (auto& [part, isSeen] : partsOf(mSheet)) part->SetActive(isSeen);
    room(frame, {.height = highest});
}

// All sheets lie in one list, in which the new one begins at its top.
void FilterView::ShowTab() {
    mSheet = currentSheet();
    LoadPictures(mSheet);
    for (auto& [part, isSeen] : partsOf(mSheet)) part->SetActive(isSeen);
    // Without this, the swing of the old sheet would carry the new one away from its top.
    mScrollRect->SetVelocity({});
    mScrollRect->SetNormalizedPosition({0, 1});
}

// ---- Choices

void FilterView::Choose(int sheet, int groupIndex, int choiceIndex) {
    auto& group = groupsOf(sheet)[groupIndex];
    auto& choice = group.choices[choiceIndex];
    if (!choice.isOpen) {
        if (!choice.reason.empty()) LockableButton::OpenLockDialog(choice.reason);
        return;
    }

    // Has to be read before the group is cleared below.
    bool isOn = group.chosen.contains(choice.value);
    if (isOn && group.rule == Group::One) return;

    // With the rule Any, a tap on 5 turns {2, 5} into {2}, and a tap on 7 makes {2, 5, 7}. With
    // other rules, a tap on 5 turns {2} into {5}. Under a rule that is neither Any nor One,
    // tapping the chosen value leaves the group empty.
    if (group.rule != Group::Any) group.chosen.clear();  // a new choice takes the place of the old one
    if (isOn) group.chosen.remove(choice.value);
    else group.chosen.add(choice.value);
    Refresh();
}

// Takes filter pages only, so no reset touches the order.
void FilterView::Reset(Page& page) {
    for (auto& group : page.groups) group.chosen.clear();
    Refresh();
}

void FilterView::Refresh() {
    for (auto& [cell, sheet, index, i] : mShown) {
        const Group& group = groupsOf(sheet)[index];
        // Set without notice, because this shows a state and isn't another tap.
        cell->mTgl->SetIsOnWithoutNotify(group.chosen.contains(group.choices[i].value));
    }
    for (int i = 0; i < mPages.size(); ++i) mRadio4Btn->Badge(i).Set(mPages[i].isSet());
    mRadio2Btn->Badge(kFilterTab).Set(mPages.find([](auto& page) { return page.isSet(); }));
}

}  // namespace Palvo::Scenes::SortWindow
