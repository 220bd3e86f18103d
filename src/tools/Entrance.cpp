// Opens any screen of the game for developers: logs in and learns what the home screen would know.
#include "api/Club.h"
#include "api/Common.h"
#include "api/Prize.h"
#include "engine/Log.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "shell/Boot.h"
#include "shell/login/Manager.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/debug/Tools.h"
#include "tools/samples/Sample.h"

namespace {

using namespace Palvo;
using Login = RORUR::Login::Manager;

// A screen without a view, below whatever is opened.
SCENE_CLASS(kSceneClass) = {kEntranceId, []() -> Ref<RORUR::Scene::Base> { return New<RORUR::Scene::Base>(); }};

// Stands outside enterGame() because the login answers through callbacks, while the function polls
// for the result.
bool gIsLoggedIn = false;

}  // namespace

bool enterGame() {
    Boot(kEntranceId);
    Unattended::runUntil([] { return RORUR::Scene::Manager::CurrentScene() != nullptr; });

    // Two steps in a row: only code 0 goes on to the login. With another code the flag stays
    // unset, and the wait below ends in the error.
    Login::GetUrl([](int code) {
        if (code == 0) DebugMenu::ForceLogin([](bool isIn) { gIsLoggedIn = isIn; });
    });
    if (!Unattended::runUntil([] { return gIsLoggedIn; })) {
        logError("the login to the local server has failed");
        return false;
    }

    // Runs only after the login, since both requests are made as the player. The result of the
    // guard becomes that of enterGame().
    return engine::guarded([] {
        Context2::OnLogin(*Samples::fetch(HttpRequest::Common::LoginAppRequest::Create()));
        constexpr int kNoAutoMode = 0;
        auto home = Samples::fetch(HttpRequest::Common::HomeRequest::Create(kNoAutoMode));
        Context::SetClubInfo(home->club_info);
        Context::SetResourceInfo(home->resource);
    });
}

void enterAt(const String& screen) {
    if (!enterGame()) return;
    engine::guarded([&] {
        // A screen without a builder is opened by its name alone. An overlay is added over the
        // current scene, and any other screen takes its place.
        auto builder = Samples::builderFor(screen.view());
        if (!builder) RORUR::Scene::Manager::ChangeSceneNoReturn(screen);
        else if (builder->isOverlay()) builder->AddScene();
        else builder->ChangeSceneNoReturn();
    });
}
