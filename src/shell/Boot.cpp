#include "shell/Boot.h"

#include "api/http/Manager.h"
#include "common/Time.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Transition.h"

namespace Palvo {

void Boot(const String& firstScene) {
    Node* managers = Node::Create("Managers", nullptr, false);
    managers->AddComponent<DontDestroy>();
    managers->AddComponent<RORUR::Common::Time::Manager>();
    managers->AddComponent<RORUR::Http::Manager>();
    managers->AddComponent<RORUR::Scene::BackKey>();
    managers->AddComponent<RORUR::Scene::Manager>();
    managers->SetActive(true);

    Node* root = Node::Create("UI", Node::KeptRoot());
    root->Fill();
    RORUR::Ui::Manager::Initialize(root);
    RORUR::Scene::Manager::Initialize("Palvo.Scenes", Node::Create("Transition", Node::KeptRoot())->AddComponent<Transition::Manager>());
    RORUR::Scene::Manager::BootScene(firstScene);
}

}  // namespace Palvo
