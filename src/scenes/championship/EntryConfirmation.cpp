// A division of the championship before it is entered: whether the squad fits, and what there is to win.
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "model/open/Organization.h"
#include "scenes/championship/Divisions.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::ConfirmDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(SquadLimits, mSquad);
    ELEMENT(Label, mRewardTxt, text("trovex_entry_division_victory_reward"), note);
    ELEMENT(Shared::MultiIcon2[4], mRewardIcons, span(.18f));
    ELEMENT(Button, mEntryBtn, text("trovex_entry_btn_to_org"), filled);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Shows one division against the squad and either enters it or leads to the squad's screen. The
// opener has to set mTrovexInfo, mEntryDivisionInfo and mRefreshCb.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Comes before the check, so that the window can be left without an entry to show.
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& entry = mBuilder->mEntryDivisionInfo;
        if (!entry) return logWarning("エントリー情報がないよ！");
        mView->mDivisionInfo->Set(entry->division_info);
        mView->mSquad->Show(mBuilder->mIsTrovexExtend, SquadOf(*mBuilder->mTrovexInfo), entry->limit_over_info);
        ShowPrizes(mView->mRewardIcons, entry->victory_reward_list);
        // Only limits of type 0 allow an entry. With type 1, or with no limits given, the button
        // keeps its first text and opens the squad's screen.
        bool fits = entry->limit_over_info && entry->limit_over_info->type == Fits;
        if (fits) mView->mEntryBtn->SetText(T("trovex_entry_btn_entry"));
        mView->mEntryBtn->onClick = fits ? bind(this, &Scene::OnClickEntry) : opens<OrganizationTop::Builder>();
    }

    void OnClickEntry() {
        int division = mBuilder->mEntryDivisionInfo->division_info->id;
        AddIndependentJob(
            PvPChampionship::PvpCsEntryRequest::Create(mBuilder->mTrovexInfo->event_id, division), [this](auto reply) {
                auto result = New<ResultDialog::Builder>();
                // Taken from the reply, since mBuilder->mTrovexInfo still lacks the new division.
                result->mTrovexInfo = reply->cs_info;
                result->AddScene();
                Close();
                // Runs after the result has been added and this window told to close. The callback
                // set by the list of divisions closes that list as well.
                mBuilder->mRefreshCb();
            });
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_choosedivision")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::ConfirmDialog
