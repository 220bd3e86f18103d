// The home screen: its reply, energy, the login bonus, notices, and the step to the next week.
#include "api/Home.h"
#include "api/Common.h"
#include "api/SavedGlobalMenu.h"
#include "api/SavedStamps.h"
#include "api/User.h"
#include "api/ZIzavCommon.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Form.h"
#include "sandbox/server/rules/HumanResource.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace Palvo::HttpRequest::Home;
using namespace Palvo::HttpRequest::User;

namespace sandbox {

static Ref<SSvActionBtnInfo> saying(const String& text) {
    auto info = New<SSvActionBtnInfo>();
    info->info_text = text;
    return info;
}

static Ref<SSvBanner> bannerOf(int id, const String& image, int action) {
    auto banner = New<SSvBanner>();
    banner->id = id;
    banner->disp_type = GameDef::BANNER_DISP_TYPE_HOME;
    banner->action_type = action;
    banner->image = image;
    return banner;
}

// Entries and what prepares them cost no energy: the match that follows does.
static bool isFree(int action) {
    constexpr int kFree[] = {GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_CUP_ENTRY,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_HEADCOACH_SELECT,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_PLAYER_SELECT, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU,
        GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_SPLOSER_ENTRY,
        GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_ENTRY};
    return std::ranges::count(kFree, action) > 0;
}

// The season doesn't go on by itself where only the user can choose, nor where he may have asked it to stop.
static void tellAuto(int action, HomeResponse& reply) {
    auto isIn = [action](int first, int last) { return action >= first && action <= last; };
    bool needsUser =
        action == GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_ENTRY ||
        isIn(GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_COUNTRY_SELECT, GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_EDIT_MENU);
    reply.auto_enable = needsUser ? GameDef::AUTO_BUTTON_STATUS_DISABLE : GameDef::AUTO_BUTTON_STATUS_ENABLE;
    reply.auto_wcc =
        isIn(GameDef::SCHEDULE_ACTION_TYPE_SPCUP_QUALIFY_ENTRY, GameDef::SCHEDULE_ACTION_TYPE_SPCLUB_MATCH_FINAL_CUP_MENU);
    reply.auto_intlc_final = isIn(GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_LEAGUE_MENU,
        GameDef::SCHEDULE_ACTION_TYPE_SPNATIONAL_MATCH_FINAL_CUP_MENU);
    reply.auto_delay = 1000;
}

// While the season goes on by itself, nobody is there to read. The first visit after that has it all.
static void keepForLater(World& world, HomeResponse& home) {
    home.is_login_bonus = home.flag_panel_mission_clear = 0;
    home.notice_dialog_list = nullptr;
    home.event_notice_dialog_list = nullptr;
    home.group_ranking_entry_dialog = nullptr;
    for (auto* guide : {&home.guide_home, &home.guide_auto, &home.guide_hr, &home.guide_town, &home.guide_pvp, &home.guide_zizav})
        *guide = nullptr;
    world.ofAccount<SavedTitles>().told -= home.user_title_list.size();
    home.user_title_list = nullptr;
    if (std::exchange(home.club_info->is_new_dialog_clubhouse_background, 0))
        world.ofAccount<SavedBackgrounds>().announced = Array<int>(0);
}

static void answer(World& world, const HomeRequest& request, HomeResponse& reply) {
    if (request.auto_mode && world.mode() == Mode::Main) announceTopFind(world);
    reply.resource = world.resource();
    reply.club_info = world.career().club;
    reply.drama_appear_phase_list = Array<int>(0);
    reply.secretary_info_list = world.career().secretary_infos;
    reply.secretary_id = secretaryOf(world).id;
    reply.secretary_model_id = secretaryOf(world).model;
    reply.sche_en_recovery_info = energyOffer(world);
    if (isFree(world.career().club->sche_action_type)) reply.sche_en_recovery_info->need_sche_en = 0;
    reply.menu_lock_list = locksOf(world);
    reply.menu_badge_list = badges(world);
    reply.notice_dialog_list = world->notices.copy();
    reply.is_login_bonus = !world->has_stamped;
    tellAuto(world.career().club->sche_action_type, reply);
    if (weekOf(world.career()).cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH)
        reply.btn_info_list = {saying(weekOf(world.career()).npc_team_name)};
    reply.banner_list = {isOpen(world, GameDef::MENU_LOCK_TYPE_PVP)
                             ? bannerOf(1, "banner_arena_01", GameDef::BANNER_ACTION_TYPE_EVENT_RESULT)
                             : bannerOf(1, "banner_invite", GameDef::BANNER_ACTION_TYPE_INVITE),
        bannerOf(2, "banner_news_01", GameDef::BANNER_ACTION_TYPE_WEBVIEW)};
    reply.battle_event_menu_list = Array<Ref<SSvEventMenu>>(0);
    reply.guide_home = guideOf(world, 1, "guide");
    if (world.career().seasons.empty() && world.career().week) reply.guide_auto = guideOf(world, 2, "guide_auto");
    reply.trade_law_common_text_01 = "ローカルサーバーでは何も購入できません。";
    Feature::each(&Feature::showAtHome, world, reply);
    if (request.auto_mode) keepForLater(world, reply);
}

// ---- Energy for the schedule

static void refill(World& world, int energy) { world.career().resource->sche_en += energy; }

static void answer(World& world, const UserAddScheduleEnByCPRequest&, UserAddScheduleEnByCPResponse& reply) {
    auto offer = energyOffer(world);
    if (offer->cp_cur_num >= offer->cp_max_num) refuse("SCHEDULE_EN_ADD_BYCP_LIMIT_NUM_IN_DAY", "今日はもう回復できません。");
    world.pay(GameDef::PRIZE_TYPE_CP, 0, offer->cp_cost);
    world.career().refills = offer->cp_cur_num + 1;
    refill(world, reply.result_add_en = offer->cp_add_en);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World& world, const UserAddScheduleEnByItemRequest& request, UserAddScheduleEnByItemResponse& reply) {
    auto offer = energyOffer(world);
    for (auto& choice : offer->item_info_list) {
        int at = request.id.indexOf(choice->item_info->id), count = at < 0 ? 0 : request.quantity.get(at);
        world.pay(GameDef::PRIZE_TYPE_ITEM, choice->item_info->id, count);
        reply.result_add_en += choice->add_en * count;
    }
    refill(world, reply.result_add_en);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
}

// The second career uses one at a time.
static void answer(World& world, const ZIzavCommon::ZIzavUserAddScheduleEnByItemRequest& request,
    ZIzavCommon::ZIzavUserAddScheduleEnByItemResponse& reply) {
    UserAddScheduleEnByItemResponse used;
    answer(world, *New<UserAddScheduleEnByItemRequest>(Array<int>{request.id}, Array<int>{1}), used);
    copySameFields(used, reply);
}

// ---- Login bonus

enum { ComingDay = 1, Today, PastDay };

static Ref<SSvLoginStampAllItem> stampOf(const Ref<SSvPrize>& prize, const String& date, int state) {
    auto cell = New<SSvPrizeDialogCell>();
    cell->prize = prize;
    auto day = New<SSvLoginStampAllItem>();
    day->prize_list = {cell};
    day->date = date;
    day->state = state;
    return day;
}

// Sends the prize of its day too.
static Ref<SSvLoginStampResult> stampCard(World& world, const String& name, const Array<Ref<SSvPrize>>& prizes, int today) {
    auto card = New<SSvLoginStampResult>();
    card->name = name;
    for (int day = 0; day < prizes.size(); ++day)
        card->all_item_list.add(stampOf(prizes[day], Format::text("{0}日目", day + 1),
            day == today  ? Today
            : day < today ? PastDay
                          : ComingDay));
    present(world, prizes[today], nameOf(world, *prizes[today]), name);
    return card;
}

// Seven days, then the card begins again.
static Ref<SSvLoginStampResult> usualCard(World& world) {
    const Array<Ref<SSvPrize>> prizes = {prizeOf(4, 0, 10000), prizeOf(2, 10010042, 2), prizeOf(4, 0, 20000),
        prizeOf(2, 10010001, 5), prizeOf(4, 0, 30000), prizeOf(3, 0, 30), prizeOf(2, 11010001, 1)};
    auto card = stampCard(world, "ログインボーナス", prizes, world->stamps++ % prizes.size());
    card->type = GameDef::LOGIN_STAMP_TYPE_CONTINUE;
    card->all_item_list.last()->is_pickup = GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
    return card;
}

// For whom we have missed for a week.
static Ref<SSvLoginStampResult> comebackCard(World& world) {
    constexpr int kMissed = 7;
    const Array<Ref<SSvPrize>> prizes = {prizeOf(3, 0, 50), prizeOf(4, 0, 100000), prizeOf(2, 11010001, 2)};
    auto& saved = world.ofAccount<SavedStamps>();
    int last = std::exchange(saved.last_day, world.today());
    if (last && world.today() - last >= kMissed) saved.comeback_days = prizes.size();
    if (!saved.comeback_days) return nullptr;
    auto card = stampCard(world, "おかえりボーナス", prizes, prizes.size() - saved.comeback_days--);
    card->type = GameDef::LOGIN_STAMP_TYPE_COMEBACK;
    card->term_info = "3日分のログインで受け取れます。";
    return card;
}

// What they bring has been sent already.
static void addPassCards(World& world, Array<Ref<SSvLoginStampResult>>& cards) {
    constexpr int kTypes[] = {
        GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_LOGIN_SPECIAL_BONUS, GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_GREAT_BONUS};
    for (auto& pass : passesOf(world)) {
        auto& kind = passKind(pass->premium_type);
        auto card = New<SSvLoginStampResult>();
        card->name = kind.name;
        card->type = kTypes[kind.type - 1];
        card->all_item_list = {stampOf(prizeOf(kind.daily.type, kind.daily.id, kind.daily.num), "", Today)};
        card->extension = canExtend(world, *runningPass(world, kind.type));
        card->destination_type = GameDef::DESTINATION_TYPE_PREMIUM_PASS_SHOP;
        card->destination_button_msg = "パスを見る";
        cards.add(card);
    }
}

static void answer(World& world, const LoginStampRequest&, LoginStampResponse& reply) {
    reply.stamp_result_list = Array<Ref<SSvLoginStampResult>>(0);
    if (!std::exchange(world->has_stamped, 1)) {
        reply.stamp_result_list.add(usualCard(world));
        if (auto card = comebackCard(world)) reply.stamp_result_list.add(card);
        addPassCards(world, reply.stamp_result_list);
        world.did(Deed::LoggedIn);
    }
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const CampaignBonusInfoListRequest&, CampaignBonusInfoListResponse& reply) {
    auto campaign = New<SSvCampaignBonusInfo>();
    campaign->name = "リーグ戦応援キャンペーン";
    campaign->end_tm = campaignEnd(world);
    campaign->val_exp = campaign->val_coin = kCampaignPercent;
    reply.bonus_info_list = Array<Ref<SSvCampaignBonusInfo>>(0);
    if (campaign->end_tm) reply.bonus_info_list.add(campaign);
    reply.secretary_model_id = secretaryOf(world).model;
}

// ---- Notices

static void answer(World& world, const UserNoticeDialogReadRequest& request, UserNoticeDialogReadResponse&) {
    world->notices = world->notices.where([&](auto& notice) { return notice->notice_dialog_id != request.notice_dialog_id; });
}

static void answer(World&, const UserEventNoticeDialogReadRequest&, UserEventNoticeDialogReadResponse&) {}

// ---- Story and schedule

static void answer(World& world, const UserDramaPlayRequest& request, UserDramaPlayResponse& reply) {
    if (!world.career().drama_play_phases.remove(request.play_phase)) refuse("DATA_NOT_EXIST", "この物語は再生できません。");
    bool isAtHome = request.play_phase == GameDef::DRAMA_PLAY_PHASE_HOME;
    reply.play_drama = isAtHome ? storyOfBurst(world) : nullptr;
    enum AutoStop { GoesOn, AtSeasonsEnd, AtTopFind };
    AutoStop stop = GoesOn;
    if (isAtHome && !reply.play_drama) stop = (reply.play_drama = storyOfTopFind(world)) ? AtTopFind : AtSeasonsEnd;
    if (!reply.play_drama) reply.play_drama = dramaOf(world, request.play_phase);
    reply.is_call_lastyear_result = stop == AtSeasonsEnd;
    reply.auto_stop_type = stop;
    reply.drama_appear_phase_list = Array<int>(0);
}

static void answer(World& world, const UserStepCurrentMatchIdxRequest&, UserStepCurrentMatchIdxResponse& reply) {
    if (world.career().club->sche_action_type != GameDef::SCHEDULE_ACTION_TYPE_NONE)
        refuse("SKIP_SCHEDULE_DISABLE", "先に試合を終えてください。");
    payForWeek(world);
    passQuietWeeks(world);
    reply.drama_appear_phase_list = Array<int>(0);
}

static void newDay(World& world) { world->has_stamped = 0; }

FEATURE(.newDay = newDay)
ANSWERS(ZIzavCommonCalls, CommonCalls, HomeCalls, UserCalls)

}  // namespace sandbox
