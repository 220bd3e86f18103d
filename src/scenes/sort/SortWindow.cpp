// How the user wants to see a list: its order, and who belongs to it.
#include "model/open/Sort.h"

#include "model/sort/GetSortList.h"
#include "shell/scene/Screen.h"
#include "widgets/sort/FilterView.h"

namespace Palvo::Scenes::SortWindow {
namespace {

struct View : FilterView {
    ELEMENT(Node, mSearchObj, top);
    ELEMENT(Label, mSearchTitleTxt, text("sort_room_match_seach_ttl"), in(mSearchObj));
    ELEMENT(InputField, mInputField, text("sort_room_match_text_box"), in(mSearchObj), span(.65f));
    ELEMENT(Button, mSearchBtn, text("sort_room_match_seach_btn"), in(mSearchObj), span(.35f));
    ELEMENT(Label, mSearchInfoTxt, text("sort_room_match_info"), in(mSearchObj));
    ELEMENT(Button, mApplyBtn, filled);
    ELEMENT(Button, mCancelBtn, wayOut);

    // What the cards show: the value by which they are sorted, or their abilities while the list is filtered by these.
    int shownTerm() const {
        bool isByAbility = mList.kind == SortedList::Players && !mSetting[SortFilter::Filter::Ability].empty();
        return isByAbility ? int(SortFilter::SortTerm::FilterAbility) : mSetting.term;
    }

    void SaveFor(const Builder& builder) {
        using SortFilterSkill::Filter;
        // The list shows the chosen ranks that the skills on offer have. If they have none of these, it shows all ranks.
        if (mList.kind == SortedList::Skills)
            mSetting[Filter::RankChecked] = GetRankChecked(mSetting[Filter::Rank], builder.inheritance_skill_list);
        Save();
    }

private:
    // The search for a private room is on the tab of the order, and not on that of the filters.
    void AddParts(Parts& parts, bool isFilter) const override {
        parts.push_back({mSearchObj.node(), mList.kind == SortedList::Rooms && !isFilter});
    }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mHidden = {mBuilder->mIsHidden};
        mView->Show(*mBuilder, mBuilder->mList.kind == SortedList::Friends ? Array{recordGroup()} : Array<Group>());
        mView->mApplyBtn->SetText(T(CaptionsOf(mBuilder->mList).confirm));
        mView->mCancelBtn->SetText(T(CaptionsOf(mBuilder->mList).cancel));
        mView->mSearchBtn->SetInteractable(false);
        mView->mInputField->onEndEdit =
            bind(this, [this](const String& code) { mView->mSearchBtn->SetInteractable(!code.trim().empty()); });
        mView->mSearchBtn->onClick = mView->mApplyBtn->onClick = bind(this, &Scene::Apply);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    // Whether followers see what the user has achieved.
    Group recordGroup() const {
        Array<Choice> choices = {{0, T("sort_friend_event_show")}, {1, T("sort_friend_event_hide")}};
        return {.title = T("sort_friend_event_title"),
            .choices = choices,
            .chosen = mHidden,
            .rule = Group::One,
            .columns = 2,
            .note = T("sort_friend_event_text")};
    }

    void Apply() {
        if (mBuilder->mCloseCb) {  // without it, nobody makes the list anew, and so nothing is saved
            mView->SaveFor(*mBuilder);
            mBuilder->mCloseCb(
                {.mSortTerm = mView->shownTerm(), .mIsHidden = mHidden[0] == 1, .mSearchTxt = mView->mInputField->text().trim()});
        }
        Close();
    }

    Array<int> mHidden;  // the answer to recordGroup(): a single 0 or 1
};

SCREEN("Prefabs/PlayerList/win_player_list_sort_v111")

}  // namespace
}  // namespace Palvo::Scenes::SortWindow
