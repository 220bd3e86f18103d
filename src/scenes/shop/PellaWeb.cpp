// The offer wall: a web page with rewards for playing the maker's other games.
#include "shell/PellaWeb.h"
#include "model/open/Shop.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::PellaWeb {
namespace {

// Shows nothing but the page. When that is closed, the shop comes back.
class Scene : public Palvo::Scene::Base {
    void _OnStartScene() override {
        PellaWebExtentions::OpenPellaWebOfferWall(bind(this, [this] { Back2PreviousScene(); }));
    }
};

SCENE_CLASS(kSceneClass) = {Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::PellaWeb
