// The menu of a team's settings: tactics, formation, roles and so on. The line-up's screen opens it, and then what is chosen.
#include "api/GameDef.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Match.h"
#include "model/squad/OrganizationModel.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"

namespace Palvo::Scenes::DetailSetting {
namespace {

using PALVO::Server::Define::GameDef;
using enum SettingMenu;
using Shared::Match::SceneMode;

// In the order of SettingMenu.
constexpr struct {
    SettingMenu menu;
    const char *name, *icon;
    int lock;           // the server's number for locking this menu; 0: it is never locked
    const char* guide;  // the button has a badge while this guide hasn't been seen
} kEntries[] = {
    {Tactics, "organization_top_tactics_set", "crosshairs", GameDef::MENU_LOCK_TYPE_TACTICS},
    {Formation, "organization_top_formation_set", "sitemap", GameDef::MENU_LOCK_TYPE_FORMATION},
    {Role, "organization_top_role_set", "flag"},
    {Keyman, "organization_top_keyman_set", "key", 0, "Keyman"},
    {PositionEdit, "organization_top_position_edit", "arrows", 0, "PositionEdit"},
    {GamePlan, "organization_top_gameplan_set", "exchange"},
    {HeadCoach, "", "user"},  // ManagerText() names it
    {UniformNumber, "global_menu_number_edit", "hashtag", 0, "UniformNumberEditTop"},
};
constexpr int kCount = int(std::size(kEntries));

// Moves the badge into the tile, since the window cuts off what juts out.
void markNews(Button& button) {
    constexpr Vec2 kInwards = {-16, -16};
    Node& badge = *Node::Create("mBadge", &button.node());
    badge.AddComponent<BadgeObj>()->Set(true);
    badge.SetAnchoredPosition(badge.anchoredPosition() + kInwards);
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("organization_top_detail_setting"));
    ELEMENT(Button[kCount], mButtonDic, tile, icon("star"), tall(150));
    ELEMENT(Button, mCloseBtn, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    bool isStar() const { return IsStarChallenge(mBuilder->mModel->mSceneMode); }
    bool isNational() const { return IsSpNational(mBuilder->mModel->mSceneMode); }

    void Show() override {
        for (int i = 0; i < kCount; ++i) {
            auto& entry = kEntries[i];
            Button& button = *mView->mButtonDic[i];
            bool hasNews = entry.guide && mBuilder->mModel->HasGameGuide(entry.guide);
            button.SetText(entry.menu == HeadCoach ? ManagerText() : T(entry.name));
            engine::kit::setIcon(button.node(), entry.icon);
            if (hasNews) markNews(button);
            button.SetInteractable(!entry.lock || !Context::IsLock(entry.lock));
            button.onClick = bind(this, [this, menu = entry.menu] { mBuilder->mBtnClick(menu); });
        }
        // That page knows only the numbers of the user's own club.
        mView->mButtonDic[int(UniformNumber)]->SetActive(!isStar() && !isNational());
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    String ManagerText() const {
        if (!mBuilder->mCanChangemanager) return T("organization_top_manager_detail");
        return T(isStar() ? "organization_top_manager_replace" : "organization_top_manager_change");
    }
};

SCREEN("Prefabs/Organization/win_tactics_dialog")

}  // namespace
}  // namespace Palvo::Scenes::DetailSetting
