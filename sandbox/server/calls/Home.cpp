// The home screen: its reply, energy, notices, and the step to the next week.
#include "api/Home.h"
#include "api/Common.h"
#include "api/SavedGlobalMenu.h"
#include "api/User.h"
#include "api/ZIzavCommon.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/AutoPlay.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/HumanResource.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Rooms.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Stories.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace Palvo::HttpRequest::Home;
using namespace Palvo::HttpRequest::User;

namespace sandbox {

// The small texts under the titles of the home screen's buttons, in the order in which the client expects them.
static void describeButtons(World& world, HomeResponse& home) {
    enum { Calendar, Versus, Events, Rooms, Featured, Count };
    home.btn_info_list.resize(Count);
    auto say = [&](int button, const String& text) {
        home.btn_info_list[button] = New<SSvActionBtnInfo>();
        home.btn_info_list[button]->info_text = text;
    };

    auto& week = weekOf(world.career());
    if (week.cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH) say(Calendar, week.npc_team_name);

    if (world.mode() != Mode::Main) return;
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_PVP)) say(Versus, arenaDivision(arenaOf(world).division)->name);

    auto& events = home.battle_event_menu_list;
    say(Events, Format::text("{0}件", events.size()));
    if (!events.empty()) say(Featured, nameOfEvent(*events[0]));
    auto* room = roomsOf(world).rooms.find([](auto& one) { return one->joined_at && !one->played_at; });
    if (room) say(Rooms, Format::text("{0}/{1}", (*room)->join_num, (*room)->max_num));
}

constexpr int kFirstBanner = 1, kSecondBanner = 2;  // ids: the client shows one banner for each

static Ref<SSvBanner> bannerOf(int id, const String& image, int action) {
    auto banner = New<SSvBanner>();
    banner->id = id;
    banner->disp_type = GameDef::BANNER_DISP_TYPE_HOME;
    banner->action_type = action;
    banner->image = image;
    return banner;
}

// Leads to the ranking of the arena's event. While there is none, it leads to a page about the arena.
static Ref<SSvBanner> arenaBanner(World& world) {
    int event = arenaEventId(arenaEvent(world)->term);  // 0 while the arena has none
    int action = event ? GameDef::BANNER_ACTION_TYPE_EVENT_RESULT : GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    auto banner = bannerOf(kFirstBanner, "banner_arena_01", action);
    banner->action_val1 = event;
    banner->action_param = "arena";
    return banner;
}

// Entries and what prepares them cost no energy: the match that follows does. A look back and weeks without a match are free.
static bool isFree(int action) {
    constexpr int kFree[] = {GameDef::SCHEDULE_ACTION_TYPE_NONE, GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY,
        GameDef::SCHEDULE_ACTION_TYPE_CUP_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_HEADCOACH_SELECT, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_PLAYER_SELECT,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU, GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY,
        GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_ENTRY,
        GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_PAY_SALARY, GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_YEAR_END_VIEW_RESULT};
    return std::ranges::count(kFree, action) > 0;
}

// Whether the season can go on by itself: not where only the user can choose.
static void tellAuto(World& world, HomeResponse& reply) {
    int action = world.career().club->sche_action_type;
    bool isLocked = ownMatchesLeft(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE) > 0;  // a new club plays its first matches itself

    auto isIn = [action](int first, int last) { return action >= first && action <= last; };
    bool needsUser =
        action == GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY ||
        isIn(GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU);

    reply.auto_enable = isLocked    ? GameDef::AUTO_BUTTON_STATUS_IN_LOCK
                        : needsUser ? GameDef::AUTO_BUTTON_STATUS_DISABLE
                                    : GameDef::AUTO_BUTTON_STATUS_ENABLE;
    if (isLocked) reply.disable_button_msg = "自動進行はロック中";

    // The user can ask the season to stop for the club's special cup, and for the final stage of the national teams.
    reply.auto_wcc =
        isIn(GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_FINAL_CUP_MENU);
    reply.auto_intlc_final = isIn(GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_LEAGUE_MENU,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_CUP_MENU);

    reply.is_lock_auto_deck_select = world.career().seasons.empty();  // a new club has arranged only one deck
}

// All but guide_auto, which the user sees only when he opens the calendar.
static void dropLessons(HomeResponse& home) {
    for (auto* guide : {&home.guide_home, &home.guide_hr, &home.guide_town, &home.guide_pvp, &home.guide_zizav,
             &home.guide_tuto_mission, &home.guide_event, &home.guide_gacha})
        *guide = nullptr;
}

// Leaves it to the next visit to tell that backgrounds are new or gone.
static void keepBackgrounds(World& world, HomeResponse& home) {
    auto& backgrounds = world.ofAccount<SavedBackgrounds>();
    int& isNew = home.club_info->is_new_dialog_clubhouse_background;
    int& isGone = home.club_info->is_expired_clubhouse_background;
    if (isNew) backgrounds.announced = Array<int>(0);  // all of them, since home doesn't tell which ones are new
    if (isGone) backgrounds.has_ended = 1;
    isNew = isGone = 0;
}

static void keepTitles(World& world, HomeResponse& home) {
    int& titlesTold = world.ofAccount<SavedTitles>().told;
    titlesTold -= home.user_title_list.size();
    home.user_title_list = nullptr;
}

// What home tells only once waits for the next visit.
static void keepNews(World& world, HomeResponse& home) {
    if (home.is_notification) world->is_news_read = 0;
    home.is_notification = 0;
    if (home.limited_offer) home.limited_offer->skit = nullptr;
    keepTitles(world, home);
    keepBackgrounds(world, home);
}

// Whoever hasn't seen how his last match ended reads that and nothing else: once he has played the next one, it is too late.
static bool tellOfMatch(World& world, HomeResponse& home) {
    auto* end = home.notice_dialog_list.find([](auto& notice) { return notice->notice_dialog_id == kMatchNotice; });
    if (!end) return false;

    home.notice_dialog_list = {*end};
    home.campaign_notice_dialog_list = nullptr;
    home.event_notice_dialog_list = nullptr;
    home.group_ranking_entry_dialog = nullptr;
    dropLessons(home);
    keepNews(world, home);
    return true;
}

// Home has one piece of news a visit, or else a lesson; the others wait for the next visits. What ends soonest comes first.
// `isTold` says whether this visit has had its news: a story may have told some before.
static void spreadNews(World& world, HomeResponse& home, bool isTold) {
    if (tellOfMatch(world, home)) return;
    if (home.is_login_bonus) keepNews(world, home);  // whoever closes the game during the bonus would miss it
    isTold |= home.is_notification == 1;

    auto tellOneOf = [&](auto& news) {
        if (isTold) news = nullptr;
        if (news.empty()) return;
        news = {news[0]};
        isTold = true;
    };

    if (home.guide_event) {  // first the guide explains what events are
        home.event_notice_dialog_list = nullptr;
        home.group_ranking_entry_dialog = nullptr;
    }

    tellOneOf(home.campaign_notice_dialog_list);
    tellOneOf(home.event_notice_dialog_list);

    if (isTold) home.group_ranking_entry_dialog = nullptr;
    isTold |= bool(home.group_ranking_entry_dialog);

    tellOneOf(home.notice_dialog_list);

    if (isTold) keepTitles(world, home);
    isTold |= !home.user_title_list.empty();

    if (isTold) keepBackgrounds(world, home);
    isTold |= home.club_info->is_new_dialog_clubhouse_background || home.club_info->is_expired_clubhouse_background;

    if (auto& offer = home.limited_offer; offer && offer->skit) {  // the story ends in the shop, so nothing else may be due
        if (isTold) offer->skit = nullptr;
        isTold = true;
    }

    if (isTold) dropLessons(home);
}

constexpr int kHomeGuide = 1, kAutoGuide = 2, kMissionsGuide = 3, kTicketsGuide = 5;  // 4 is kEventGuide

// While the season goes on by itself, nobody is there to read the news, so they wait for later visits.
static void tellNothing(World& world, HomeResponse& home) {
    home.is_login_bonus = home.flag_panel_mission_clear = 0;
    home.notice_dialog_list = nullptr;
    home.event_notice_dialog_list = nullptr;
    home.group_ranking_entry_dialog = nullptr;
    home.campaign_notice_dialog_list = nullptr;
    dropLessons(home);
    keepNews(world, home);

    // Whoever lets the season go on by itself needs no lesson in it any more.
    home.guide_auto = nullptr;
    auto& lessons = world.career().guides_seen;
    if (!lessons.contains(kAutoGuide)) lessons.add(kAutoGuide);
}

// The client gives one lesson a visit, so the lessons that can wait come later.
static void giveLessons(World& world, HomeResponse& home) {
    constexpr int kWeekOfLessons = 2;  // after the first match there is enough else to read
    constexpr int kWeekOfTickets = 3;
    home.guide_home = guideOf(world, kHomeGuide, "guide");
    int week = world.career().week;
    if (!world.career().seasons.empty() || week < kWeekOfLessons) return;
    // While a new club still has to train a player, the season can't go on by itself.
    if (!isTrainingDue(world)) home.guide_auto = guideOf(world, kAutoGuide, "guide_auto");
    if (world.mode() != Mode::Main) return;
    if (hasTakenFirstSteps(world)) home.guide_tuto_mission = guideOf(world, kMissionsGuide, "home_missions");
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_PVP)) home.guide_event = guideOf(world, kEventGuide, "home_events");
    if (week >= kWeekOfTickets && world.amount(GameDef::PRIZE_TYPE_ITEM, kGachaTicket))
        home.guide_gacha = guideOf(world, kTicketsGuide, "home_tickets");
}

static void answer(World& world, const HomeRequest& request, HomeResponse& reply) {
    // Whoever lets the season go on by itself doesn't look at the scout's list. A story tells him of a great find there.
    if (request.auto_mode && world.mode() == Mode::Main) announceTopFind(world);

    reply.resource = world.resource();

    reply.club_info = world.career().club;
    reply.drama_appear_phase_list = Array<int>(0);  // no screen reads it
    reply.secretary_info_list = reportsOf(world);
    reply.secretary_id = secretaryOf(world).id;
    reply.secretary_model_id = secretaryOf(world).model;
    reply.sche_en_recovery_info = energyOffer(world);
    if (isFree(world.career().club->sche_action_type)) reply.sche_en_recovery_info->need_sche_en = 0;

    reply.menu_lock_list = locksOf(world);
    // The notices lead to screens of the main career.
    if (world.mode() == Mode::Main) reply.notice_dialog_list = world->notices.copy();
    reply.is_login_bonus = !world->has_stamped;

    tellAuto(world, reply);
    reply.banner_list = {isOpen(world, GameDef::MENU_LOCK_TYPE_PVP)
                             ? arenaBanner(world)
                             : bannerOf(kFirstBanner, "banner_invite", GameDef::BANNER_ACTION_TYPE_INVITE),
        bannerOf(kSecondBanner, "banner_news_01", GameDef::BANNER_ACTION_TYPE_WEBVIEW)};

    if (world.mode() == Mode::Second) {  // the second career has no arena
        reply.banner_list = {reply.banner_list.last()};
        reply.banner_list[0]->disp_type = GameDef::BANNER_DISP_TYPE_ZIZAV_HOME;
    }

    reply.battle_event_menu_list = Array<Ref<SSvEventMenu>>(0);
    giveLessons(world, reply);

    reply.trade_law_common_text_01 = "ゲーム内での購入に、実際のお金はかかりません。";
    reply.trade_law_common_text_02 = "確定したあとの取り消しはできません。";
    reply.trade_law_common_text_03 = "代金は、確定と同時に支払われます。";
    reply.trade_law_common_text_04 = "内容は、確定するとすぐに反映されます。";

    Feature::each(&Feature::showAtHome, world, reply);
    describeButtons(world, reply);  // only now: the features have listed the events that a button names

    bool hasReadStory = endStoryAtHome(world, request.auto_mode);
    if (request.auto_mode) tellNothing(world, reply);
    else spreadNews(world, reply, hasReadStory);

    reply.menu_badge_list = badges(world);  // last, since the news that home tells by itself now needs no badge
}

// ---- Energy for the schedule

static void refill(World& world, int energy) { world.career().resource->sche_en += energy; }

static void answer(World& world, const UserAddScheduleEnByCPRequest&, UserAddScheduleEnByCPResponse& reply) {
    auto offer = energyOffer(world);
    if (offer->cp_cur_num >= offer->cp_max_num) refuse("SCHEDULE_EN_ADD_BYCP_LIMIT_NUM_IN_DAY", "今日はもう回復できません。");
    world.pay(GameDef::PRIZE_TYPE_CP, 0, offer->cp_cost);
    ++world.career().refills;
    reply.result_add_en = offer->cp_add_en;
    refill(world, offer->cp_add_en);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World& world, const UserAddScheduleEnByItemRequest& request, UserAddScheduleEnByItemResponse& reply) {
    auto offer = energyOffer(world);
    for (auto& choice : offer->item_info_list) {
        int at = request.id.indexOf(choice->item_info->id);
        int count = at < 0 ? 0 : request.quantity.get(at);
        world.pay(GameDef::PRIZE_TYPE_ITEM, choice->item_info->id, count);
        reply.result_add_en += choice->add_en * count;
    }
    if (reply.result_add_en > offer->max_recovery_num - world.career().resource->sche_en)
        refuse("DATA_NOT_EXIST", "これ以上行動力を回復できません。");
    refill(world, reply.result_add_en);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
}

// The second career uses one item at a time.
static void answer(World& world, const ZIzavCommon::ZIzavUserAddScheduleEnByItemRequest& request,
    ZIzavCommon::ZIzavUserAddScheduleEnByItemResponse& reply) {
    UserAddScheduleEnByItemResponse used;
    answer(world, *New<UserAddScheduleEnByItemRequest>(Array<int>{request.id}, Array<int>{1}), used);
    copySameFields(used, reply);
}

// ---- Campaigns and notices

static void answer(World& world, const CampaignBonusInfoListRequest&, CampaignBonusInfoListResponse& reply) {
    auto campaign = New<SSvCampaignBonusInfo>();
    campaign->name = "リーグ戦応援キャンペーン";
    campaign->end_tm = campaignEnd(world);
    campaign->val_exp = campaign->val_coin = kCampaignPercent;
    reply.bonus_info_list = Array<Ref<SSvCampaignBonusInfo>>(0);
    if (campaign->end_tm) reply.bonus_info_list.add(campaign);
    reply.secretary_model_id = secretaryOf(world).model;
}

static void answer(World& world, const UserNoticeDialogReadRequest& request, UserNoticeDialogReadResponse&) {
    markRead(world, request.notice_dialog_id);
}

// The client never sends this one: it says by another call which events it has announced.
static void answer(World&, const UserEventNoticeDialogReadRequest&, UserEventNoticeDialogReadResponse&) {}

// ---- Story and schedule

static void answer(World& world, const UserDramaPlayRequest& request, UserDramaPlayResponse& reply) {
    tellStory(world, request.play_phase, reply);
}

static void answer(World& world, const UserStepCurrentMatchIdxRequest&, UserStepCurrentMatchIdxResponse& reply) {
    if (world.career().club->sche_action_type != GameDef::SCHEDULE_ACTION_TYPE_NONE)
        refuse("SKIP_SCHEDULE_DISABLE", "先に試合を終えてください。");
    passQuietWeeks(world);
    reply.drama_appear_phase_list = Array<int>(0);
}

ANSWERS(ZIzavCommonCalls, CommonCalls, HomeCalls, UserCalls)

}  // namespace sandbox
