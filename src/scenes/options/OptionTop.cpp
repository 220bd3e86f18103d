#include "model/open/Options.h"

#include "shell/scene/Screen.h"

namespace Palvo::Scenes::OptionTop {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("option_title"));
    ELEMENT(Nested<Button>, mGraphicSetBtnPi, text("option_graphic_setting_title"), body, span(1));
    ELEMENT(Nested<Button>, mSoundSetBtnPi, text("option_sound_title"), body, span(1));
    ELEMENT(Nested<Button>, mNotificationSetBtnPi, text("option_notification_main_title"), body, span(1));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mGraphicSetBtnPi->onClick = opens<OptionGraphicSetting::Builder>();
        mView->mNotificationSetBtnPi->onClick = opens<OptionNotification::Builder>();
    }
};

SCREEN("Prefabs/Option/option_ingame_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionTop
