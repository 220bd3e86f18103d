#include "model/open/Page.h"

#include "framework/scene/Manager.h"

namespace Palvo::Open {

using RORUR::Scene::Manager;

static void open(Builder& builder, void (*way)(const String&, const Box&, const Manager::Finished&)) {
    RORUR::Scene::findClass(builder.sceneId()) ? way(builder.sceneId(), Ref<Builder>(&builder), {}) : sayUnopened();
}

void Builder::ChangeScene() { open(*this, &Manager::ChangeScene); }
void Builder::ChangeSceneNoReturn() { open(*this, &Manager::ChangeSceneNoReturn); }
void Builder::AddScene() { open(*this, &Manager::AddScene); }

}  // namespace Palvo::Open
