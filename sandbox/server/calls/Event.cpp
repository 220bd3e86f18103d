// The menu of events.
#include "api/Common.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/LeagueRanking.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

namespace sandbox {

// Gathers the events for both the event page and the home screen. Arena and championship need the
// PvP menu to be open, and the arena's result appears only when there is one.
static Array<Ref<SSvEventMenu>> openEvents(World& world) {
    EventMenus events(0);
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_PVP)) {
        events.add(arenaMenu(world));
        if (auto result = arenaResult(world)) events.add(result);
        events.add(championshipEvent(world));
    }
    // Stands outside the condition, so the events that other features add are listed even while
    // PvP is locked.
    Feature::each(&Feature::addEvents, world, events);
    return events;
}

static void answer(World& world, const EventCommonMenuRequest&, EventCommonMenuResponse& reply) {
    auto& seen = world.career().guides_seen;
    if (!seen.contains(kEventGuide)) seen.add(kEventGuide);  // whoever is here needs no guide to the events

    reply.battle_event_menu_list = openEvents(world);
    reply.sche_en_recovery_info = energyOffer(world);

    // This page offers the same matches to watch as the home screen.
    HomeResponse home;
    // offerToWatch() can fill only a home reply, so it gets a temporary one, from which the three
    // fields that both pages share are copied.
    offerToWatch(world, home);
    reply.pvpcs_result_watch_info = home.pvpcs_result_watch_info;
    reply.pvpcs_result_dialog_title = home.pvpcs_result_dialog_title;
    reply.pvpcs_result_dialog_msg = home.pvpcs_result_dialog_msg;
}

static void answer(World& world, const EventCommonNoticeDialogReadRequest& request, EventCommonNoticeDialogReadResponse&) {
    // The type decides what notice_val refers to. Types other than these two are accepted and
    // change nothing.
    if (request.notice_type == GameDef::EVENT_NOTICE_TYPE_BATTLE_EVENT) markEventRead(world, request.notice_val);
    if (request.notice_type == GameDef::EVENT_NOTICE_TYPE_CAMPAIGN) markCampaignRead(world, request.notice_val);
}

static void answer(World& world, const Event::EventLeagueRankingMenuRequest&, Event::EventLeagueRankingMenuResponse& reply) {
    joinLeagueRanking(world, reply);  // whoever opens the ranking takes part in it from now on
}

// Adds to the list instead of replacing it, so entries that are already in the home reply stay.
static void showAtHome(World& world, HomeResponse& home) { home.battle_event_menu_list.addAll(openEvents(world)); }

FEATURE(.showAtHome = showAtHome)
ANSWERS(CommonCalls, EventCalls)

}  // namespace sandbox
