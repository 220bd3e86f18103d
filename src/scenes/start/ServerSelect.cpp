// Finds the game server. The game begins here again when it restarts.
#include "api/FwLogin.h"
#include "framework/ConstUrl.h"
#include "framework/Push.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "shell/Achievement.h"
#include "shell/Header.h"
#include "shell/Tracking.h"
#include "shell/connection/HttpLogin.h"
#include "shell/login/Manager.h"
#include "shell/scene/Base.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::ServerSelect {
namespace {

using namespace Palvo::Base;

class Scene : public Palvo::Scene::Base {
    void OnInitScene() override {
        Base::OnInitScene();
        attr->clearStack = true;  // nothing leads back into a game that restarts

        // Starts no services that follow the player, if his age forbids it.
        if (Context::IsGDPRRestriction()) GetUrl();
        else IDFA::Manager::RequestIDFA(bind(this, &Scene::StartServices));
    }

    // The next page makes a new header: the game may have another language now.
    void _OnStartScene() override { Header::DisposeInstanceIfExist(); }

    void StartServices() {
        RORUR::PellaPass::Qnib::Manager::Instance()->RequestDeviceToken();
        Achievement::Manager::BeginAutoSignIn();
        EventTrack::Manager::Init();
        FirebaseAnalytics::Manager::SetEnable(true);
        GetUrl();
    }

    // Whoever can't go on from here has been told why.
    void GetUrl() {
        RORUR::Login::Manager::GetUrl(bind(this, [](int code) {
            if (code != 0) return;
            if (ConstUrl::s_IS_NEED_VERSION_UP > 0) Connection::HttpLogin::OnResClientUpdateExec();  // asks for the newer client
            else New<Title::Builder>()->ChangeSceneNoReturn();
        }));
    }

    Shared::NightStadium mGround{*this};
};

SCENE_CLASS(kSceneClass) = {"ServerSelect", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::ServerSelect
