// Asks before a player is used up who has broken limits himself.
#include "model/open/Growth.h"

#include "api/Player.h"
#include "shell/scene/Screen.h"
#include "widgets/Marks.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::LimitBreakPlayerDlg {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDescriptionText, text("limitbreak_dialog_title"), heading);
    ELEMENT(Label, mConsumptionText, text("limitbreak_dialog_player"), note);
    ELEMENT(PlayerDetailShield, mShield, span(.3f));
    ELEMENT(Label, mLimText, text("limitbreak_confirm_limtext"), note);
    ELEMENT(Shared::AwakeStarList, mLimBreakStar, span(1));
    ELEMENT(Label, mLimPlusText, heading);
    ELEMENT(Label, mCutOff, text("limitbreak_dialog_caution"), note);
    ELEMENT(Button, mOKBtn, text("limitbreak_dialog_ok"), filled);
    ELEMENT(Button, mCancelBtn, text("limitbreak_dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // Everything shown comes from the builder: mPlayerData is the player who would be used up, and
    // mLimUpCnt is the gain that the opener has already worked out. Nothing is requested or
    // calculated here, so a wrong number in the text has to be traced to the opener.
    void Show() override {
        auto& player = mBuilder->mPlayerData;
        mView->mShield->PopulateData(player, PlayerDetailShield::PlayerImg);
        mView->mShield->SetTouchable(false);
        mView->mLimBreakStar->Init(player->lb_cnt, player->lb_max);
        mView->mLimPlusText->SetText(T("limitbreak_dialog_add", mBuilder->mLimUpCnt));
        // OK hands the opener's mOkBtnClick to CloseWith(), while Cancel is a plain Close()
        // without it. For LimitBreakTop.cpp that callback is what goes on to CheckAndDecide().
        mView->mOKBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOkBtnClick); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/EventMatch/win_limitbreak_Confirm")

}  // namespace
}  // namespace Palvo::Scenes::LimitBreakPlayerDlg
