// Opens any screen of the game for developers: logs in and learns what the home screen would know.
#include "api/Club.h"
#include "api/Common.h"
#include "api/Prize.h"
#include "framework/ab/Manager.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "shell/Boot.h"
#include "shell/login/Manager.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"

namespace {

using namespace Palvo;
using namespace HttpRequest::Common;
using Login = RORUR::Login::Manager;

String gScreen;

class Scene : public Palvo::Scene::Base {
    void OnStartControl() override {
        Base::OnStartControl();
        Login::GetUrl(bind(this, [this](int code) {
            if (code == 0) Login::Login(bind(this, &Scene::LoadData));
        }));
    }
    void LoadData(bool, int code) {
        if (code == 0)
            RORUR::Ab::Manager::LoadInitializeData(
                false, false, bind(this, [this] { Login::LoadBaseData(bind(this, &Scene::Enter)); }), {});
    }
    void Enter(bool) {
        AddIndependentJob(HomeRequest::Create(0), [](auto home) {
            Context::SetClubInfo(home->club_info);
            Context::SetResourceInfo(home->resource);
            RORUR::Scene::Manager::ChangeSceneNoReturn(gScreen);
        });
    }
};

SCENE_CLASS(kSceneClass) = {"Entrance", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};

}  // namespace

void enterAt(const String& screen) {
    gScreen = screen;
    Boot("Entrance");
}
