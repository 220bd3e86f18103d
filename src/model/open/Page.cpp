#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

void Builder::ChangeScene() { if (Exists(sceneId())) Manager::ChangeSceneTransition(sceneId(), Ref<Builder>(this), transition()); }
void Builder::ChangeSceneNoReturn() { if (Exists(sceneId())) Manager::ChangeSceneNoReturnTransition(sceneId(), Ref<Builder>(this), transition()); }
void Builder::AddScene() { if (Exists(sceneId())) Manager::AddScene(sceneId(), Ref<Builder>(this)); }

}  // namespace Palvo::Open
