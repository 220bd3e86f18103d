// The club has entered a division of the championship.
#include "api/PvPChampionship.h"
#include "scenes/championship/Divisions.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::ResultDialog {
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
        // Bound before the early return below, so the dialog can still be closed when no entry is
        // found.
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        auto& info = mBuilder->mTrovexInfo;
        auto own = info ? info->division_info : nullptr;
        // Reads own without a check, so it may run only when own is set; the condition on the next
        // line sees to that.
        auto isOwn = [&](auto& entry) { return entry->division_info->id == own->id; };
        // Entries are matched by division id, not by position. A missing own division and a
        // missing match both leave entry null.
        auto* entry = own ? info->entry_division_info.find(isOwn) : nullptr;
        if (!entry) return logWarning("エントリー情報がないよ！");

        mView->mDivisionInfo->Set((*entry)->division_info);
        mView->mLimitCntTxt->SetText((*entry)->limit_count_msg);
        mView->mEnteredCaptionTxt->SetText(info->entered_caption);
        mView->mEnteredMsgTxt->SetText(info->entered_msg);
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_comfirmdivision")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Entry::ResultDialog
