#include "model/open/Home.h"

#include "shell/Context.h"
#include "shell/scene/Screen.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::HomeTop {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWelcomeTxt, text("home_welcome"));
    ELEMENT(Label, mInfoTxt, text("home_welcome_info"));
};

class Scene : public Screen<Builder, View> {
    void Load() override { attr->clearStack = true; }
    void OnBack2PreviousScene() override { Context::OpenApplicationQuitDialog(); }

    Shared::NightStadium mGround{*this};
};

SCREEN("Prefabs/Home/home", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::HomeTop
