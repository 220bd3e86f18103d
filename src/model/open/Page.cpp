#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

bool isThere(const char* sceneId) {
    bool found = RORUR::Scene::findClass(sceneId);
    if (!found) sayUnopened();
    return found;
}

void Builder::ChangeScene() {
    if (isThere(sceneId())) Manager::ChangeSceneTransition(sceneId(), Ref<Builder>(this), transition());
}
void Builder::ChangeSceneNoReturn() {
    if (isThere(sceneId())) Manager::ChangeSceneNoReturnTransition(sceneId(), Ref<Builder>(this), transition());
}
void Builder::AddScene() {
    if (isThere(sceneId())) Manager::AddScene(sceneId(), Ref<Builder>(this));
}

}  // namespace Palvo::Open
