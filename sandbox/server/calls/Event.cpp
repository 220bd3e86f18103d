// The menu of events.
#include "api/Common.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Nurture.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

namespace sandbox {

static Array<Ref<SSvEventMenu>> openEvents(World& world) {
    auto arena = New<SSvEventMenu>();
    arena->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    arena->event_type = GameDef::BATTLE_EVENT_TYPE_ARENA_POINT;
    arena->event_id = 1;
    arena->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    arena->topic_text = "開催中";
    arena->info_text = "アリーナポイントを集めよう！";
    arena->banner_img = "banner_arena_02";
    arena->term_end_ts = (std::floor(world.now() / kDay / 7) + 1) * 7 * kDay;
    return {arena, nurtureEvent(world)};
}

static void answer(World& world, const EventCommonMenuRequest&, EventCommonMenuResponse& reply) {
    reply.battle_event_menu_list = openEvents(world);
    reply.sche_en_recovery_info = energyOffer(world);
}

static void answer(World&, const EventCommonNoticeDialogReadRequest&, EventCommonNoticeDialogReadResponse&) {}

static void showAtHome(World& world, HomeResponse& home) { home.battle_event_menu_list.addAll(openEvents(world)); }

FEATURE(.showAtHome = showAtHome)
ANSWERS(CommonCalls)

}  // namespace sandbox
