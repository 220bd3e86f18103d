#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

void Builder::ChangeScene() { Manager::ChangeScene(sceneId(), Ref<Builder>(this)); }
void Builder::ChangeSceneNoReturn() { Manager::ChangeSceneNoReturn(sceneId(), Ref<Builder>(this)); }
void Builder::AddScene() { Manager::AddScene(sceneId(), Ref<Builder>(this)); }

}  // namespace Palvo::Open
