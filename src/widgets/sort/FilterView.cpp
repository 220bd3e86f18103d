#include "widgets/sort/FilterView.h"

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Layout.h"
#include "model/open/Sort.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::SortWindow {

using namespace engine::kit;

static void paintFlat(Node& control, Color ground, Label& words, Color ink) {
    control.GetComponent<Image>()->SetColor(ground);
    control.GetComponent<Image>()->SetShape({.radius = kRound});
    TextStyle style = words.style();
    style.color = ink;
    words.SetStyle(style);
}

void FilterView::Cell::Show(const Choice& choice) {
    mTgl->SetText(choice.text);
    mTgl->label()->SetActive(!choice.text.empty());  // a frame alone stands in the middle
    mTgl->FakeInteractable(choice.isOpen);
    mImg->SetActive(!choice.picture.empty());
    if (!choice.picture.empty()) LoadAsync(*mImg, choice.picture);
    mTacticIcon->SetActive(choice.tactics != 0);
    if (choice.tactics) mTacticIcon->UpdateIcon(choice.tactics);
    mWearFrame->SetActive(choice.wearFrame != 0);
    if (choice.wearFrame) mWearFrame->SetIcon(choice.wearFrame);
    mTacticIcon->SetCatchesRays(false);
    mWearFrame->SetCatchesRays(false);
}

void FilterView::Show(const Builder& builder, const Array<Group>& first) {
    mList = builder.mList;
    mSetting = SortSetting::Load(mList);
    mTerm = {mSetting.term};
    mDir = {int(mSetting.dir)};
    mSortGroups = first.copy();
    if (mList.kind != SortedList::AutoAssign) mSortGroups.addAll(SortGroups(builder, mTerm, mDir));
    mPages = FilterPages(builder, mSetting);

    for (Button* button : {mResetBtn.get(), mAllResetBtn.get()}) paintFlat(button->node(), kNothing, *button->label(), kAccent);
    auto& captions = CaptionsOf(mList);
    mResetBtn->SetText(T(captions.reset));
    if (captions.allReset) mAllResetBtn->SetText(T(captions.allReset));
    mRadio2Btn->SetActive(!mSortGroups.empty());
    mRadio2Btn->SetBtns({T(captions.sortTab), T(captions.filterTab)}, bind(this, &FilterView::ShowTab));
    mRadio4Btn->SetBtns(mPages.map([](auto& page) { return page.title; }), bind(this, &FilterView::ShowTab));
    for (int i = 0; i < mPages.size(); ++i) mRadio4Btn->SetEnable(i, mPages[i].isOpen);
    mResetBtn->onClick = bind(this, [this] { Reset({mPages[mRadio4Btn->CurrentTab()]}); });
    mAllResetBtn->onClick = bind(this, [this] { Reset(mPages); });
    ShowTab();
}

void FilterView::Save() {
    mSetting.term = mTerm[0];
    mSetting.dir = SortDir(mDir[0]);
    mSetting.Save(mList);
}

void FilterView::ShowTab() {
    bool hasPages = isFilter() && mPages.size() > 1;
    mRadio4Btn->SetActive(hasPages);
    mResetBtn->SetActive(isFilter());
    mAllResetBtn->SetActive(hasPages);
    for (auto& section : mSections) section->node().DestroyNow();
    mSections.clear();
    mShown.clear();
    for (int i = 0; i < groups().size(); ++i)
        if (!groups()[i].choices.empty() || !groups()[i].title.empty()) ShowGroup(groups()[i], i);
    Refresh();
    OnTab(isFilter());
}

void FilterView::ShowGroup(const Group& group, int index) {
    auto& section = *mSections.emplace_back(mSection.Clone());
    section.mTitleTxt->SetText(group.title);
    section.mNoteTxt->SetText(group.note);
    section.node().GetComponent<Image>()->SetColor(kNothing);
    for (int i = 0; i < group.choices.size(); ++i) {
        auto& cell = *section.mCell.Clone(section.mChoices);
        cell.node().GetOrAddComponent<LayoutElement>()->SetSpan(1.f / float(group.columns));
        cell.Show(group.choices[i]);
        paintFlat(cell.mTgl->node(), kPanel, *cell.mTgl->label(), kInk);
        cell.mTgl->SetOnClick(bind(this, [this, index, i] { Choose(index, i); }));
        mShown.push_back({cell.mTgl.get(), index, i});
    }
}

void FilterView::Choose(int index, int i) {
    auto& group = groups()[index];
    auto& choice = group.choices[i];
    if (!choice.isOpen) {
        if (!choice.reason.empty()) LockableButton::OpenLockDialog(choice.reason);
        return;
    }
    bool isOn = group.chosen.contains(choice.value);
    if (isOn && group.rule == Group::One) return;
    if (group.rule != Group::Any) group.chosen.clear();
    if (isOn) group.chosen.remove(choice.value);
    else group.chosen.add(choice.value);
    Refresh();
}

void FilterView::Reset(const Array<Page>& pages) {
    for (auto& page : pages)
        for (auto& group : page.groups) group.chosen.clear();
    Refresh();
}

void FilterView::Refresh() {
    for (auto& [toggle, group, choice] : mShown)
        toggle->SetIsOnWithoutNotify(groups()[group].chosen.contains(groups()[group].choices[choice].value));
    for (int i = 0; i < mPages.size(); ++i) mRadio4Btn->Badge(i).Set(mPages[i].isSet());
    mRadio2Btn->Badge(1).Set(mPages.find([](auto& page) { return page.isSet(); }));
}

}  // namespace Palvo::Scenes::SortWindow
