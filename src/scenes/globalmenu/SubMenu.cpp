// A page of the menu: the club's records, or the game's web sites.
#include "api/ByMode.h"
#include "api/TeamInfo.h"
#include "engine/device/Device.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/open/ClubEdit.h"
#include "model/open/GlobalMenu.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu {
namespace {

using Palvo::Base::ConstUrl;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Button[6], mBtns, tile, icon("bars"), span(.5f), tall(180));
};

struct Entry {
    String label;
    const char* icon;
    Callback<> onClick;
    int unlockedBy = 0;  // its number in the server's list; 0: always open
};

Callback<> browses(const String& address) {
    return unbound([address] { engine::openUrl(address); });
}

Array<Entry> entriesOf(MenuType type) {
    if (type == MenuType::GameInfo)
        return {
            {T("game_info_official_site"), "globe", browses(ConstUrl::s_OFFICIAL_URL)},
            {T("game_info_vadi_wiki_site"), "book", browses(ConstUrl::s_VADI_WIKI_URL)},
            {T("game_info_trovex_history_site"), "trophy", browses(ConstUrl::s_TROVEX_HISTORY_URL)},
        };
    Array<Entry> entries = {
        {T("club_info_club_score"), "shield", opens<ClubInfo::Builder>(), 1},
        {T("club_info_athlete_achievement"), "user", opens<PlayerScore::Builder>(), 2},
        {T("club_info_match_info"), "table", opens<LeagueInfo::Builder>(), 3},
        {T("club_info_score_ranking"), "futbol-o", opens<ScoreRanking::Builder>(), 4},
        {T("club_info_club_history"), "history", opens<ClubHistory::Builder>(), 5},
    };
    if (type == MenuType::ClubInfo) entries.add({T("club_info_club_edit"), "paint-brush", opens<ClubEditTop::Builder>()});
    return entries;
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<HttpRequest::TeamInfo::TeamInfoMenuRequest>::Create(),
            [this](auto reply) { mUnlockMenuList = reply->unlock_menu_list; });
    }

    void Show() override {
        mView->mTitleTxt->SetText(
            T(mBuilder->menuType == MenuType::GameInfo ? "global_menu_game_info" : "global_menu_club_info"));
        FillSlots(mView->mBtns, entriesOf(mBuilder->menuType), bind(this, [this](Button& button, Entry& entry) {
            button.SetText(entry.label);
            engine::kit::setIcon(button.node(), entry.icon);
            button.SetInteractable(!entry.unlockedBy || mUnlockMenuList.contains(entry.unlockedBy));
            button.onClick = entry.onClick;
        }));
    }

    Array<int> mUnlockMenuList;
};

SCREEN("Prefabs/Home/win_home_submenu")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
