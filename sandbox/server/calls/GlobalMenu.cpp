// The profile, the secretary, backgrounds, and the list of items.
#include "api/User.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/GachaExchange.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::User;

namespace sandbox {

// ---- Profile

static void answer(World& world, const UserProfileViewRequest&, UserProfileViewResponse& reply) {
    reply.flag_own = 1;
    reply.team_name = world.career().club->club_name;
    reply.title_id = world->title_id;
    reply.title_name = world.master().title(world->title_id).name;
    reply.arena_division = 3;
    reply.division_name = "ディビジョン3";
    reply.friend_id = world->transfer_id.upper();
    for (auto& row : world.master().c1->UserTitle) {
        auto title = New<SSvUserTitle>();
        title->id = row->title_id;
        title->name = row->name;
        title->info = row->info;
        title->is_locked = world->title_ids.contains(row->title_id);  // 1 can be set
        reply.title_list.add(title);
    }
}

static void answer(World& world, const UserProfileTitleSetRequest& request, UserProfileTitleSetResponse& reply) {
    if (!world->title_ids.contains(request.title_id)) refuse("DATA_NOT_EXIST", "この称号はまだ獲得していません。");
    reply.title_id = world->title_id = request.title_id;
    reply.title_name = world.master().title(request.title_id).name;
}

// ---- The secretary's report

template <class Reply>
static void report(World& world, Reply& reply) {
    reply.month = world.career().club->month;
    reply.week = world.career().club->week;
    reply.secretary_info_list = world.career().secretary_infos;
}

static void answer(World& world, const UserSecretaryInfoListRequest&, UserSecretaryInfoListResponse& reply) {
    report(world, reply);
    reply.secretary_id = secretaryOf(world).id;
    reply.secretary_model_id = secretaryOf(world).model;
}

static void answer(World& world, const UserSecretarySetViewedRequest& request, UserSecretarySetViewedResponse& reply) {
    world.career().secretary_infos = world.career().secretary_infos.where([&](auto& info) { return info->type != request.type; });
    report(world, reply);
    reply.menu_badge_list = badges(world);
}

// ---- What has been seen, and switches

static void answer(World& world, const UserBadgeViewedSetRequest&, UserBadgeViewedSetResponse& reply) {
    world->is_news_read = 1;
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const UserFlagMenuBadgeViewedSetRequest& request, UserFlagMenuBadgeViewedSetResponse& reply) {
    markBadgeViewed(world, request.menu_badge_type);
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const UserGuideViewedSetRequest& request, UserGuideViewedSetResponse&) {
    world.career().guides_seen.add(request.guide_id);
}
static void answer(World&, const NotificationSetRequest&, NotificationSetResponse&) {}
static void answer(World&, const PostSNSRequest&, PostSNSResponse&) {}

// ---- Backgrounds and items

static Array<Ref<SSvClubhouseBackground>> backgrounds(World& world) {
    return world.master().c1->ClubhouseBackground.map([&](auto& row) {
        auto background = New<SSvClubhouseBackground>();
        background->id = row->id;
        background->release_condition = "リーグで優勝すると使えます。";
        background->is_lock = !world->backgrounds.contains(row->id);
        background->is_set = world.career().club->bg_type_clubhouse == row->id;
        return background;
    });
}

static void answer(World& world, const ClubhouseBackgroundRequest&, ClubhouseBackgroundResponse& reply) {
    reply.clubhouse_background_list = backgrounds(world);
}

static void answer(World& world, const ClubhouseBackgroundSetRequest& request, ClubhouseBackgroundSetResponse& reply) {
    if (!world->backgrounds.contains(request.clubhouse_background_id)) refuse("DATA_NOT_EXIST", "この背景はまだ使えません。");
    world.career().club->bg_type_clubhouse = request.clubhouse_background_id;
    reply.clubhouse_background_list = backgrounds(world);
}

// Equipment, material for training, all else.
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
        list->exchange_ticket_list = exchangeTickets(world);
        reply.viewtype_list.add(list);
    }
}

static void addBadges(World& world, Badges& badges) {
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_SECRETARY, world.career().secretary_infos.size()));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS, !world->is_news_read));
}

FEATURE(.addBadges = addBadges)
ANSWERS(UserCalls)

}  // namespace sandbox
