#include "api/GameDef.h"
#include "api/MasterWear.h"
#include "api/Prize.h"
#include "model/ClWearData.h"
#include "model/ext/Prizes.h"
#include "model/open/Details.h"
#include "model/open/Shop.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::ItemGetMultiAll {
namespace {

using HttpRequest::SSvPrizeDialogCell;

struct Cell : Component {
    ELEMENT(ItemIcon, mIcon);
    ELEMENT(Label, mNameTxt);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mGetInfoTxt, text("mission_panel_reward_get_info"));
    ELEMENT(Label, mInfoTxt);
    ELEMENT(List<Cell>, mScrollRect, columns(4));
    ELEMENT(Button, mOkBtnPi, text("common_ok"));

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (mPlaySe) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }
    bool mPlaySe = true;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& dialog = *mBuilder->mPrizeDialog;
        mView->mTitleTxt->SetText(dialog.name);
        mView->mInfoTxt->SetText(dialog.info);
        mView->mGetInfoTxt->SetActive(mBuilder->mShowGetInfo);
        mView->mPlaySe = mBuilder->mPlaySe;
        mView->mScrollRect.Show(dialog.cell_list, bind(this, &Scene::Fill));
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
    }

    void Fill(Cell& cell, SSvPrizeDialogCell& item, int index) {
        cell.mIcon->UpdateContents(item.prize);
        cell.mNameTxt->SetText(HttpRequest::GetPrizeName(item.prize));
        auto wear = WearOf(*item.prize, index);
        cell.mIcon->mOnClick = wear ? unbound([wear] { Open::Detail(wear); }) : Callback<>();
    }

    // Wears of one kind come one after the other.
    Ref<ClWearData> WearOf(const HttpRequest::SSvPrize& prize, int index) const {
        if (prize.type != GameDef::PRIZE_TYPE_WEAR) return nullptr;
        auto& cells = mBuilder->mPrizeDialog->cell_list;
        int before = 0;
        for (int i = 0; i < index; ++i) before += cells[i]->prize->type == prize.type && cells[i]->prize->id == prize.id;
        return mBuilder->mWearDataList.where([&](auto& wear) { return wear->ssvWear->id == prize.id; }).get(before);
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mOkBtnPi); }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

SCREEN("Prefabs/Home/win_reward_acquisition_flexible")

}  // namespace
}  // namespace Palvo::Scenes::ItemGetMultiAll
