// The menu that the footer opens over any screen.
#include "model/open/GlobalMenu.h"
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/User.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/open/ClubEdit.h"
#include "model/open/Friends.h"
#include "model/open/Options.h"
#include "model/open/Organization.h"
#include "model/open/Shop.h"
#include "model/open/SquadNumbers.h"
#include "model/open/Wear.h"
#include "shell/Webview.h"
#include "shell/header/Navigation.h"
#include "shell/scene/Grouper.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"

namespace Palvo::Scenes::GlobalMenu {
namespace {

using PALVO::Server::Define::GameDef;
using Palvo::Base::ConstUrl;
using SubMenu::MenuType;

constexpr int kNone = -1;

// Whatever the menu opens over one of these pages takes its place, so that going back leads past it. Over any other page it opens
// on top, and the way back leads there. A new page of the menu belongs here if nobody wants to come back to it.
constexpr std::string_view kReplacedPages[] = {SecretarialReport::Builder::kSceneId, FriendTop::Builder::kSceneId,
    ItemList::Builder::kSceneId, SubMenu::ClubInfo::Builder::kSceneId, UserInfo::Builder::kSceneId,
    ClubEditTop::Builder::kSceneId};

struct BtnNBadge : Component {
    ELEMENT(LockableButton, mButtonPi, tile, icon("bars"), span(1), tall(150));
    ELEMENT(BadgeObj, mBadgePi, in(mButtonPi));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("global_menu_title"));
    ELEMENT(BtnNBadge[12], mPiList, span(1.f / 3));
    ELEMENT(Button, mGameInfoBtn, text("global_menu_game_info"), entry, icon("info-circle"));
};

// What an entry is about: the colour behind its icon.
constexpr Color kClub = palette::kAccent, kPeople = palette::kSpecial, kHelp = palette::kFaint;

class Scene : public Screen<Builder, View> {
    // What one of the menu's buttons shows and does.
    struct BtnComponent {
        Color mGround;
        String mText;
        const char* mIcon;
        void (Scene::*mDel)();
        int mBadgeType = kNone, mLockType = kNone;
    };

    // clang-format off
    static std::vector<BtnComponent> entries() {
        BtnComponent report{kPeople, T("global_menu_secretary_report"), "comment", &Scene::To<SecretarialReport::Builder>, GameDef::MENU_BADGE_TYPE_GLOBALMENU_SECRETARY};
        BtnComponent items{kClub, T("global_menu_item_list"), "cubes", &Scene::To<ItemList::Builder>};
        BtnComponent help{kHelp, T("global_menu_help"), "question-circle", &Scene::OnHelpBtnClick};
        // The second career has fewer pages, and its club one of its own: JClubInfo.
        if (!GameMode::isMainCareer()) return {
            report,
            items,
            {kClub, T("global_menu_club_info"), "shield", &Scene::ToSubMenu<MenuType::JClubInfo>, kNone, GameDef::MENU_LOCK_TYPE_TEAM_INFO},
            {kClub, T("club_info_club_edit"), "paint-brush", &Scene::To<ClubEditTop::Builder>},
            {kClub, T("global_menu_number_edit"), "list-ol", &Scene::To<UniformNumberEditTop::Builder>},
            help,
        };
        return {
            report,
            {kHelp, T("global_menu_notification"), "bullhorn", &Scene::OnNotificationClick, GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS},
            items,
            {kClub, T("global_menu_accessory_list"), "suitcase", &Scene::To<Wear::List::Builder>},
            {kPeople, T("global_menu_friend_list"), "users", &Scene::To<FriendTop::Builder>, GameDef::MENU_BADGE_TYPE_GLOBALMENU_FRIEND},
            {kPeople, T("global_menu_user_info"), "id-card", &Scene::To<UserInfo::Builder>},
            {kClub, T("global_menu_club_info"), "shield", &Scene::ToSubMenu<MenuType::ClubInfo>, kNone, GameDef::MENU_LOCK_TYPE_TEAM_INFO},
            {kClub, T("global_menu_number_edit"), "list-ol", &Scene::To<UniformNumberEditTop::Builder>, GameDef::MENU_BADGE_TYPE_GLOBALMENU_UNIFORM},
            {kClub, T("global_menu_clubhouse_bg_change"), "picture-o", &Scene::To<ClubhouseBgChange::Builder>, GameDef::MENU_BADGE_TYPE_CLUBHOUSE_BACKGROUND},
            {kHelp, T("global_menu_option"), "cog", &Scene::To<OptionTop::Builder>},
            {kHelp, T("global_menu_contact"), "envelope", &Scene::OnContactClick},
            help,
        };
    }
    // clang-format on

    void Show() override {
        auto all = entries();
        for (int i = 0; i < mView->mPiList.size(); ++i) {
            mView->mPiList[i]->SetActive(i < int(all.size()));
            if (i < int(all.size())) Fill(*mView->mPiList[i], all[i]);
        }
        mView->mGameInfoBtn->SetActive(GameMode::isMainCareer());
        mView->mGameInfoBtn->onClick = bind(this, &Scene::ToSubMenu<MenuType::GameInfo>);
    }

    void Fill(BtnNBadge& slot, const BtnComponent& entry) {
        slot.mButtonPi->SetText(entry.mText);
        ShowIcon(slot.mButtonPi->node(), entry);
        if (entry.mBadgeType == kNone) slot.mBadgePi->Set(false);
        else slot.mBadgePi->SetKey(entry.mBadgeType);
        slot.mBadgePi->node().SetPivot({.7f, .84f});  // any higher, the window would cut it off in the first row
        String locked = Context::GetLockMes(entry.mLockType);
        if (locked.empty()) slot.mButtonPi->Open(bind(this, entry.mDel));
        else slot.mButtonPi->Lock(locked);
    }

    // Puts the icon on a coloured disc, in the place of the tile's plain icon.
    static void ShowIcon(Node& tile, const BtnComponent& entry) {
        using namespace engine::kit;
        constexpr float kSize = 72;
        for (auto& child : tile.children()) {
            auto* plain = child->GetComponent<Image>();
            // When Show() runs again, after the news have been read, the disc is there and the plain icon is gone.
            if (!plain || !plain->shape().icon) continue;
            plain->SetShape({.fill = kNothing});  // only keeps the place
            room(*child, {.width = kSize, .height = kSize});

            Node& disc = pin(box(*child, "Round"), {.5f, .5f}, {kSize, kSize});
            Shape round = {
                .radius = kSize / 2, .fill = entry.mGround, .icon = entry.mIcon, .iconShare = .5f, .iconColor = kWhite};
            paint(disc, kWhite, round).SetCatchesRays(false);
        }
    }

    static String idOfPageBelow() {
        auto* page = Palvo::Scene::SceneGrouper::inst().baseScene();
        return page ? page->sceneId->name : String("");
    }
    // Whether the page below the menu is one of kReplacedPages.
    static bool isPrvASub() { return std::ranges::count(kReplacedPages, idOfPageBelow().view()); }

    static void Leave(const Ref<Open::Builder>& next) {
        Navigation::Leave(unbound([next] {
            bool replacesPageBelow = isPrvASub();
            if (replacesPageBelow) next->ChangeSceneNoReturn();
            else next->ChangeScene();
        }));
    }

    template <class Next>
    void To() {
        // Whoever chooses the page that lies below the menu is there already. Only kReplacedPages stay as they are, though: all
        // others, such as the background, begin anew, and the way back leads to what he was doing there.
        bool isThereAlready = isPrvASub() && idOfPageBelow() == Next::kSceneId;
        if (isThereAlready) Close();
        else Leave(New<Next>());
    }

    template <MenuType type>
    void ToSubMenu() {
        // All these are one page with one id. Only its builder tells what it is about.
        auto* open = BuilderFromPreviousScene<SubMenu::Builder>();
        if (open && open->menuType == type) return Close();
        auto next = New<SubMenu::Builder>();
        next->menuType = type;
        Leave(next);
    }

    void OnContactClick() { Webview::Show(ConstUrl::s_SUPPORT_URL); }
    void OnHelpBtnClick() { Webview::Show(ConstUrl::s_HELP_URL); }

    void OnNotificationClick() {
        auto news = Context::GetBadgeInfo(GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS);
        bool isAnyNew = news && news->info && (news->info->num || news->info->is_pickup);
        if (!isAnyNew) return Webview::Show(ConstUrl::s_NOTICE_URL());

        // What is new counts as seen from now on.
        AddIndependentJob(HttpRequest::User::UserBadgeViewedSetRequest::Create(), [this](auto reply) {
            Context::SetBadgeInfo(reply->menu_badge_list.where(
                [](auto& badge) { return badge->menu_badge_type == GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS; }));
            Show();
            Webview::Show(ConstUrl::s_NOTICE_URL());
        });
    }

    // The phone's back key leads home, and not to the page below the menu.
    bool OnPhysicalBackKeyPressed(BackKeyType type) override {
        if (type == Disable) return false;
        Navigation::GoTo(Header::Home);
        return true;
    }
};

SCREEN("Prefabs/Home/win_home_menu", .tab = Header::Menu, .look = Look::Dialog, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu
