/*
 * Passes the builder itself to the scene manager, under its own sceneId().
 */
#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

void Builder::ChangeScene() { Manager::ChangeSceneTransition(sceneId(), Ref<Builder>(this), transition()); }
void Builder::ChangeSceneNoReturn() { Manager::ChangeSceneNoReturnTransition(sceneId(), Ref<Builder>(this), transition()); }
// Doesn't ask transition(), so a builder that overrides it changes nothing here.
void Builder::AddScene() { Manager::AddScene(sceneId(), Ref<Builder>(this)); }

}  // namespace Palvo::Open
