// Lists what is left in a box.
#include "api/Menu.h"
#include "framework/ConstUrl.h"
#include "scenes/gacha/BoxCells.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::BoxGacha::Lineup {
namespace {

constexpr float kThreeRows = 690;  // whole ones, with the counts below the icons

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("box_gacha_reward_list_label"));
    ELEMENT(List<BoxGachaLineupCell>, mScrollRect, columns(kCellsInRow), tall(kThreeRows));
    ELEMENT(Label, mNote, note);
    ELEMENT(Button, mWebViewBtn, text("box_gacha_what_scout"), entry, icon("question-circle"));
    ELEMENT(Button, mCloseBtnPi, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        ShowLineup(mView->mScrollRect, CellsOf(mBuilder->mLineupList), OpenedBy::TapOrLongPress);
        mView->mNote->SetText(TitledNote(mBuilder->mNote));
        auto banner = mBuilder->mSSvBanner;
        mView->mWebViewBtn->SetActive(bool(banner));
        mView->mWebViewBtn->onClick =
            unbound([banner] { Webview::Show(Palvo::Base::ConstUrl::s_NOTICE_DETAIL_URL + banner->action_param); });
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        mBuilder->mOnRemoveBlocker();  // tells the page below that the window is shown
    }

    void OnBack2PreviousScene() override {
        mBuilder->mOnClearCache();  // so that the page below doesn't open this window again
        Screen::OnBack2PreviousScene();
    }
};

SCREEN("Prefabs/HumanResources/win_box_content_list")

}  // namespace
}  // namespace Palvo::Scenes::BoxGacha::Lineup
