#pragma once

#include "api/Common.h"

// Events that last a week and then begin anew. Their weeks count from the account's first day.
namespace sandbox {

class World;

constexpr int kEventDays = 7;

struct EventTerm {
    int number, day;  // both from 0
    int64_t dayEnd, end;
};
EventTerm eventTermOf(World& world);

struct WeeklyEvent {
    int type;  // BATTLE_EVENT_TYPE
    const char *banner, *slogan, *page;
    int destination = 0;

    int id(World& world) const;  // of this term's
    Ref<Palvo::HttpRequest::Common::SSvEventMenu> menu(World& world) const;
    Ref<Palvo::HttpRequest::SSvBanner> shownBanner() const;
    // Whether home is to tell of it: once a term, but not on the account's first day, which has greetings enough.
    bool isNews(World& world) const;
};
void markEventRead(World& world, int eventId);

}  // namespace sandbox
