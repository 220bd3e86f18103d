// Why the league can't go on by itself, and what to do about it.
#include "model/open/Home.h"
#include "scenes/home/NextGame.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::HomeAutoLockDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mCautionTitleTxt, text("auto_home_caution_title"));
    ELEMENT(Label, mCautionTxt, text("auto_home_caution_text"));
    ELEMENT(Label, mUnlockTitleTxt, text("auto_home_unlock_title"));
    ELEMENT(Label, mUnlockTxt, span(1));
    ELEMENT(Nested<Button>, mOKBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mUnlockTxt->SetText(ScheduleProgressCalendar::AutoTextGet(ScheduleProgressCalendar::HowToUnlock));
        mView->mOKBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Home/dialog_win_scr_text_panel")

}  // namespace
}  // namespace Palvo::Scenes::HomeAutoLockDialog
