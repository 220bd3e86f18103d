// Where the header's facilities lead.
#include "api/ByMode.h"
#include "framework/scene/Manager.h"
#include "shell/Context.h"
#include "shell/Header.h"
#include "shell/Toast.h"
#include "shell/scene/Grouper.h"

using namespace Palvo;
using RORUR::Scene::Manager;

namespace {

// Indexed by Header::Facilities, so the names must stand in the order of that enum.
constexpr const char* kScreens[Header::Max] = {"HomeTop", "HumanResourceTop", "OrganizationTop", "GachaHome", "ShopTop", "GlobalMenu"};

String screenOf(Header::Facilities facility) {
    bool isSecond = GameMode::Current() == GameMode::Mode::DEvazad;
    return isSecond && facility == Header::HumanAffair ? "ZizavHumanResourceTop" : kScreens[facility];
}

Callback<> wayTo(Header::Facilities facility) {
    // Home has its own way in Context, so its name in kScreens serves only for the checks in
    // GoTo().
    if (facility == Header::Home) return [] { Context::GoHome(); };
    return unbound([id = screenOf(facility)] { Manager::ChangeScene(id); });
}

}  // namespace

void Header::GoTo(Facilities facility) {
    String id = screenOf(facility);
    if (!RORUR::Scene::findClass(id)) return Toast::Show(T("header_unopened"));
    // The menu is laid over the current screen, so it skips the checks below, which are for
    // replacing one.
    if (facility == Menu) return Manager::AddScene(id);
    auto* base = Scene::SceneGrouper::inst().baseScene();
    if (base && base->sceneId->name == id) return;
    // The current screen receives the way as a callback and decides when to take it. Without a
    // Scene::Base there is nobody to ask, and the change happens at once.
    auto* current = dynamic_cast<Scene::Base*>(Manager::CurrentScene());
    current ? current->OnBeforeChangeScene(wayTo(facility)) : wayTo(facility)();
}
