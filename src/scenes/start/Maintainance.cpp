// The servers are closed for a while.
#include "common/AppSettings.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/open/Start.h"
#include "shell/Webview.h"
#include "shell/login/Manager.h"
#include "shell/scene/Screen.h"
#include "widgets/LitSign.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::Maintainance {
namespace {

using Palvo::Base::ConstUrl;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, m_info);
    ELEMENT(Label, m_user_id, note, bottom);
    ELEMENT(Label, m_version, note, bottom);
    ELEMENT(Button, m_btn_notification, text("gamestart_maintainance_notification_btn"));
    ELEMENT(Button, m_btn_inquiry, text("gamestart_maintainance_inquiry_btn"));
    ELEMENT(Nested<Button>, m_btn_reload_pi, text("gamestart_geturl_maintainance_reload_btn"), filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mSign->Set("wrench", palette::kWarning);
        // In this text, the end of a line may be written as a backslash and an n.
        mView->m_info->SetText(T("gamestart_geturl_maintainance_msg").replace("\\n", "\n"));
        mView->m_user_id->SetText("Account : " + RORUR::Login::Manager::GetAccountForDraw());
        mView->m_version->SetText(String("Ver. ") + BundleVersion::GetBuildVersion());
        mView->m_btn_notification->onClick = [] { Webview::Show(ConstUrl::s_NOTICE_URL()); };
        mView->m_btn_inquiry->onClick = [] { engine::openUrl(ConstUrl::s_SUPPORT_URL); };
        mView->m_btn_reload_pi->onClick = bind(this, &Scene::GotoNextScene);
    }
    // Begins the game anew, which asks whether the servers are open again.
    void GotoNextScene() { RORUR::Scene::Manager::ChangeSceneNoReturn("ServerSelect"); }
    void OnBack2PreviousScene() override { GotoNextScene(); }

    Shared::NightStadium mGround{*this};
};

SCREEN("Prefabs/Maintainance/maintainance", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::Maintainance
