// All that one day of the login bonus brings.
#include "api/Home.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "model/open/Home.h"
#include "shell/scene/Screen.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::LoginBonusItemList {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(List<Shared::GivenPrize>, mItemList, columns(3), icon("cube"));
    ELEMENT(Nested<Button>, mOkBtnPi, text("common_ok"), filled);

    void Dress() override { engine::kit::put(Shared::rewardSheet(node(), mTitleTxt), mItemList, mOkBtnPi); }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& day = *mBuilder->mDay;
        // GET_ITEMLIST comes from the calendar as it is being left, and shows what today has
        // brought under a general title. A tapped day comes as ITEMLIST, and its title names its
        // date instead.
        bool isToday = mBuilder->mDialogType == LOGINBONUS_TYPE::GET_ITEMLIST;
        mView->mTitleTxt->SetText(isToday ? T("login_bonus_dialog_title") : T("login_bonus_dialog_date", day.date));
        mView->mItemList.Show(Shared::IconsOf(day.prize_list, day.wear_list),
            unbound([](Shared::GivenPrize& slot, Shared::MultiIcon2::Argument& icon) { Shared::ShowWithDetail(slot, icon); }));
        // The button already says "common_ok" from its declaration, so only the other mode has to
        // replace the text.
        if (!isToday) mView->mOkBtnPi->SetText(T("common_close"));
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
    }

    // The window starts to leave before the delegate runs. For today's prizes the delegate closes
    // the calendar beneath, which has set mCloseDialog by then and so doesn't open this list
    // again.
    void OnBack2PreviousScene() override {
        Screen::OnBack2PreviousScene();
        std::exchange(mBuilder->mCloseDelegate, {})();  // only once, even if the window is closed again while it leaves
    }
};

SCREEN("Prefabs/Home/win_login_bonus_reward")

}  // namespace
}  // namespace Palvo::Scenes::LoginBonusItemList
