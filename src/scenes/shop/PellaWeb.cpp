// The offer wall, a page on the web.
#include "shell/PellaWeb.h"
#include "model/open/Shop.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::PellaWeb {
namespace {

// Nothing but the page; the shop comes back after it.
class Scene : public Palvo::Scene::Base {
    void _OnStartScene() override {
        PellaWebExtentions::OpenPellaWebOfferWall(bind(this, [this] { Back2PreviousScene(); }));
    }
};

SCENE_CLASS(kSceneClass) = {Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};

}  // namespace
}  // namespace Palvo::Scenes::PellaWeb
