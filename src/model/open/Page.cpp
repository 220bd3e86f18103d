#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

static int gUnopened = 0;

int timesUnopened() { return gUnopened; }

bool isThere(const char* sceneId) {
    if (RORUR::Scene::findClass(sceneId)) return true;
    ++gUnopened;
    sayUnopened();
    return false;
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
