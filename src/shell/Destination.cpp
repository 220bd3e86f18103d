/*
 * Turns a destination named by the server into a callback that opens its screen, and into the
 * words for a button that leads there. The table kRows gives a type its label, its lock, whether
 * the user can come back, and a function that makes the screen's builder. GetNextScene() finds the
 * row, checks the lock, has the builder made and leaves the opening to OpenAfter(), which puts a
 * story before the screen if there is one. Mission buttons and some banners go through
 * GetNextScene() as well. Pages for the browser have no row, so they are handled before the table
 * is asked.
 */
#include "shell/Destination.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/T.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "framework/sound/BGM.h"
#include "model/Context.h"
#include "model/open/Championship.h"
#include "model/open/ClubEdit.h"
#include "model/open/CupEvent.h"
#include "model/open/Development.h"
#include "model/open/Event.h"
#include "model/open/Friends.h"
#include "model/open/Gacha.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Growth.h"
#include "model/open/Home.h"
#include "model/open/HumanResource.h"
#include "model/open/Mission.h"
#include "model/open/NpcArena.h"
#include "model/open/Options.h"
#include "model/open/Organization.h"
#include "model/open/Photo.h"
#include "model/open/Players.h"
#include "model/open/Pvp.h"
#include "model/open/SecondCareer.h"
#include "model/open/Shop.h"
#include "model/open/Skit.h"
#include "model/open/SquadNumbers.h"
#include "model/open/Tower.h"
#include "model/open/Town.h"
#include "shell/Webview.h"

namespace Palvo::Scenes::Shared::DestinationUtil {
namespace {

using PALVO::Server::Define::GameDef;
using BuilderRef = Ref<Open::Builder>;

enum Way {
    Back,   // the user can always come back
    Asked,  // the user can come back, unless the destination says `noReturn`
    Gone,   // the user can't come back
};

// What differs between rows goes into the builder functions as template arguments. They capture
// nothing, so plain function pointers are enough and the table can be constexpr.
struct Row {
    int type;
    const char* label;
    int lock;  // the MENU_LOCK_TYPE that may close this destination, even if it is called DUMMY; 0 when none does
    Way way;
    BuilderRef (*make)(const Destination& to);
};

// ---- Builders

template <class Builder>
BuilderRef plain(const Destination&) {
    return New<Builder>();
}

// Makes a builder with one field set to `value`.
template <class Builder, auto field, auto value>
BuilderRef with(const Destination&) {
    auto made = New<Builder>();
    (*made).*field = value;
    return made;
}

// Makes a builder with one field set to the value of the destination.
template <class Builder, auto field>
BuilderRef of(const Destination& to) {
    // The value has 64 bits and is cut to an int here, which suits the ids of events. The id of a
    // player goes through development(), which passes it on without this cast.
    auto made = New<Builder>();
    (*made).*field = int(to.value);
    return made;
}

// Top and ExtendTop have builders of their own with fields of the same names, so one generic
// lambda fills either. It returns BuilderRef, which gives both arms of the choice the same type.
template <int section>
BuilderRef championship(const Destination& to) {
    auto filled = [&]<class Builder>(Ref<Builder> made) -> BuilderRef {
        made->mEventId = int(to.value);
        made->mSectionType = section;
        return made;
    };
    using namespace MatchPvP::TROVEX;
    // With value 7 and value2 1, ExtendTop opens for event 7; with value2 0, Top opens for the
    // same event.
    return to.value2 == 1 ? filled(New<ExtendTop::Builder>()) : filled(New<Top::Builder>());
}

// Here the extended championship is a flag on one builder, not a builder of its own as in
// championship(). A value2 other than 1 counts as the ordinary one.
BuilderRef finalTournament(const Destination& to) {
    using namespace MatchPvP::TROVEX::OverallInfo;
    auto made = New<Builder>();
    made->mType = FinalT;
    made->mEventId = int(to.value);
    made->mIsTrovexExtend = to.value2 == 1;
    return made;
}

// The arena type is fixed to Event, because the destination's value is taken as the id of an
// event.
BuilderRef npcArena(const Destination& to) {
    auto made = New<NpcArena::StageSelect::Builder>();
    made->mArenaType = NpcArena::StageSelect::NpcArenaType::Event;
    made->mEventId = int(to.value);
    return made;
}

// Serves both GROW types, which therefore open the same screen. A value of 0 means that no player
// was named, and mUniqId keeps its default.
BuilderRef development(const Destination& to) {
    auto made = New<AthleteDevelopmentTop2pt2::NoDetailAthleteDevBuilder>();
    if (to.value) made->mUniqId = to.value;  // without a value, the server picks the player
    return made;
}

// The scouts live on a different screen in each career, so the row can't name one fixed builder.
// The career is asked when GetNextScene() runs, not at the tap, so a callback has to be fetched
// anew after the career has changed.
BuilderRef scoutList(const Destination& to) {
    if (GameMode::isMainCareer())
        return with<GachaHome::Builder, &GachaHome::Builder::mRedirectScene, GachaHome::RedirectScene::ScoutList>(to);
    using namespace ZizavHumanResourceTop;
    return with<Builder, &Builder::mRedirectScene, RedirectScene::ScoutList>(to);
}

// ---- All of them

using Town = TownTop::Builder;
constexpr int kEventTab = 3;  // of the missions

// The home screen is the first one: rowOf() takes it for types that aren't known.
constexpr Row kRows[] = {
    // type, label, lock, whether the user can come back, what makes the screen
    {GameDef::DESTINATION_TYPE_HOME, "common_dest_type_home", 0, Gone, plain<HomeTop::Builder>},
    {GameDef::DESTINATION_TYPE_TOWN_TOP, "common_dest_type_town_top", GameDef::MENU_LOCK_TYPE_TOWN_TOP, Asked, plain<Town>},
    {GameDef::DESTINATION_TYPE_TOWN_STADIUM, "common_dest_type_stadium", GameDef::MENU_LOCK_TYPE_TOWN_STADIUM, Back,
        with<Town, &Town::mRedirectScene, TownTop::RedirectScene::Stadium>},
    {GameDef::DESTINATION_TYPE_TOWN_CLUBHOUSE, "common_dest_type_clubhouse", GameDef::MENU_LOCK_TYPE_TOWN_CLUBHOUSE, Back,
        with<Town, &Town::mRedirectScene, TownTop::RedirectScene::ClubHouse>},
    {GameDef::DESTINATION_TYPE_HR_PLAYER_SCOUTLIST, "common_dest_type_scout", GameDef::MENU_LOCK_TYPE_DUMMY_1, Back, scoutList},
    {GameDef::DESTINATION_TYPE_HR_HEADCOACH_OFFERLIST, "common_dest_type_manager_scout", GameDef::MENU_LOCK_TYPE_DUMMY_2, Back,
        with<GachaHome::Builder, &GachaHome::Builder::mRedirectScene, GachaHome::RedirectScene::ManagerList>},
    {GameDef::DESTINATION_TYPE_HR_PLAYERLIST, "common_dest_type_player_list", 0, Back, plain<PlayerList::Builder>},
    {GameDef::DESTINATION_TYPE_TEAM_TOP, "common_dest_type_organization", GameDef::MENU_LOCK_TYPE_TEAM_TOP, Back,
        plain<OrganizationTop::Builder>},
    {GameDef::DESTINATION_TYPE_TEAM_PLAYER_UNINUM_SETTING, "common_dest_type_uniform_number_edit", 0, Back,
        plain<UniformNumberEditTop::Builder>},
    {GameDef::DESTINATION_TYPE_LOANDEAL_TOP, "common_dest_type_transfer_training", GameDef::MENU_LOCK_TYPE_LOANDEAL, Back,
        plain<TransferTraining::Top::Builder>},
    {GameDef::DESTINATION_TYPE_MARKET_TOP, "common_dest_type_free_shop", 0, Back, plain<Shop::Builder>},
    {GameDef::DESTINATION_TYPE_PVP_ARENA_TOP, "common_dest_type_pvp_arena", GameDef::MENU_LOCK_TYPE_PVP, Back,
        plain<MatchPvP::Arena::Top::Builder>},
    {GameDef::DESTINATION_TYPE_FRIEND_TOP, "common_dest_type_friend_list", 0, Back, plain<FriendTop::Builder>},
    {GameDef::DESTINATION_TYPE_RORIZIRODI_TOP, "common_dest_type_photo_vanto", GameDef::MENU_LOCK_TYPE_DUMMY_18, Back,
        plain<RorizIrodiTop::Builder>},
    {GameDef::DESTINATION_TYPE_USER_PROFILE, "common_dest_type_user_info", 0, Back, plain<GlobalMenu::UserInfo::Builder>},
    {GameDef::DESTINATION_TYPE_OPTION_ACC_TRANSFER, "common_dest_type_account_transfer", 0, Back,
        plain<AccountTakeoverSetting::Builder>},
    {GameDef::DESTINATION_TYPE_HR_GACHALIST, "common_dest_type_gacha", GameDef::MENU_LOCK_TYPE_DUMMY_8, Back,
        plain<GachaHome::Builder>},
    {GameDef::DESTINATION_TYPE_GACHA, "common_dest_type_gacha", GameDef::MENU_LOCK_TYPE_DUMMY_8, Back, plain<GachaHome::Builder>},
    {GameDef::DESTINATION_TYPE_GROW_TOP, "common_dest_type_athlete_dev", 0, Back, development},
    {GameDef::DESTINATION_TYPE_GROW_PLAYSTLE, "common_dest_type_athlete_dev", 0, Back, development},
    {GameDef::DESTINATION_TYPE_EVENT_RESULT, "common_dest_type_ranking", 0, Back,
        of<ArenaEventRankingInfo::Builder, &ArenaEventRankingInfo::Builder::event_id>},
    {GameDef::DESTINATION_TYPE_PVP_CS_QUALIFY_PRE_TOP, "", 0, Asked, championship<MatchPvP::TROVEX::QualifyPre>},
    {GameDef::DESTINATION_TYPE_PVP_CS_QUALIFY_LAST_TOP, "", 0, Asked, championship<MatchPvP::TROVEX::QualifyLast>},
    {GameDef::DESTINATION_TYPE_PVP_CS_FINAL_TOP, "", 0, Asked, championship<MatchPvP::TROVEX::Final>},
    {GameDef::DESTINATION_TYPE_PVP_CS_PLAYOFF, "", 0, Asked, championship<MatchPvP::TROVEX::Playoff>},
    {GameDef::DESTINATION_TYPE_PVP_CS_FINAL_TOURNAMENT, "", 0, Asked, finalTournament},
    {GameDef::DESTINATION_TYPE_EVENT_TOWER, "common_dest_type_event_tower", 0, Asked, plain<EventTower::Top::Builder>},
    {GameDef::DESTINATION_TYPE_PREMIUM_PASS_SHOP, "", 0, Back,
        with<CpShop::Builder, &CpShop::Builder::mTabType, CpShop::TabType::Pass>},
    {GameDef::DESTINATION_TYPE_NPC_ARENA_EVENT, "", 0, Asked, npcArena},
    {GameDef::DESTINATION_TYPE_EVENT_COMMON_MENU, "common_dest_type_event_common_menu", 0, Asked,
        plain<Home::EventSelect::Builder>},
    {GameDef::DESTINATION_TYPE_PVP_TOP, "common_dest_type_pvp_arena", GameDef::MENU_LOCK_TYPE_PVP, Asked,
        plain<MatchPvP::Select::Builder>},
    {GameDef::DESTINATION_TYPE_EVENT_PANEL_MISSION, "common_dest_type_panel_mission", 0, Back,
        of<PanelMission::Builder, &PanelMission::Builder::eventId>},
    {GameDef::DESTINATION_TYPE_MISSION_EVENT_TAB, "common_dest_type_mission_event_tab", 0, Back,
        with<Mission::Builder, &Mission::Builder::mTabIndex, kEventTab>},
    {GameDef::DESTINATION_TYPE_CLUB_EDIT, "common_dest_type_club_edit", 0, Asked, plain<ClubEditTop::Builder>},
    {GameDef::DESTINATION_TYPE_PVP_CUP, "common_dest_type_pvp_cup", 0, Back, plain<EventCCT::Top::Builder>},
    {GameDef::DESTINATION_TYPE_EVENT_GROUP_RANKING, "", 0, Back, plain<EverybodyPlays::Top::Builder>},
    {GameDef::DESTINATION_TYPE_HR_TOP, "", 0, Back, plain<HumanResourceTop::Builder>},
    {GameDef::DESTINATION_TYPE_EVENT_TRIAL_TOWER, "", 0, Back, plain<EventTrialTower::Top::Builder>},
};

// A type that isn't known leads home.
const Row& rowOf(int type) {
    // The first match wins, so a second row for the same type would never be reached.
    for (auto& row : kRows)
        if (row.type == type) return row;
    // There is a row for whatever number comes in, so callers needn't check. A type that the table
    // lacks gets the home screen's label, no lock and no way back.
    return kRows[0];
}

// The music ends, since the screen begins with a jingle.
void fadeAndUpdateDivision() {
    constexpr bool kFades = true;
    RORUR::Sound::BGM::Player::Stop(kFades);
    New<ArenaDivisionUpdate::Builder>()->ChangeSceneNoReturn();
}

}  // namespace

// With a story there are two changes of scene. `noReturn` decides about the first one, since the
// second always drops the story from the way back. Going from the missions through a story to the
// shop, back leads to the missions; with `noReturn`, the missions are dropped as well.
void OpenAfter(const Ref<HttpRequest::SSvSkitInfo>& story, const BuilderRef& next, bool noReturn) {
    if (!story) {
        if (noReturn) next->ChangeSceneNoReturn();
        else next->ChangeScene();
        return;
    }

    auto drama = New<Drama::Argument>();
    drama->skit = story;
    // The callback holds a reference to `next`, so the builder lives until the story is over.
    drama->doneTransferSceneCb = unbound([next] { next->ChangeSceneNoReturn(); });
    if (noReturn) drama->ChangeSceneNoReturn();
    else drama->ChangeScene();
}

// The browser's type has no row, and rowOf() would answer with the home screen's label, so it is
// caught first.
String GetLabel(int type) {
    const char* key = type == GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER ? "" : rowOf(type).label;
    // An empty key is not looked up. The "" tells the caller to choose words of its own, as
    // GetDestData() does.
    return *key ? T(key) : "";
}

// The result is empty when the row's lock is closed, so callers test it unless they know that the
// row has none. Lock, career and builder are settled here, when the callback is made, and not when
// it is called.
Callback<> GetNextScene(const Destination& to) {
    if (to.type == GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER) return unbound([url = to.url] { engine::openUrl(url); });
    auto& row = rowOf(to.type);
    // Comes before row.make(), so nothing is built for a closed place. A lock of 0 is not looked
    // up at all.
    if (row.lock && Context::IsLock(row.lock)) return {};
    // Stands after the lock, so a closed arena stays closed for a division update too. This way
    // uses neither the row's builder nor the destination's story.
    if (to.type == GameDef::DESTINATION_TYPE_PVP_TOP && to.isDivisionUpdate) return unbound(fadeAndUpdateDivision);
    // If the destination sets `noReturn`, the town (Asked) gives true and the stadium (Back) still
    // gives false. If it doesn't, both give false. Home (Gone) gives true in either case.
    bool noReturn = row.way == Gone || (row.way == Asked && to.noReturn);
    return unbound([story = to.skit, next = row.make(to), noReturn] { OpenAfter(story, next, noReturn); });
}

// Only type and value are passed on. So a championship opens as the ordinary one, as value2 stays
// 0, no story is told, and an Asked destination lets the user come back.
DestData GetDestData(int type, int64_t value) {
    // The group ranking counts matches, and these begin at the home screen.
    if (type == GameDef::DESTINATION_TYPE_EVENT_GROUP_RANKING) type = GameDef::DESTINATION_TYPE_HOME;
    // Read after the type was replaced, so the button for the group ranking bears the home
    // screen's words and not the empty label of its own row.
    String label = GetLabel(type);
    // The label is filled even when the place is locked and the action is empty, so a caller can
    // still show the button.
    return {label.empty() ? T("common_move") : label, GetNextScene({.type = type, .value = value})};
}

// What GetNextScene() returns is called at once, without a test for an empty callback. This relies
// on the rows of EVENT_RESULT and FRIEND_TOP having lock 0; giving either a lock would call for a
// test here.
void ExecActType(const HttpRequest::SSvBanner& banner) {
    using Base::ConstUrl;
    switch (banner.action_type) {
        case GameDef::BANNER_ACTION_TYPE_WEBVIEW: return Webview::ShowNotice(banner.action_param);
        // The parameter is the query without its question mark, which is added here.
        case GameDef::BANNER_ACTION_TYPE_ENQUETE: engine::openUrl(ConstUrl::s_ENQUETE_URL + "?" + banner.action_param); return;
        case GameDef::BANNER_ACTION_TYPE_EVENT_RESULT:
            return GetNextScene({.type = GameDef::DESTINATION_TYPE_EVENT_RESULT, .value = banner.action_val1})();
        case GameDef::BANNER_ACTION_TYPE_INVITE: return GetNextScene({.type = GameDef::DESTINATION_TYPE_FRIEND_TOP})();
        default: return;
    }
}

}  // namespace Palvo::Scenes::Shared::DestinationUtil
