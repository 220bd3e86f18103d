// The profile, the secretary, backgrounds, and the list of items.
#include "api/Common.h"
#include "api/SavedGlobalMenu.h"
#include "api/SavedMission.h"
#include "api/SavedReminders.h"
#include "api/Town.h"
#include "api/User.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/GachaExchange.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/TransferTraining.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::User;

namespace sandbox {

// Says which mission is rewarded with this prize; empty when none is.
static String missionFor(World& world, int prizeType, int id) {
    auto isPrize = [&](auto& cell) { return cell->prize->type == prizeType && cell->prize->id == id; };
    auto* mission = missionsOf(world).find([&](auto& one) { return one->prize_list.find(isPrize) != nullptr; });
    if (!mission) return "";
    return world.say("ミッション「{0}」の報酬です。", (*mission)->name);
}

// ---- Profile

// Home tells of each new title, but not of those that an account begins with.
static SavedTitles& savedTitles(World& world) {
    return world.ofAccount<SavedTitles>([](World& world, SavedTitles& saved) { saved.told = world->title_ids.size(); });
}

static Ref<SSvUserTitle> titleOf(World& world, const Common::SSvUserTitleBase& row) {
    auto title = New<SSvUserTitle>();
    title->id = row.title_id;
    title->name = row.name;
    title->info = row.info;
    title->is_locked = world->title_ids.contains(row.title_id);  // despite its name, 1 means that the title can be set
    if (title->is_locked) return title;

    String mission = missionFor(world, GameDef::PRIZE_TYPE_USER_TITLE, row.title_id);
    if (!mission.empty()) title->info = mission;
    return title;
}

static void answer(World& world, const UserProfileViewRequest&, UserProfileViewResponse& reply) {
    reply.flag_own = 1;
    reply.team_name = world.career().club->club_name;
    reply.title_id = world->title_id;
    reply.title_name = world.master().title(world->title_id).name;
    reply.arena_division = arenaOf(world).division;
    reply.division_name = arenaDivision(reply.arena_division)->name;
    reply.friend_id = ownFriendCode(world);
    reply.title_list = world.master().c1->UserTitle.map([&](auto& row) { return titleOf(world, *row); });
}

static void answer(World& world, const UserProfileTitleSetRequest& request, UserProfileTitleSetResponse& reply) {
    if (!world->title_ids.contains(request.title_id)) refuse("DATA_NOT_EXIST", "この称号はまだ獲得していません。");
    world->title_id = request.title_id;
    reply.title_id = request.title_id;
    reply.title_name = world.master().title(request.title_id).name;
}

// ---- The secretary's report

// No menu of the second career leads to its town, so the secretary always shows the way there.
static Ref<SSvSecretaryInfo> wayToTown() {
    constexpr int kWayToTown = 101;  // a type of our own: the client doesn't look at it, and only sends it back
    auto way = New<SSvSecretaryInfo>();
    way->type = kWayToTown;
    way->msg = "スタジアムとクラブハウスの様子を見に行けます。";
    way->dest_type = GameDef::DESTINATION_TYPE_TOWN_TOP;
    return way;
}

template <class Reply>
static void showReports(World& world, Reply& reply) {
    reply.month = world.career().club->month;
    reply.week = world.career().club->week;
    reply.secretary_info_list = reportsOf(world);
    if (world.mode() == Mode::Second) reply.secretary_info_list.add(wayToTown());
}

static void answer(World& world, const UserSecretaryInfoListRequest&, UserSecretaryInfoListResponse& reply) {
    showReports(world, reply);
    world.ofCareer<SavedReports>().unread = 0;
    reply.secretary_id = secretaryOf(world).id;
    reply.secretary_model_id = secretaryOf(world).model;
}

static void answer(World& world, const UserSecretarySetViewedRequest& request, UserSecretarySetViewedResponse& reply) {
    world.career().secretary_infos = world.career().secretary_infos.where([&](auto& info) { return info->type != request.type; });
    showReports(world, reply);
    reply.menu_badge_list = badges(world);
}

// Trainings abroad and fan services end by the clock. No call comes then that could tell the secretary.
static void noticeWhatHasEnded(World& world) {
    if (world.mode() != Mode::Main) return;  // the second career has neither
    double& checked = world.ofCareer<SavedReports>().checked_at;
    checked = std::min(checked, world.now());  // the clock may have been put back
    auto hasJustEnded = [&](double end) { return end > checked && end <= world.now(); };

    bool hasNews = false;
    for (auto& slot : transferSlotsOf(world)) {
        if (!slot->player_uniq_id || !hasJustEnded(slot->end_tm)) continue;
        tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_LOANDEAL_PLAYER_FIN);
        hasNews = true;
    }

    auto& fanService = savedTown(world).fan_service;
    if (fanService && hasJustEnded(fanService->end_tm)) {
        tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_FANSERVICE_FIN);
        hasNews = true;
    }

    if (hasNews) checked = world.now();  // otherwise it stays, so that most calls leave nothing to save
}

// ---- What has been seen, and switches

static void answer(World& world, const UserBadgeViewedSetRequest&, UserBadgeViewedSetResponse& reply) {
    world->is_news_read = 1;  // this call is about the badge of the news
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const UserFlagMenuBadgeViewedSetRequest& request, UserFlagMenuBadgeViewedSetResponse& reply) {
    markBadgeViewed(world, request.menu_badge_type);
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const UserGuideViewedSetRequest& request, UserGuideViewedSetResponse&) {
    markGuideSeen(world, request.guide_id);
}
static void answer(World& world, const NotificationSetRequest& request, NotificationSetResponse&) {
    copySameFields(request, world.ofAccount<SavedReminders>());
}
static void answer(World&, const PostSNSRequest&, PostSNSResponse&) {}  // nothing here depends on such a post

// ---- Backgrounds and items

constexpr int kUsual = 1, kSunset = 2, kSnow = 3, kParty = 4, kParade = 5;  // backgrounds, by their ids
constexpr int kParadeDays = 7;  // for so long, whoever has won a cup is lent the parade

// `seen` are those that the user has seen in their list, and `announced` those of which home has told.
static SavedBackgrounds& savedBackgrounds(World& world) {
    return world.ofAccount<SavedBackgrounds>([](World& world, SavedBackgrounds& saved) {
        saved.seen = world->backgrounds.copy();
        saved.announced = world->backgrounds.copy();
    });
}

static Array<int> usableBackgrounds(World& world) {
    auto usable = world->backgrounds.copy();
    if (savedBackgrounds(world).lent_until > world.now()) usable.add(kParade);
    return usable;
}

static int newBackgrounds(World& world, const Array<int>& known) {
    return usableBackgrounds(world).where([&](int id) { return !known.contains(id); }).size();
}

// Special backgrounds have pictures of their own at home.
static int typeOf(int background) {
    constexpr int kOrdinary = 0, kSpecial = 1;
    return background == kParade ? kSpecial : kOrdinary;
}

static void setBackground(World& world, int id) {
    enum { kUsualMusic = 1, kFestive, kQuiet };
    bool isQuiet = id == kSunset || id == kSnow;
    bool isFestive = id == kParty || id == kParade;

    world.career().club->bg_type_clubhouse = id;
    world.career().club->bgm_type = isQuiet ? kQuiet : isFestive ? kFestive : kUsualMusic;
    world.career().club->bg_type = typeOf(id);
}

static void lendParade(World& world, Deed deed, int) {
    if (deed != Deed::WonCup) return;
    auto& saved = savedBackgrounds(world);
    bool isLent = saved.lent_until > world.now();
    saved.lent_until = world.now() + kParadeDays * kDay;
    saved.was_in_use = 0;  // or home would put up the parade, as it does when a wrong clock had ended the loan
    if (isLent) return;    // another cup only makes the loan longer

    // The parade is announced as a new background each time that it comes back.
    saved.seen.remove(kParade);
    saved.announced.remove(kParade);
}

static void clockWasBehind(World& world, const DaysBehind& behind) {
    double& end = savedBackgrounds(world).lent_until;
    double begin = end - kParadeDays * kDay;
    behind.prolong(begin, end);  // makes the saved end later
}

static String wayToBackground(World& world, int id) {
    if (id == kParade) return Format::text("カップ戦で優勝すると、{0}日間使えます。", kParadeDays);
    String mission = missionFor(world, GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND, id);
    return mission.empty() ? "この背景はまだ使えません。" : mission;
}

static Array<Ref<SSvClubhouseBackground>> backgrounds(World& world) {
    auto usable = usableBackgrounds(world);
    return world.master().c1->ClubhouseBackground.map([&](auto& row) {
        auto background = New<SSvClubhouseBackground>();
        background->id = row->id;
        background->release_condition = wayToBackground(world, row->id);
        background->type = typeOf(row->id);
        background->is_lock = !usable.contains(row->id);
        background->is_badge = !background->is_lock && !savedBackgrounds(world).seen.contains(row->id);
        background->is_set = world.career().club->bg_type_clubhouse == row->id;
        if (row->id == kParade && !background->is_lock)
            background->days_left = daysLeft(savedBackgrounds(world).lent_until - world.now());
        return background;
    });
}

constexpr int kBackgroundGuide = 351;

static void answer(World& world, const ClubhouseBackgroundRequest&, ClubhouseBackgroundResponse& reply) {
    reply.clubhouse_background_list = backgrounds(world);  // with a badge on those that the user hasn't seen yet
    savedBackgrounds(world).seen = usableBackgrounds(world);
    savedBackgrounds(world).announced = usableBackgrounds(world);
    reply.game_guide = guideOf(world, kBackgroundGuide, "guide_backgrounds");
}

static void answer(World& world, const ClubhouseBackgroundSetRequest& request, ClubhouseBackgroundSetResponse& reply) {
    if (!usableBackgrounds(world).contains(request.clubhouse_background_id))
        refuse("DATA_NOT_EXIST", "この背景はまだ使えません。");
    setBackground(world, request.clubhouse_background_id);
    savedBackgrounds(world).was_in_use = 0;  // so this choice stays, even if the loan of the parade goes on
    reply.clubhouse_background_list = backgrounds(world);
}

// The tab that lists an item: 1 for equipment, 2 for material for training, 3 for all else.
static int viewOf(const Common::SSvItemBase& item) {
    switch (item.category) {
        case GameDef::ITEM_CATEGORY_WEAR:
        case GameDef::ITEM_CATEGORY_TOWNTILE: return 1;
        case GameDef::ITEM_CATEGORY_PLAYER_EXP:
        case GameDef::ITEM_CATEGORY_PLAYER_AWAKE:
        case GameDef::ITEM_CATEGORY_PLAYER_PLAYSTYLE:
        case GameDef::ITEM_CATEGORY_PLAYER_EVOLVE:
        case GameDef::ITEM_CATEGORY_PLAYER_BREAKTHROUGH: return 2;
        default: return 3;
    }
}

static void answer(World& world, const UserItemListViewRequest&, UserItemListViewResponse& reply) {
    for (int view = 1; view <= 3; ++view) {
        auto list = New<SSvItemViewList>();
        list->viewtype = view;
        for (auto& row : world.master().c1->Item) {
            int owned = world.amount(GameDef::PRIZE_TYPE_ITEM, row->item_id);
            if (owned && viewOf(*row) == view) list->item_list.add(prizeOf(GameDef::PRIZE_TYPE_ITEM, row->item_id, owned));
        }
        list->exchange_ticket_list = exchangeTickets(world);  // of all tabs: the client looks for those of its items
        reply.viewtype_list.add(list);
    }
}

static void addBadges(World& world, Badges& badges) {
    // A report that has been removed since isn't unread any more.
    int unread = std::min(world.ofCareer<SavedReports>().unread, world.career().secretary_infos.size());
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_SECRETARY, unread));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS, !world->is_news_read));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_CLUBHOUSE_BACKGROUND, newBackgrounds(world, savedBackgrounds(world).seen)));
}

static void announceNews(World& world, Common::HomeResponse& home) {
    if (world.mode() != Mode::Main) return;

    // From the second day on, the news opens by itself if the user hasn't read it yet.
    constexpr int kOneDay = 1;
    int daysPassed = periodOf(world, kOneDay);
    if (daysPassed > 0) {
        home.is_notification = !world->is_news_read;
        world->is_news_read = 1;
    }

    int& told = savedTitles(world).told;
    for (; told < world->title_ids.size(); ++told)
        home.user_title_list.add(titleOf(world, world.master().title(world->title_ids[told])));

    // A wrong clock had ended the loan of the parade, which goes on after all: the parade comes back.
    auto& saved = savedBackgrounds(world);
    if (saved.was_in_use && usableBackgrounds(world).contains(kParade)) {
        setBackground(world, kParade);
        saved.announced.add(kParade);
        saved.was_in_use = 0;
        saved.has_ended = 0;
    }

    home.club_info->is_new_dialog_clubhouse_background = newBackgrounds(world, saved.announced) > 0;
    auto usable = usableBackgrounds(world);
    saved.announced = usable;

    // The loan of the background in use has ended.
    if (!usable.contains(home.club_info->bg_type_clubhouse)) {
        setBackground(world, kUsual);
        saved.has_ended = 1;
        saved.was_in_use = 1;
    }

    // Home.cpp may have kept this news from an earlier visit, which had others to tell.
    home.club_info->is_expired_clubhouse_background = std::exchange(saved.has_ended, 0);
}

FEATURE(.clockWasBehind = clockWasBehind, .catchUp = noticeWhatHasEnded, .onDeed = lendParade, .addBadges = addBadges,
    .showAtHome = announceNews)
ANSWERS(UserCalls)

}  // namespace sandbox
