#include "shell/header/Navigation.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "model/open/Gacha.h"
#include "model/open/Organization.h"
#include "model/open/Page.h"
#include "model/open/Shop.h"
#include "model/squad/OrganizationCondition.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "shell/Context.h"
#include "shell/header/MenuSwitch.h"
#include "shell/scene/Grouper.h"

namespace Palvo::Navigation {
namespace {

using RORUR::Scene::Manager;

// For each facility: its screen in the main career, and in the second.
constexpr const char* kScreens[][2] = {
    {"HomeTop", "HomeTop"},
    {"HumanResourceTop", "ZizavHumanResourceTop"},
    {"OrganizationTop", "OrganizationTop"},
    {"GachaHome", "GachaHome"},
    {"ShopTop", "ShopTop"},
};

const char* screenOf(Header::Facilities tab) { return kScreens[tab][int(GameMode::Current())]; }
bool isAt(const RORUR::Scene::Base* scene, std::string_view id) { return scene && scene->sceneId->name == id; }

void toggleMenu(Header::Facilities tapped) {
    Header::instance().MarkTab(tapped);
    Header::instance().node().GetComponent<MenuSwitch>()->Toggle();
}

// Home knows already what the shop would have to ask for.
Ref<Open::Builder> shopTop() {
    auto shop = New<Scenes::ShopTop::Builder>();
    if (auto home = homeReplyOf(Manager::CurrentScene())) {
        shop->mLimitedOffer = home->limited_offer;
        shop->mSaleCpShop = home->sale_cp_shop;
        shop->mGuide = home->guide_shop;
    }
    return shop;
}

Ref<Open::Builder> gachaHome() {
    auto gacha = New<Scenes::GachaHome::Builder>();
    if (Base::Tutorial::Manager::IsTutorial()) gacha->mInitTabIndex = Scenes::GachaHome::TabIndex::TICKET;
    return gacha;
}

Ref<Open::Builder> organizationTop() {
    auto team = New<Scenes::OrganizationTop::Builder>();
    team->mSceneMode = Scenes::Shared::Match::SceneMode::None;
    return team;
}

// What the squad screens have not saved is dropped.
void change(Header::Facilities tab) {
    Header::instance().MarkTab(tab);
    OrganizationCondition::Destroy();
    OrganizationTempDeckData::Destroy();
    switch (tab) {
        case Header::Home: return Context::GoHome();
        case Header::TeamFormation: return organizationTop()->ChangeScene();
        case Header::Scout: return gachaHome()->ChangeScene();
        case Header::Shop: return shopTop()->ChangeScene();
        default: return Manager::ChangeScene(screenOf(tab));
    }
}

}  // namespace

// The page calls `change` when it can be left. If its own code throws here, it is left all the same.
static void askToLeave(Scene::Base& page, const Callback<>& change) {
    if (!engine::guarded([&] { page.OnBeforeChangeScene(change); })) change();
}

void Leave(const Callback<>& change) {
    auto* current = dynamic_cast<Scene::Base*>(Manager::CurrentScene());  // never none: GoTo() or the menu has led here
    Scene::Base* page = Scene::SceneGrouper::inst().baseScene();
    if (!page || page == current) return askToLeave(*current, change);
    askToLeave(*current, bind(page, [page, change] { askToLeave(*page, change); }));
}

void GoTo(const char* sceneId) {
    if (!isAt(Manager::CurrentScene(), sceneId) && !Manager::NextScene()) Manager::ChangeScene(sceneId);
}

void GoTo(Header::Facilities tab) {
    if (!dynamic_cast<Scene::Base*>(Manager::CurrentScene()) || Manager::NextScene() || Manager::NextAddScene()) return;
    if (tab == Header::Menu) return toggleMenu(tab);
    bool isThere = isAt(Scene::SceneGrouper::inst().baseScene(), screenOf(tab));
    if (isThere && MenuSwitch::isOpen()) return toggleMenu(tab);  // only closes the menu, which lies over that screen
    if (!isThere) Leave(unbound([tab] { change(tab); }));
}

}  // namespace Palvo::Navigation
