// A page of the menu: the club's records, or the game's web sites.
#include "api/ByMode.h"
#include "api/TeamInfo.h"
#include "engine/device/Device.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/open/ClubEdit.h"
#include "model/open/GlobalMenu.h"
#include "shell/scene/Screen.h"
#include "widgets/HubEntry.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu {
namespace {

using Palvo::Base::ConstUrl;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, heading);
    // Six is the longest list that entriesOf() makes: ClubInfo fills all the slots, JClubInfo five
    // and GameInfo three. Dress() lays them out in pairs, so the number must stay even.
    ELEMENT(Shared::HubEntry[6], mBtns);
    void Dress() override;
};

struct Entry {
    Shared::HubEntry::Menu menu;
    int menuId = 0;  // which the server sends once the entry is open; 0: always open
};

// For a button that leads to a site in the browser.
Callback<> browses(const String& address) {
    // The address is copied into the callback, which is called long after this function has
    // returned.
    return unbound([address] { engine::openUrl(address); });
}

// The order of the entries is the order on the page. Every type other than GameInfo gets the
// club's records, with the editor added for ClubInfo alone.
Array<Entry> entriesOf(MenuType type) {
    using namespace palette;
    // These leave menuId at 0, so the sites can be opened whatever the server has unlocked.
    if (type == MenuType::GameInfo)
        return {
            {{.title = "game_info_official_site", .icon = "globe", .color = kAccent, .click = browses(ConstUrl::s_OFFICIAL_URL)}},
            {{.title = "game_info_vadi_wiki_site", .icon = "book", .color = kGood, .click = browses(ConstUrl::s_VADI_WIKI_URL)}},
            {{.title = "game_info_trovex_history_site",
                .icon = "trophy",
                .color = kSpecial,
                .click = browses(ConstUrl::s_TROVEX_HISTORY_URL)}},
        };

    // The ids have to agree with those in the server's unlock list. They belong to the pages and
    // not to the positions, so an entry that is moved keeps its id.
    Array<Entry> entries = {
        {.menu = {.title = "club_info_club_score",
             .info = "club_info_club_score_text",
             .icon = "shield",
             .color = kAccent,
             .click = opens<ClubInfo::Builder>()},
            .menuId = 1},
        {.menu = {.title = "club_info_athlete_achievement",
             .icon = "user",
             .color = kSpecial,
             .click = opens<PlayerScore::Builder>()},
            .menuId = 2},
        {.menu = {.title = "club_info_match_info",
             .info = "club_info_match_info_text",
             .icon = "table",
             .color = kBoost,
             .click = opens<LeagueInfo::Builder>()},
            .menuId = 3},
        {.menu = {.title = "club_info_score_ranking",
             .icon = "futbol-o",
             .color = kBonus,
             .click = opens<ScoreRanking::Builder>()},
            .menuId = 4},
        {.menu = {.title = "club_info_club_history", .icon = "history", .color = kGood, .click = opens<ClubHistory::Builder>()},
            .menuId = 5},
    };

    bool isMainCareer = type == MenuType::ClubInfo;  // the second career has the club editor in the menu itself
    // Added last and without a menuId, so the editor takes the sixth slot and is open from the
    // start.
    if (isMainCareer)
        entries.add(
            {{.title = "club_info_club_edit", .icon = "paint-brush", .color = kWarning, .click = opens<ClubEditTop::Builder>()}});
    return entries;
}

// The builder's menuType decides both the title and the entries, so it must be set before the page
// is opened.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ByMode<HttpRequest::TeamInfo::TeamInfoMenuRequest>::Create(),
            [this](auto reply) { mUnlockMenuList = reply->unlock_menu_list; });
    }

    void Show() override {
        bool isGame = mBuilder->menuType == MenuType::GameInfo;
        mView->mTitleTxt->SetText(T(isGame ? "global_menu_game_info" : "global_menu_club_info"));
        FillSlots(mView->mBtns, entriesOf(mBuilder->menuType), bind(this, [this](Shared::HubEntry& slot, Entry& entry) {
            slot.Set(entry.menu);
            // With an unlock list of 1 and 3, the entries with these ids can be pressed, and those
            // with 2, 4 and 5 can't. An id of 0 is let through before the list is looked at.
            slot.button().SetInteractable(!entry.menuId || mUnlockMenuList.contains(entry.menuId));
        }));
    }

    // The ids of the open entries, kept from the reply in Load(). While it is empty, only entries
    // with the id 0 can be pressed.
    Array<int> mUnlockMenuList;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    // Sizes the entries before they are put into rows below. Both directions may grow, so two
    // neighbours share the width of their row.
    for (auto& entry : mBtns) {
        room(*entry.node(), {.width = 300, .height = 240, .growX = 1, .growY = 1});
        entry->PlaceIconAbove();
    }

    titleLine(all, mTitleTxt);
    // Takes two entries at a time: 0 and 1, 2 and 3, 4 and 5. With an odd number of slots, the
    // last step would reach past the end through i + 1.
    for (int i = 0; i < mBtns.size(); i += 2) {
        Node& pair = row(box(all), {}, kGap);
        put(pair, mBtns[i], mBtns[i + 1]);
        // Each of the three rows grows by 1, and so does the box below them, so spare height is
        // split into four equal parts and one of them stays empty.
        room(pair, {.growY = 1});
    }
    // Takes its share of a high page, so that the entries don't fill all of it.
    room(box(all, "Below"), {.width = 1, .height = 0, .growX = 1, .growY = 1});
}

SCREEN("Prefabs/Home/win_home_submenu")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu
