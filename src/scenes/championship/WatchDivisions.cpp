// Watching the championship: the choice of a division.
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "scenes/championship/Divisions.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Watch::DivisionSelectDialog {
namespace {

using namespace HttpRequest::PvPChampionship;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTxt, text("pvp_event_watch_divisionlist_title"), heading);
    ELEMENT(Shared::CountDownTimer, mLimitTimeTxt, note);
    ELEMENT(Template<DivisionCell>, mCellTemp);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Makes one cell for each division in mTrovexInfo and finds its tournaments in mTournamentInfos by
// the division's id. A click hands both on to TournamentSelectDialog.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // Bound before the check below, so that the window can be closed even if it stays empty.
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& info = mBuilder->mTrovexInfo;
        if (!info) return logWarning("TROVEX情報がないよ！");

        ShowTimeLeft(*mView->mLimitTimeTxt, *info);
        for (auto& entry : info->entry_division_info) {
            int id = entry->division_info->id;
            auto found = mBuilder->mTournamentInfos.where([id](auto& one) { return one->division_info->id == id; });
            auto groups = found.empty() ? nullptr : found.last();  // should a division be there twice, the last one counts
            // A division without an entry still gets a cell, with a count of 0. With two entries
            // of 4 and 8 tournaments, the count is 8.
            int count = groups ? groups->tournament_info_list.size() : 0;
            mView->mCellTemp.Clone()->Show({.division = entry->division_info,
                .limitTitle = T("pvp_event_watch_limit_division"),
                .remark = Format::text("{0}  {1}", T("pvp_event_watch_tournament_num"), count),
                .isEntered = info->entered_division_id == id,
                .onClick = bind(this, [this, groups] { OnDivisionBtnClick(groups); })});
        }
    }

    void OnDivisionBtnClick(const Ref<SSvPvpTournamentDivInfo>& groups) {
        // Null for a division without an entry in mTournamentInfos: its cell can be clicked, but
        // opens nothing.
        if (!groups) return;
        auto choice = New<TournamentSelectDialog::Builder>();
        choice->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        // The next window dereferences this without a test. It is set here, since cells exist only
        // after Show has found it.
        choice->mTrovexInfo = mBuilder->mTrovexInfo;
        choice->mTournamentInfo = groups;
        choice->AddScene();
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_gamewatching_divisionlist")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Watch::DivisionSelectDialog
