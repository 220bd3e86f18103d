/*
 * Answers the calls that aren't tied to one screen: login, deletion of the account, the home
 * screen, energy for the schedule and the menu of events. Most answers read the career through
 * world-> and fill the reply from it, while the deletion, login, energy and tutorial calls also
 * change it. Deletion is a single time, deleted_at, that the entry sets, login clears and the
 * check compares with the clock. Both ways to buy energy start from energyOffer, take the payment,
 * then go through refill and build the offer anew for the reply.
 */
#include "api/Common.h"
#include "api/TeamEdit.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Shared.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest::Common;

namespace sandbox {

// In seconds: 15 * 86400 = 1296000, which fits an int.
constexpr int kDaysUntilDeletion = 15, kDay = 24 * 3600;

// This request brings its own account data, so identify has to run before the career is read
// through world->.
static void answer(World& world, const CheckAccountDeleteRequest& request, CheckAccountDeleteResponse& reply) {
    world.identify(request.account, request.uuid, request.secure_id);
    // 0 means that no deletion is pending; the reply then keeps its defaults.
    if (!world->deleted_at) return;
    // Status 1 is waiting, 2 is over. A deletion asked for at 1000000 is due at 2296000: the check
    // gives 1 at 2295999 and 2 from 2296000 on.
    reply.del_status = world.now() < world->deleted_at ? 1 : 2;
    reply.dialog_msg = reply.del_status == 1 ? "このアカウントは削除を待っています。ログインすると取り消されます。"
                                             : "このアカウントは削除されました。";
}

// A second request overwrites the first, so the 15 days start again.
static void answer(World& world, const AccountDeleteEntryRequest&, AccountDeleteEntryResponse&) {
    world->deleted_at = world.now() + kDaysUntilDeletion * kDay;
}

static void answer(World&, const AccountTransferLanguageSetRequest&, AccountTransferLanguageSetResponse&) {}

static void answer(World& world, const LoginAppRequest&, LoginAppResponse& reply) {
    // Keeps the promise made in the text of status 1: logging in takes the deletion back.
    world->deleted_at = 0;
    reply.user_id = 1000001;
    reply.tutorial_seq = world->tutorial_seq;
    // 0 means that there is no tutorial to play, and both lists stay unset.
    if (world->tutorial_seq) {
        reply.tutorial_skit_list = tutorialSkits(world);
        reply.tutorial_skit_prize_list = tutorialPrizes(world);
    }
    reply.drama_appear_phase_list = Array<int>(0);
    reply.drama_play_phase_list = world->drama_play_phases;
    // True until today's stamp is taken. HomeRequest uses the same test, so the two replies agree.
    reply.is_login_bonus = world->stamp_day != world.today();
    reply.enable_club_team = 1;
    reply.pellaweb_url = world.root + "pages/offers/";
    reply.hometown = world->edit->hometown;
    reply.country = 1;
    reply.hc_rendering_valid = 1;
}

// Gives null once the id is in guides_seen. It doesn't add the id itself, so asking again gives
// the guide again until something else marks it as seen.
static Ref<Palvo::HttpRequest::SSvGameGuide> guideOf(World& world, int id, const String& story) {
    if (world->guides_seen.contains(id)) return nullptr;
    auto guide = New<Palvo::HttpRequest::SSvGameGuide>();
    guide->guide_id = id;
    guide->skit = skit(world, story);
    return guide;
}

static Ref<SSvActionBtnInfo> saying(const String& text) {
    auto info = New<SSvActionBtnInfo>();
    info->info_text = text;
    return info;
}

static Ref<Palvo::HttpRequest::SSvBanner> bannerOf(int id, const String& image, int action) {
    auto banner = New<Palvo::HttpRequest::SSvBanner>();
    banner->id = id, banner->disp_type = GameDef::BANNER_DISP_TYPE_HOME, banner->action_type = action;
    banner->image = image;
    return banner;
}

static Array<Ref<SSvEventMenu>> openEvents(World& world) {
    // Hides the int kDay of the file, so that the division below keeps its fraction and floor does
    // the rounding.
    constexpr double kDay = 24 * 3600;
    auto arena = New<SSvEventMenu>();
    arena->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    arena->event_type = GameDef::BATTLE_EVENT_TYPE_ARENA_POINT;
    arena->event_id = 1;
    arena->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    arena->topic_text = "開催中";
    arena->info_text = "アリーナポイントを集めよう！";
    arena->banner_img = "banner_arena_02";
    // The end of the current seven days, counted from 0 on the server's clock. At 1000000, about
    // 1.65 weeks have passed, so the event ends after 2 weeks, at 1209600. At exactly 1209600 the
    // next one is already running, until 1814400.
    arena->term_end_ts = (std::floor(world.now() / kDay / 7) + 1) * 7 * kDay;
    return {arena};
}

static void answer(World& world, const HomeRequest&, HomeResponse& reply) {
    reply.resource = world.resource();
    reply.club_info = world->club;
    reply.drama_appear_phase_list = Array<int>(0);
    reply.drama_play_phase_list = world->drama_play_phases;
    reply.secretary_info_list = world->secretary_infos;
    reply.secretary_id = kSecretary;
    reply.secretary_model_id = kSecretaryModel;
    reply.mission_list = goalsOf(world);
    reply.mission_home_prog = progressOf(world);
    reply.sche_en_recovery_info = energyOffer(world);
    reply.menu_lock_list = Array<Ref<Palvo::HttpRequest::SSvMenuLock>>(0);
    reply.menu_badge_list = badges(world);
    reply.notice_dialog_list = world->notices;
    reply.is_login_bonus = world->stamp_day != world.today();
    reply.auto_enable = GameDef::AUTO_BUTTON_STATUS_ENABLE;
    reply.auto_delay = 1000;
    // Without a next league there is no opponent of the week to name, so the list stays unset.
    if (world->club->next_league) reply.btn_info_list = {saying(weekOf(*world).npc_team_name)};
    reply.banner_list = {bannerOf(1, "banner_arena_01", GameDef::BANNER_ACTION_TYPE_EVENT_RESULT),
        bannerOf(2, "banner_news_01", GameDef::BANNER_ACTION_TYPE_WEBVIEW)};
    reply.battle_event_menu_list = openEvents(world);
    reply.guide_home = guideOf(world, 1, "guide");
    reply.trade_law_common_text_01 = "ローカルサーバーでは何も購入できません。";
}

// ---- Energy for the schedule

static void refill(World& world, int energy) {
    // The result is dropped: the call is made for its effect on the stored resource, before the
    // energy is added to it.
    world.resource();
    world->resource->sche_en += energy;
}

static void answer(World& world, const UserAddScheduleEnByCPRequest&, UserAddScheduleEnByCPResponse& reply) {
    auto offer = energyOffer(world);
    // Checked before paying, so a user at the day's limit loses nothing.
    if (offer->cp_cur_num >= offer->cp_max_num) refuse("SCHEDULE_EN_ADD_BYCP_LIMIT_NUM_IN_DAY", "今日はもう回復できません。");
    world.pay(GameDef::PRIZE_TYPE_CP, 0, offer->cp_cost);
    // Counts on from the offer and not from the old refills, and stores the day along with it. If
    // the offer says 2 of 3, this stores 3, and an offer that shows 3 of 3 is refused.
    world->refills = offer->cp_cur_num + 1;
    world->refill_day = world.today();
    refill(world, reply.result_add_en = offer->cp_add_en);
    reply.resource = world.resource();
    // Built again, since the first offer still holds the count from before this refill.
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World& world, const UserAddScheduleEnByItemRequest& request, UserAddScheduleEnByItemResponse& reply) {
    auto offer = energyOffer(world);
    for (auto& choice : offer->item_info_list) {
        // The lists id and quantity run in parallel. With ids {7, 9} and quantities {2, 1}, the
        // choice with item 9 is found at 1 and gives count 1. A choice that wasn't asked for
        // counts 0, and requested ids that the offer lacks are never reached.
        int at = request.id.indexOf(choice->item_info->id), count = at < 0 ? 0 : request.quantity.get(at);
        world.pay(GameDef::PRIZE_TYPE_ITEM, choice->item_info->id, count);
        reply.result_add_en += choice->add_en * count;
    }
    // The energy is added once, after the items of all choices have been paid.
    refill(world, reply.result_add_en);
    reply.resource = world.resource();
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World& world, const TutorialSkipActionForDebugRequest&, TutorialSkipActionForDebugResponse&) {
    // The next login then sends no skits or prizes of the tutorial.
    world->tutorial_seq = 0;
}

// ---- Events

static void answer(World& world, const EventCommonMenuRequest&, EventCommonMenuResponse& reply) {
    reply.battle_event_menu_list = openEvents(world);
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World&, const EventCommonNoticeDialogReadRequest&, EventCommonNoticeDialogReadResponse&) {}

ANSWERS(Common)

}  // namespace sandbox
