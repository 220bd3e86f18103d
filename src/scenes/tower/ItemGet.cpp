// What the tower hands over for stars and conquered areas.
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "model/open/Tower.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "ui/Waits.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::TDEventItemGet {
namespace {

constexpr int PRIZE_VIEW_MAX = 8;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Shared::GivenPrize[PRIZE_VIEW_MAX], mIconList);
    ELEMENT(Button, mCloseBtn, text("common_close"), filled, wayOut);

    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& prizes = *mBuilder->mPrizeDialog;
        mView->mTitleTxt->SetText(prizes.name);
        mView->mInfoTxt->SetText(prizes.info);
        // Each cell goes through Fill together with its index, which LandInTurn needs besides the
        // slot's node.
        FillSlots(mView->mIconList, prizes.cell_list, bind(this, &Scene::Fill));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        // The routine is only started here, so Show returns at once and the sound follows .2
        // seconds later.
        mView->StartRoutine(SoundAfterOpening());
    }

    void Fill(Shared::GivenPrize& slot, HttpRequest::SSvPrizeDialogCell& cell, int index) {
        slot.Show({.mPrize = cell.prize, .mPlayer = cell.player, .mManager = cell.headcoach});
        Shared::LandInTurn(slot.node(), index);
    }

    Routine SoundAfterOpening() {
        co_await seconds(.2f);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }

    Routine CoAutoScheduling() override {
        using namespace AutoScheduling;
        // The tap goes to the same button a player would press, so an automatic run also leaves
        // through Close. Under any other status the routine ends without a tap and the window
        // waits for the player.
        if (GetAutoStatus() == AutoStatus::TOWER_PROGRESS) co_await Tap(mView->mCloseBtn);
    }

    void OnDestroyScene() override {
        // The callback hangs on the end of the scene and not on the button, so closing by another
        // way reports back too. The base class finishes its own part first.
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void View::Dress() {
    // The tray has to exist before the icons can go into it, and the button joins the sheet after
    // the tray.
    Node& sheet = Shared::rewardSheet(node(), mTitleTxt);
    Node& prizes = Shared::prizeTray(sheet, mInfoTxt);
    for (auto& prize : mIconList) engine::kit::put(prizes, prize);
    engine::kit::put(sheet, mCloseBtn);
}

SCREEN("Prefabs/EventTower/event_tower_reward_item")

}  // namespace
}  // namespace Palvo::Scenes::TDEventItemGet
