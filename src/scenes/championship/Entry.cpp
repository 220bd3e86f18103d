// Entering a championship: the choice of a division, its confirmation, and the answer.
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "model/open/Organization.h"
#include "scenes/championship/Divisions.h"
#include "scenes/pvp/Panels.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Entry {

// Compared with the `type` of an entry's limit_over_info. A value such as 1 is neither: the
// division can be opened, but not entered with this squad.
enum LimitOverType { Fits = 0, Closed = 2 };

namespace DivisionSelectDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTxt, text("trovex_entry_select_division"), heading);
    ELEMENT(EventBanner, mEvent);
    ELEMENT(SquadLimits, mSquad);
    ELEMENT(Template<DivisionCell>, mCellTemp);
    ELEMENT(Button, mCancelBtn, text("common_cancel"));
};

// Lists the divisions and opens a ConfirmDialog for the chosen one. The way back from there runs
// through the mRefreshCb that OnClickCell hands over, which closes this window too.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Wired before the check below, so that the window can be left even when there is no info.
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& info = mBuilder->mTrovexInfo;
        if (!info) return logWarning("TROVEX情報がないよ！");
        mView->mEvent->Show(*info, {});
        mView->mEvent->mInfoBtnPi->SetActive(false);
        // The limits belong to a single division, so none are passed here and the notice stays
        // untouched.
        mView->mSquad->Show(false, SquadOf(*info), nullptr);
        for (auto& entry : info->entry_division_info)
            mView->mCellTemp.Clone()->Show({entry->division_info, entry->limit_count_msg, entry->victory_reward_list,
                isEntered(*entry), bind(this, [this, entry] { OnClickCell(entry); })});
    }

    // Compares ids, as the two division infos may be different objects. Without a division of his
    // own the user has entered none. It needs mTrovexInfo, which Show has checked before any cell
    // exists.
    bool isEntered(const SSvPvPCSEntryDivisionInfo& entry) const {
        auto& own = mBuilder->mTrovexInfo->division_info;
        return own && own->id == entry.division_info->id;
    }

    void OnClickCell(const Ref<SSvPvPCSEntryDivisionInfo>& entry) {
        // Checked first, so the user's own division gives this message even when it is closed.
        if (isEntered(*entry)) return QuickDialog(T("trovex_entry_reentry_error"));
        // Only type 2 stops here. With type 0, type 1 or no limits at all the confirmation opens
        // and decides what its button does.
        if (auto& limits = entry->limit_over_info; limits && limits->type == Closed) return QuickDialogCloseOnly(limits->msg);
        auto confirmation = New<ConfirmDialog::Builder>();
        confirmation->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        confirmation->mTrovexInfo = mBuilder->mTrovexInfo;
        confirmation->mEntryDivisionInfo = entry;
        confirmation->mRefreshCb = bind(this, [this] { CloseAnd(mBuilder->mRefreshCb); });
        confirmation->AddScene();
    }

    // The callback holds the builder and not the scene, so it doesn't need this window once that
    // is closed. The tab changes before `then` runs, and mTrovexInfo is the info this window was
    // opened with, not the reply to an entry.
    void CloseAnd(const Callback<>& then) {
        CloseWith({}, unbound([from = mBuilder, then] {
            if (from->mTrovexInfo && !HasDivision(*from->mTrovexInfo)) from->mChangeTabCb();
            then();
        }));
    }

    void OnBack2PreviousScene() override { CloseAnd({}); }
};

SCREEN("Prefabs/MatchPvP/win_trovex_divisionlist")

}  // namespace
}  // namespace DivisionSelectDialog

namespace ConfirmDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(SquadLimits, mSquad);
    ELEMENT(Label, mRewardTxt, text("trovex_entry_division_victory_reward"), note);
    ELEMENT(Shared::MultiIcon2[4], mRewardIcons, span(.18f));
    // This text is for a squad that doesn't fit. Show replaces it when the squad may enter.
    ELEMENT(Button, mEntryBtn, text("trovex_entry_btn_to_org"), filled);
    ELEMENT(Button, mCancelBtn, text("common_cancel"));
};

// Needs mTrovexInfo as well as mEntryDivisionInfo from its opener, but only the latter is checked.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& entry = mBuilder->mEntryDivisionInfo;
        if (!entry) return logWarning("エントリー情報がないよ！");
        mView->mDivisionInfo->Set(entry->division_info);
        mView->mSquad->Show(mBuilder->mIsTrovexExtend, SquadOf(*mBuilder->mTrovexInfo), entry->limit_over_info);
        ShowPrizes(mView->mRewardIcons, entry->victory_reward_list);
        // Missing limits count as not fitting: the button then leads to the squad's screen instead
        // of sending an entry.
        bool fits = entry->limit_over_info && entry->limit_over_info->type == Fits;
        if (fits) mView->mEntryBtn->SetText(T("trovex_entry_btn_entry"));
        mView->mEntryBtn->onClick = fits ? bind(this, &Scene::OnClickEntry) : opens<OrganizationTop::Builder>();
    }

    void OnClickEntry() {
        int division = mBuilder->mEntryDivisionInfo->division_info->id;
        AddIndependentJob(
            PvPChampionship::PvpCsEntryRequest::Create(mBuilder->mTrovexInfo->event_id, division), [this](auto reply) {
                auto result = New<ResultDialog::Builder>();
                // The reply carries the championship after the entry, with the new division in it,
                // which the result looks up.
                result->mTrovexInfo = reply->cs_info;
                // The refresh is passed on rather than called, so the list below stays until the
                // result is left.
                result->mRefreshCb = mBuilder->mRefreshCb;
                // The result opens only after this window has closed. The callback owns its
                // builder until then.
                CloseWith({}, unbound([result] { result->AddScene(); }));
            });
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_choosedivision")

}  // namespace
}  // namespace ConfirmDialog

namespace ResultDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEnteredCaptionTxt, heading);
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(Label, mLimitCntTxt, note);
    ELEMENT(Label, mEnteredMsgTxt);
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        auto& info = mBuilder->mTrovexInfo;
        // Reads info and its division without a check, so it may run only behind the test in the
        // next line.
        auto isOwn = [&](auto& entry) { return entry->division_info->id == info->division_info->id; };
        // The user's division is looked up in the list because the remark on its limits is kept in
        // the entry, not in division_info.
        auto* entry = info && info->division_info ? info->entry_division_info.find(isOwn) : nullptr;
        if (!entry) return logWarning("エントリー情報がないよ！");
        mView->mDivisionInfo->Set((*entry)->division_info);
        mView->mLimitCntTxt->SetText((*entry)->limit_count_msg);
        mView->mEnteredCaptionTxt->SetText(info->entered_caption);
        mView->mEnteredMsgTxt->SetText(info->entered_msg);
    }

    // This is where the callback handed down from the list of divisions runs at last: it closes
    // that list, and then calls the refresh of whoever opened it.
    void OnBack2PreviousScene() override { CloseWith({}, mBuilder->mRefreshCb); }
};

SCREEN("Prefabs/MatchPvP/win_trovex_comfirmdivision")

}  // namespace
}  // namespace ResultDialog
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Entry
