/*
 * Works out which term of an event is running from the days since the account's first day, and
 * builds what the client shows of it: menus, banners, announcements and bonuses on cards. No step
 * ends a term: its number and its end are computed anew from today. The saved record holds the
 * first day, the ids already read and the scene for which decks are shown, and savedTerms() is the
 * way to it. notePreScene() has to come before markBonuses(), which reads that scene back.
 */
#include "sandbox/server/rules/EventTerms.h"

#include "api/Deck.h"
#include "api/Player.h"
#include "api/SavedEvent.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

// Types have to stay below this, since markEventRead() gets the type back as the remainder of an
// id.
constexpr int kIdsATerm = 100;

// Even a caller that merely reads may move the first day here. So terms count from the last day on
// which this ran during the tutorial.
static SavedEventTerms& savedTerms(World& world) {
    auto& saved = world.ofAccount<SavedEventTerms>([](World& world, SavedEventTerms& terms) { terms.first_day = world.today(); });

    // The first day is set anew while the tutorial lasts, and when it comes from a clock with a flat battery.
    if (world->tutorial_seq || saved.first_day == kFlatBatteryDay) saved.first_day = world.today();
    return saved;
}

// With a first day of 100, a today of 117 and 7 days a term, 17 days are past: number 2, day 3.
// The term ends when day 117 + 7 - 3 = 121 begins. `days` must not be 0, as it divides.
EventTerm eventTermOf(World& world, int days) {
    int today = world.today();
    double began = double(savedTerms(world).first_day) * kDay;
    double age = ageOf(began, double(today) * kDay);  // in seconds; no mere difference, since the clock may have been put back
    int daysPast = int(age / kDay);
    int day = daysPast % days;
    return {.number = daysPast / days, .day = day, .dayEnd = beginOfDay(today + 1), .end = beginOfDay(today + days - day)};
}

// `term` + 1: the id 0 means that there is no event.
int eventIdOf(int term, int type) { return (term + 1) * kIdsATerm + type; }

int TermEvent::id(World& world) const { return eventIdOf(term(world).number, type); }

void TermEvent::refuseAsOver() const { refuse(refusal, "このイベントは終了しました。"); }

void TermEvent::checkTerm(World& world, int entered) const {
    if (entered != term(world).number) refuseAsOver();
}

Ref<Common::SSvEventMenu> TermEvent::menu(World& world) const {
    auto menu = New<Common::SSvEventMenu>();
    menu->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    menu->event_type = type;
    menu->event_id = id(world);
    menu->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    menu->topic_text = "開催中";
    menu->info_text = slogan;
    menu->banner_img = banner;
    menu->emblem_img = emblem;
    menu->term_end_ts = double(term(world).end);
    return menu;
}

// The daily arena is told by its view type, so that is checked before the event type.
String nameOfEvent(const Common::SSvEventMenu& event) {
    if (event.view_type == GameDef::EVENT_MENU_VIEW_TYPE_NPC_ARENA_DAILY) return "デイリーアリーナ";
    switch (event.event_type) {
        case GameDef::BATTLE_EVENT_TYPE_ARENA_POINT: return "アリーナ";
        case GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA: return "レジェンドアリーナ";
        case GameDef::BATTLE_EVENT_TYPE_GROUP_RANKING_TOTAL: return "グループランキング";
        case GameDef::BATTLE_EVENT_TYPE_LEAGUE_RANKING: return "リーグランキング";
        case GameDef::BATTLE_EVENT_TYPE_NURTURE: return "スターチャレンジ";
        case GameDef::BATTLE_EVENT_TYPE_PVP_CUP: return "カップイベント";
        case GameDef::BATTLE_EVENT_TYPE_TOWER: return "タワーツアー";
        case GameDef::BATTLE_EVENT_TYPE_TRIAL_TOWER: return "試練の塔";
        default: return "チャンピオンシップ";
    }
}

Ref<SSvBanner> TermEvent::shownBanner() const {
    auto shown = New<SSvBanner>();
    shown->image = banner;
    shown->action_type = GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    shown->action_param = page;
    return shown;
}

Ref<SSvBonusRate> TermEvent::bonus(int percent) const {
    auto bonus = New<SSvBonusRate>();
    bonus->type = type;
    bonus->img = emblem;
    bonus->rate = percent;
    return bonus;
}

bool isEventNews(World& world, int eventId) {
    auto& saved = savedTerms(world);
    // During the tutorial, savedTerms() keeps the first day at today, so nothing is news then.
    bool isReady = world.today() != saved.first_day && isOpen(world, GameDef::MENU_LOCK_TYPE_PVP);
    return isReady && !saved.read.contains(eventId);
}

Ref<Common::SSvEventNoticeDialog> noticeOf(const Common::SSvEventMenu& event, int id) {
    auto notice = New<Common::SSvEventNoticeDialog>();
    // The copy comes first, so that the values set below stand over those of the menu.
    copySameFields(event, *notice);
    notice->notice_type = GameDef::EVENT_NOTICE_TYPE_BATTLE_EVENT;
    notice->notice_val = id;
    notice->img_name = event.banner_img + ".png";
    notice->view_phase = GameDef::EVENT_NOTICE_DIALOG_PHASE_GACHA_DIALOG_BEFORE;
    notice->event_end_ts = event.term_end_ts;
    notice->dest_button_msg = "イベントへ進む";
    return notice;
}

// With 105 and 207 read, marking 205 drops 105 and leaves 207 and 205. So the list doesn't grow
// with the terms.
void markEventRead(World& world, int eventId) {
    auto& read = savedTerms(world).read;
    // It takes the place of the same event's earlier term.
    read = read.where([eventId](int id) { return id % kIdsATerm != eventId % kIdsATerm; });
    read.add(eventId);
}

Bonuses bonusesOf(World& world, int preScene, const Person& person) {
    Bonuses bonuses(0);
    Feature::each(&Feature::addBonuses, world, preScene, person, bonuses);
    return bonuses;
}

void notePreScene(World& world, int preScene) { savedTerms(world).deck_scene = preScene; }

void markBonuses(World& world, SSvTeamDeckData& deck) {
    // The second career has no matches of events.
    int preScene = world.mode() == Mode::Main ? savedTerms(world).deck_scene : int(GameDef::PRE_SCENE_TYPE_NONE);
    for (auto& card : deck.player_detail_list) card->bonus = bonusesOf(world, preScene, {card->d_id, card->rarity});
    // The manager's rarity isn't given and stays 0. isCoach tells that the id is a coach's, not a
    // player's.
    deck.bonus = bonusesOf(world, preScene, {.id = deck.hc_id, .isCoach = true});
}

}  // namespace sandbox
