// Shows nothing, and waits until the settings are there.
#include "api/http/Manager.h"
#include "common/AppSettings.h"
#include "engine/Routine.h"
#include "framework/Localize.h"
#include "framework/scene/Base.h"
#include "model/open/Start.h"

namespace Palvo::Scenes::Init {
namespace {

// Names the client for two kinds of connection, then polls until the settings and the texts are
// both ready, and moves on to GameStart without a way back.
class Scene : public RORUR::Scene::Base {
    void OnInitScene() override {
        RORUR::Http::Manager::SetUserAgent("sim", "Palvo Client");
        RORUR::Http::Manager::SetUserAgent("chat", "Palvo Client CHAT");
    }
    void OnStartControl() override { Boot(); }

    Routine Boot() {
        // Both are needed: GameStart chooses its path by the destination in the settings, and its
        // logos show localized texts.
        co_await until([] {
            return Palvo::Base::AppSettings::Manager::Instance()->isInited() &&
                   Palvo::Base::Localize::Manager::Instance()->isInited();
        });
        New<GameStart::Builder>()->ChangeSceneNoReturn();
    }
};

SCENE_CLASS(kSceneClass) = {"Init", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::Init
