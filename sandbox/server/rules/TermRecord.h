#pragma once

#include "common/Record.h"
#include "sandbox/server/rules/Calendar.h"

#include <algorithm>

// An event's record is about one term. When that is over, it pays, and the record is emptied for the next one. A clock that is wrong
// for a visit leads into another term, too. So what stood in each term is kept: whoever comes back into one, by a right clock or by
// a wrong one, finds it as he left it.
namespace sandbox {

class World;

template <class Saved>
struct TermRecord {
    const char* event;                        // no other has this name
    int Saved::*term;                         // its number
    void (*begin)(World&, Saved&) = nullptr;  // empties the record for a new term
    void (*end)(World&, Saved&) = nullptr;    // pays; a term can end twice, so it asks `claimTermPrize` what has been paid
    // When the next term has begun already, while a clock was ahead: brings into it what the user keeps from the one before.
    void (*takeAlong)(const Saved& from, Saved& into) = nullptr;
};

// What has been left of an event's terms.
void keepTerm(World& world, const char* event, int term, bool isOver, const wire::Record& saved);
bool readTerm(World& world, const char* event, int term, wire::Record& saved);  // false when the user hasn't been there
int firstOpenTerm(World& world, const char* event, int from, int to);  // that was left before its end; if there is none, `to`
void forgetMatch(World& world);  // the last one of an event, when its record no longer tells what it has brought

// Leads the record into the term that is on now.
template <class Saved>
void enterTerm(World& world, Saved& saved, int now, const TermRecord<Saved>& record) {
    int& term = saved.*record.term;
    while (term != now) {
        bool hasEnded = isOver(term, now);
        keepTerm(world, record.event, term, hasEnded, saved);
        if (hasEnded && record.end) record.end(world, saved);

        // A term that a wrong clock has left open ends on the way to the present one.
        int next = hasEnded ? firstOpenTerm(world, record.event, term + 1, now) : now;

        Saved before;
        bool wasThere = readTerm(world, record.event, next, before);
        if (wasThere) {
            if (hasEnded && record.takeAlong) record.takeAlong(saved, before);
            copySameFields(before, saved);
            forgetMatch(world);
        }
        term = next;
        if (!wasThere) record.begin(world, saved);
    }
}

}  // namespace sandbox
