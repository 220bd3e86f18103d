/*
 * Damages simulated matches in one place at a time and compares what the checker says with the
 * text expected. Every table row gets a fresh match, which must pass the stricter check for Making
 * before the damage and is then checked for Playing. The second test cuts off the end of a match
 * and shows a flaw that only the check for Making reports.
 */
#include "matchcore/Check.h"
#include "engine/engine.h"
#include "tests/matchcore/Simulated.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Palvo::HttpRequest;

namespace {

// The function gets step 3 and the whole match, so a row can damage either. The lambdas capture
// nothing and therefore convert to plain function pointers. An empty fault marks a change that the
// checker has to accept.
struct Break {
    const char* fault;  // what the checker says of it
    void (*how)(SMpMatchHistory& step, MatchToShow& shown);
};

// The highlight begins at step 3. An end of 2 lies before that, and size() is one past the last
// index; size() - 1 is the latest end accepted.
void showHighlight(MatchToShow& shown, int last) {
    auto play = New<SMpMatchZevoriPlay>();
    play->st = 3;
    play->en = last;
    shown.match.work->zevori = {play};
}

// The step named is where the fault shows, not always where the damage is: a stoppage put into
// step 3 is reported at step 4, which follows without a restart. An absent player is accepted, but
// a player without looks is not.
constexpr Break kBreaks[] = {
    {"step 3: posG is missing", [](auto& step, auto&) { step.objectPosInfoSet->ball->start->_base->posG = nullptr; }},
    {"step 3: actorPosInfo is too short", [](auto& step, auto&) { step.playsetResult->actorPosInfo.resize(7); }},
    {"step 3: player is too short", [](auto& step, auto&) { step.objectPosInfoSet->players[1]->player.resize(10); }},
    {"step 3: ayG is no number", [](auto& step, auto&) { step.playsetResult->posInfo->orientationG->ayG = INFINITY; }},
    {"step 3: somebody is sent far from the pitch",
        [](auto& step, auto&) { step.objectPosInfoSet->players[0]->player[0]->cmd[0]->angY = 1e30f; }},
    {"step 3: its phase is unknown", [](auto& step, auto&) { step.matchContext->clock->phase = 9; }},
    {"step 3: its playset is unknown", [](auto& step, auto&) { step.playsetResult->playsetInfo->playsetID = 1156; }},
    {"step 3: a role belongs to nobody on the pitch",
        [](auto& step, auto&) { step.playsetResult->actorAssign->player[1]->ridx->ridx = 11; }},
    {"step 3: the halves of the pitch do not belong to the two teams",
        [](auto& step, auto&) {
            // Both halves go to team 1, so team 0 has none.
            step.matchContext->teamSide = {1, 1};
        }},
    {"step 3: it lasts too long, or less than nothing", [](auto& step, auto&) { step.playsetResult->timeInfo->playTime = 1e9f; }},
    {"step 3: play begins anew without an end",
        [](auto& step, auto&) { step.matchContext->restartInfo->restartID = MTC_RESTART_THROWIN; }},
    {"step 4: play has begun without a restart",
        [](auto& step, auto&) { step.matchContext->outofplayInfo->outofplayID = MTC_OUTOFPLAY_TOUCHLINE; }},
    {"step 3: it is missing", [](auto&, MatchToShow& shown) { shown.match.work->history[3] = nullptr; }},
    {"step 3: its scene is far from the pitch",
        [](auto& step, auto&) { step.playsetResult->lastEndPosInfo->positionG->z = -3e38f; }},
    {"step 3: its highlight leads out of the match", [](auto&, MatchToShow& shown) { showHighlight(shown, 2); }},
    {"step 3: its highlight leads out of the match",
        [](auto&, MatchToShow& shown) { showHighlight(shown, shown.match.work->history.size()); }},
    {"", [](auto&, MatchToShow& shown) { showHighlight(shown, shown.match.work->history.size() - 1); }},
    {"the home side has a player without looks",
        [](auto&, MatchToShow& shown) { shown.header->team_home->player_list[10]->edit_info = nullptr; }},
    {"", [](auto&, MatchToShow& shown) { shown.header->team_home->player_list[10] = nullptr; }},
    {"the match has no steps", [](auto&, MatchToShow& shown) { shown.match.work->history = nullptr; }},
};

// Its step 3 is in the middle of play.
MatchToShow matchToBreak() {
    // Tries seeds without an upper limit until one fits. A stoppage in step 2 would make step 3 a
    // restart, and one in step 3 would end play there; either would spoil the rows about restarts.
    for (int seed = 1;; ++seed) {
        MatchToShow shown = simulate(seed);
        auto stops = [&](int step) { return shown.match.work->history[step]->matchContext->outofplayInfo->outofplayID >= 0; };
        if (!stops(2) && !stops(3)) return shown;
    }
}

// A null text means that no fault was found.
String faultOf(const MatchToShow& shown, CheckFor what = CheckFor::Playing) {
    return CheckReplay(shown.header.get(), shown.match.work.get(), what);
}

}  // namespace

TEST(CheckReplay, namesTheStepThatCannotBePlayed) {
    for (const Break& row : kBreaks) {
        MatchToShow shown = matchToBreak();
        // Proves the match sound first, so that a fault found below can come only from the damage.
        ASSERT_EQ(faultOf(shown, CheckFor::Making), nullptr);
        row.how(*shown.match.work->history[3], shown);
        EXPECT_EQ(std::string(faultOf(shown)), row.fault);
    }
}

// What stops the core in silence is refused; what only looks wrong is the maker's concern.
TEST(CheckReplay, refusesAMatchThatNeverEnds) {
    MatchToShow shown = simulate(2);
    // Without its last step the match has no final whistle. Only the end of the text is compared,
    // because the step number before it depends on the length of the match.
    shown.match.work->history.removeAt(shown.match.work->history.size() - 1);
    EXPECT_TRUE(faultOf(shown).endsWith("the match does not end"));

    shown = simulate(2);
    // A shift of a hundredth does not keep the core from playing, so only the check for Making
    // objects.
    shown.match.work->history[3]->playsetResult->lastEndPosInfo->positionG->x += .01f;
    EXPECT_EQ(faultOf(shown), nullptr);
    EXPECT_EQ(faultOf(shown, CheckFor::Making), "step 3: its scene does not begin where the last one ended");
}
