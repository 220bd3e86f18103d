#pragma once

#include "common/Record.h"
#include "sandbox/server/rules/Calendar.h"

#include <algorithm>

// An event's record is about one term. When the term is over, the event pays its prizes, and the record is emptied for the next
// term. A clock that is wrong for a visit leads into another term, too. So what stood in each term is kept: whoever comes back
// into one, by a right clock or by a wrong one, finds it as he left it.
namespace sandbox {

class World;

template <class Saved>
struct TermRecord {
    const char* event;                      // no other has this name
    int Saved::*term;                       // the number of the term
    void (*begin)(World&, Saved&);          // empties the record for a new term; every event has one
    void (*end)(World&, Saved&) = nullptr;  // pays; a term can end twice, so it asks `claimTermPrize` what has been paid
    // When the next term has begun already, while a clock was ahead: brings into it what the user keeps from the one before.
    void (*takeAlong)(const Saved& from, Saved& into) = nullptr;
};

// The terms that the user has left, each with what the event's record held.
void keepTerm(World& world, const char* event, int term, bool isOver, const wire::Record& saved);
bool readTerm(World& world, const char* event, int term, wire::Record& saved);  // false when the user hasn't been there
// The first term from `from` on that the user has left before its end. If there is none, it is `to`.
int firstOpenTerm(World& world, const char* event, int from, int to);
// Drops the last match if it was one of an event: its result can't be shown with the record of another term.
void forgetMatch(World& world);

// Leads what is saved from its own term into the current one. On the way it stops in each term that a wrong clock has left open,
// so that this one ends too.
template <class Saved>
void enterTerm(World& world, Saved& saved, int currentTerm, const TermRecord<Saved>& rules) {
    int& term = saved.*rules.term;
    while (term != currentTerm) {
        bool hasEnded = isOver(term, currentTerm);
        keepTerm(world, rules.event, term, hasEnded, saved);
        if (hasEnded && rules.end) rules.end(world, saved);

        // A term that is still to come was entered while the clock was ahead: from there, the way leads straight back.
        int next = hasEnded ? firstOpenTerm(world, rules.event, term + 1, currentTerm) : currentTerm;

        Saved left;  // what stood in the next term when the user was last in it
        bool wasThere = readTerm(world, rules.event, next, left);
        if (wasThere) {
            if (hasEnded && rules.takeAlong) rules.takeAlong(saved, left);
            copySameFields(left, saved);
            forgetMatch(world);
        }
        term = next;  // before begin(), which reads it
        if (!wasThere) rules.begin(world, saved);
    }
}

}  // namespace sandbox
