#pragma once

#include "api/Common.h"
#include "sandbox/server/Feature.h"

namespace Palvo::HttpRequest {
struct SSvTeamDeckData;
}

// Events that are always open: when a term is over, the next one begins from nothing. Terms count from the account's first day.
namespace sandbox {

class World;

constexpr int kEventDays = 7;  // most events last a week

struct EventTerm {
    int number, day;      // both count from 0
    int64_t dayEnd, end;  // when the day ends, and when the term does
};
EventTerm eventTermOf(World& world, int days = kEventDays);

int eventIdOf(int term, int type);
// Whether home is to tell of it: once a term, but not on the account's first day, nor to a club too new to meet others.
bool isEventNews(World& world, int eventId);
void markEventRead(World& world, int eventId);

struct TermEvent {
    int type;  // a BATTLE_EVENT_TYPE
    const char *banner, *slogan;
    const char* page;     // the web page about it
    int destination = 0;  // a DESTINATION_TYPE: its screen
    int days = kEventDays;
    const char* emblem = "";
    const char* refusal = "";  // the code that a user gets who is still in the event when its term ends

    EventTerm term(World& world) const { return eventTermOf(world, days); }
    int id(World& world) const;  // the id of the event in this term
    [[noreturn]] void refuseAsOver() const;
    void checkTerm(World& world, int entered) const;  // refuses a user who has entered in another term
    Ref<Palvo::HttpRequest::Common::SSvEventMenu> menu(World& world) const;
    Ref<Palvo::HttpRequest::SSvBanner> shownBanner() const;
    Ref<Palvo::HttpRequest::SSvBonusRate> bonus(int percent) const;  // for the card of somebody who brings so much more
    bool isNews(World& world) const { return isEventNews(world, id(world)); }
};
String nameOfEvent(const Palvo::HttpRequest::Common::SSvEventMenu& event);
// The announcement of an event at home. `id` is the one by which isEventNews() knows the event.
Ref<Palvo::HttpRequest::Common::SSvEventNoticeDialog> noticeOf(const Palvo::HttpRequest::Common::SSvEventMenu& event, int id);

// A player or a coach. Some bring more in the matches of an event. Their cards say so when they are shown before such a match,
// which the request names by its "pre_scene".
struct Person {
    int id, rarity;
    bool isCoach = false;
};
constexpr int kAnyMatch = -1;  // as a `preScene`: asks for the bonuses of all events
Bonuses bonusesOf(World& world, int preScene, const Person& person);
void notePreScene(World& world, int preScene);  // decks that are shown from now on are for this `preScene`
void markBonuses(World& world, Palvo::HttpRequest::SSvTeamDeckData& deck);  // on the cards of the deck, and on its manager

}  // namespace sandbox
