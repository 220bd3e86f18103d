#include "shell/header/Navigation.h"

#include "api/ByMode.h"
#include "framework/scene/Manager.h"
#include "model/open/Page.h"
#include "model/squad/OrganizationCondition.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "shell/Context.h"
#include "shell/scene/Grouper.h"

namespace Palvo::Navigation {
namespace {

using RORUR::Scene::Manager;

constexpr const char* kMenu = "GlobalMenu";
// By facility: the screen of the main career, and of the second.
constexpr const char* kScreens[][2] = {
    {"HomeTop", "HomeTop"},
    {"HumanResourceTop", "ZizavHumanResourceTop"},
    {"OrganizationTop", "OrganizationTop"},
    {"GachaHome", "GachaHome"},
    {"ShopTop", "ShopTop"},
};

const char* screenOf(Header::Facilities tab) { return kScreens[tab][int(GameMode::Current())]; }
bool isAt(const RORUR::Scene::Base* scene, std::string_view id) { return scene && scene->sceneId->name == id; }

void toggleMenu(Scene::Base& current) {
    if (isAt(&current, kMenu)) current.Back2PreviousScene();
    else if (Open::isThere(kMenu)) Manager::AddScene(kMenu);
}

// A window may lie over a page that has something to ask too.
void leave(Scene::Base& current, const Callback<>& change) {
    Scene::Base* page = Scene::SceneGrouper::inst().baseScene();
    if (!page || page == &current) return current.OnBeforeChangeScene(change);
    current.OnBeforeChangeScene(bind(page, [page, change] { page->OnBeforeChangeScene(change); }));
}

// What the squad screens have not saved is dropped.
void change(Header::Facilities tab) {
    OrganizationCondition::Destroy();
    OrganizationTempDeckData::Destroy();
    tab == Header::Home ? Context::GoHome() : Manager::ChangeScene(screenOf(tab));
}

}  // namespace

void GoTo(const char* sceneId) {
    if (!isAt(Manager::CurrentScene(), sceneId) && !Manager::NextScene() && Open::isThere(sceneId)) Manager::ChangeScene(sceneId);
}

void GoTo(Header::Facilities tab) {
    auto* current = dynamic_cast<Scene::Base*>(Manager::CurrentScene());
    if (!current || Manager::NextScene() || Manager::NextAddScene()) return;
    if (tab == Header::Menu) return toggleMenu(*current);
    bool isThere = isAt(Scene::SceneGrouper::inst().baseScene(), screenOf(tab));
    if (isThere && isAt(current, kMenu)) return toggleMenu(*current);
    if (!isThere && Open::isThere(screenOf(tab))) leave(*current, unbound([tab] { change(tab); }));
}

}  // namespace Palvo::Navigation
