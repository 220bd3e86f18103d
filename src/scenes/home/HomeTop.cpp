#include "model/open/Home.h"

#include "api/Common.h"
#include "model/Context.h"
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
    void Load() override {
        attr->clearStack = true;          // every way begins here
        AddJob(HttpRequest::Common::HomeRequest::Create(), [](Ref<HttpRequest::Common::HomeResponse> reply) {
            Context::SetClubInfo(reply->club_info);
            Context::SetLockList(reply->menu_lock_list);
            Context::SetBadgeInfo(reply->menu_badge_list);
            Context::SetPremiumPass(reply->premium_pass_list);
            Context::SetResourceInfo(reply->resource);
        });
    }
    void OnBack2PreviousScene() override { Context::OpenApplicationQuitDialog(); }

    Shared::NightStadium mGround{*this};
};

SCREEN("Prefabs/Home/home", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::HomeTop
