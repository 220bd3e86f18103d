#include "shell/Boot.h"

#include "api/http/Manager.h"
#include "common/AppSettings.h"
#include "common/ThreadPool.h"
#include "common/Time.h"
#include "framework/Localize.h"
#include "framework/Options.h"
#include "framework/ResidentProcess.h"
#include "framework/ScreenResolution.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Transition.h"

namespace Palvo {

void Boot(const String& firstScene) {
    Node* managers = Node::Create("Managers", nullptr, false);
    managers->AddComponent<DontDestroy>();
    managers->AddComponent<Base::AppSettings::Manager>();
    managers->AddComponent<Base::Localize::Manager>();
    managers->AddComponent<Option::Manager>();
    managers->AddComponent<RORUR::Common::Time::Manager>();
    managers->AddComponent<RORUR::Common::ResidentProcess::Manager>();
    managers->AddComponent<RORUR::Common::ScreenResolution::Manager>();
    managers->AddComponent<RORUR::Thread::ThreadPool>();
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
