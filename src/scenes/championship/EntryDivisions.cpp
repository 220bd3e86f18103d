// Entering a championship: the choice of a division.
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "scenes/championship/Divisions.h"
#include "scenes/pvp/Panels.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::DivisionSelectDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTxt, text("trovex_entry_select_division"), heading);
    ELEMENT(EventBanner, mEvent);
    ELEMENT(SquadLimits, mSquad);
    ELEMENT(Template<DivisionCell>, mCellTemp);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Makes a cell for each division and passes the chosen one to ConfirmDialog. Both ways out, the
// back step and the refresh after an entry, go through CloseAnd, so that the tab is checked each
// time.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& info = mBuilder->mTrovexInfo;
        if (!info) return logWarning("TROVEX情報がないよ！");

        mView->mEvent->Show(*info, {});  // nothing happens when the time is up
        mView->mEvent->mInfoBtnPi->SetActive(false);
        mView->mEvent->MakeLow();
        // Only the radar is filled, because limits are known per division and none is chosen yet.
        mView->mSquad->ShowRadar(SquadOf(*info));

        // Each click callback captures its own `entry` by value, as the loop's reference is gone
        // when the user taps.
        for (auto& entry : info->entry_division_info)
            mView->mCellTemp.Clone()->Show({.division = entry->division_info,
                .limitTitle = T("trovex_entry_limit_msg"),
                .remark = entry->limit_count_msg,
                .showsPrizes = true,
                .prizes = entry->victory_reward_list,
                .onClick = bind(this, [this, entry] { OnClickCell(entry); })});
    }

    // Matches by id. A user without a division has entered none, so every cell passes this test.
    bool isEntered(const SSvPvPCSEntryDivisionInfo& entry) const {
        auto& own = mBuilder->mTrovexInfo->division_info;
        return own && own->id == entry.division_info->id;
    }

    void OnClickCell(const Ref<SSvPvPCSEntryDivisionInfo>& entry) {
        if (isEntered(*entry)) return QuickDialog(T("trovex_entry_reentry_error"));
        auto& limits = entry->limit_over_info;
        // Squads over a limit are stopped only when the type is 2. Type 1 goes on to the
        // confirmation, which offers the squad's screen instead of the entry.
        if (limits && limits->type == LimitOverType::Closed) return QuickDialogCloseOnly(limits->msg);

        auto confirmation = New<ConfirmDialog::Builder>();
        confirmation->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        confirmation->mTrovexInfo = mBuilder->mTrovexInfo;
        confirmation->mEntryDivisionInfo = entry;
        // An entry closes this list too, and only then is the opener's refresh called.
        confirmation->mRefreshCb = bind(this, [this] { CloseAnd(mBuilder->mRefreshCb); });
        confirmation->AddScene();
    }

    // Without a division the user is led to the arena's tab, since the championship's would ask him again. So is he after his
    // first entry: mTrovexInfo still tells how things stood before.
    void CloseAnd(const Callback<>& then) {
        // The builder is captured in place of the scene, since this runs when the window has
        // closed. The tab is changed first, so `then` already meets the new one.
        CloseWith(kNoResult, unbound([from = mBuilder, then] {
            if (from->mTrovexInfo && !HasDivision(*from->mTrovexInfo)) from->mChangeTabCb();
            then();
        }));
    }

    // Nothing was entered on this way out, so no refresh is passed on, but the tab may still
    // change.
    void OnBack2PreviousScene() override { CloseAnd({}); }
};

SCREEN("Prefabs/MatchPvP/win_trovex_divisionlist")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::DivisionSelectDialog
