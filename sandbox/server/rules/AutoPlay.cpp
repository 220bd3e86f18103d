/*
 * Decides when matches of a kind may go on by themselves, from a count per category kept with the
 * account. The count rises with the matches played until it reaches what kRules asks, and goes one
 * beyond that when the user has been told. Own matches are asked for only while the career has no
 * entry in its seasons.
 */
#include "sandbox/server/rules/AutoPlay.h"

#include "api/SavedAutoPlay.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

// How many matches of each kind the owner of a new club has to play himself, before they can go on by themselves.
constexpr struct {
    int category, ownMatches;
} kRules[] = {
    {GameDef::MATCH_CATEGORY_SCHE_LEAGUE, 1},
    {GameDef::MATCH_CATEGORY_TOWER_STAGE, 1},
    {GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE, 1},
    {kNurtureCategory, 1},
    {kDailyArenaCategory, 2},
    {kWeeklyArenaCategory, 2},
    {kArenaCategory, 3},
    {GameDef::MATCH_CATEGORY_PVP_CUP, 3},
};

static int& playedIn(World& world, int category) {
    // Fills up with zeros as far as this category, so that a kind never counted reads as 0.
    auto& played = world.ofAccount<SavedAutoPlay>().played;
    while (played.size() <= category) played.add(0);
    return played[category];
}

static int needed(int category) {
    auto rule = std::ranges::find_if(kRules, [category](auto& one) { return one.category == category; });
    return rule == std::end(kRules) ? 0 : rule->ownMatches;
}

static bool isInFirstSeason(World& world) { return world.career().seasons.empty(); }

int ownMatchesLeft(World& world, int category) {
    if (!isInFirstSeason(world)) return 0;
    // Once the user has been told, the count is one above the need: 3 - 4 gives -1, which has to
    // become 0.
    return std::max(needed(category) - playedIn(world, category), 0);
}

bool tellAutoPlayOnce(World& world, int category) {
    bool isNews = isInFirstSeason(world) && playedIn(world, category) == needed(category);
    if (isNews) ++playedIn(world, category);  // one more than needed: it has been told
    return isNews;
}

void countOwnMatch(World& world, int category) {
    // Stops at the need, as the step beyond it is kept for tellAutoPlayOnce().
    if (playedIn(world, category) < needed(category)) ++playedIn(world, category);
}

static void onDeed(World& world, Deed deed, int) {
    if (deed == Deed::PlayedMatch) countOwnMatch(world, world.played->category);
}

FEATURE(.onDeed = onDeed)

}  // namespace sandbox
