/*
 * Stores event records as JSON in the account's saved data, one for each event and term. When
 * enterTerm() leaves a term, keepTerm() puts the record away; firstOpenTerm() then chooses the
 * next stop, and readTerm() restores what stood there.
 */
#include "sandbox/server/rules/TermRecord.h"

#include "api/SavedEvent.h"
#include "common/RecordJson.h"
#include "engine/Log.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Fixture.h"

namespace sandbox {

static Array<Ref<LeftTerm>>& leftTerms(World& world) { return world.ofAccount<SavedLeftTerms>().all; }

void keepTerm(World& world, const char* event, int term, bool isOver, const wire::Record& saved) {
    // All of these terms are saved with every call, so few are kept. A clock that is put right leads back through one or two.
    constexpr int kMostOfAnEvent = 4;
    auto& all = leftTerms(world);
    // Dropping the old copy first avoids duplicates and moves the term to the end, so ofEvent[0]
    // is the one left longest ago, not the lowest. A fifth term pushes it out.
    all = all.where([&](auto& left) { return left->event != event || left->term != term; });
    auto ofEvent = all.where([&](auto& left) { return left->event == event; });
    if (ofEvent.size() >= kMostOfAnEvent) all.remove(ofEvent[0]);

    auto left = New<LeftTerm>();
    left->event = event;
    left->term = term;
    left->is_over = isOver;
    left->json = wire::toJson(saved);
    all.add(left);
}

bool readTerm(World& world, const char* event, int term, wire::Record& saved) {
    auto* found = leftTerms(world).find([&](auto& left) { return left->event == event && left->term == term; });
    if (!found) return false;
    try {
        wire::readJson((*found)->json.view(), saved);
        return true;
    } catch (const std::exception& error) {
        // `saved` may be half filled by now; enterTerm() uses it only after true.
        logWarning(event, " no longer fits what was left of it, and begins anew: ", error.what());
        return false;
    }
}

int firstOpenTerm(World& world, const char* event, int from, int to) {
    // With open terms 8 and 6, from 5 to 9 gives 6.
    int first = to;
    for (auto& left : leftTerms(world))
        if (left->event == event && !left->is_over && left->term >= from) first = std::min(first, left->term);
    return first;
}

void forgetMatch(World& world) {
    if (world.played && isOfEventTerm(world.played->category)) world.played = nullptr;
}

}  // namespace sandbox
