/*
 * Feeds handmade rows of game plans and formation combos to the match code and checks what they do
 * to the teams and the commentary. plansOf() and combo() build the entries as the server would
 * send them, and a NotingCore around a simulated match takes the effects. The exec calls are given
 * the step reached and deal with what is due by then.
 */
#include "match/director/MatchPlans.h"

#include "match/director/FormationCombos.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>
#include <span>

using namespace Palvo::HttpRequest;

namespace {

constexpr auto HOME = MTC_TEAM_SIDE_HOME, AWAY = MTC_TEAM_SIDE_AWAY;

// With out and in at -1 a row substitutes nobody, and keeper 11 leaves the goalkeeper alone. Rows
// without names follow this order, so {40, AWAY, 0, 5, 1} takes off 5 for man 1 of the bench.
struct Plan {
    int step, side, style = 0, out = -1, in = -1, keeper = 11;
};

MatchPlans plansOf(std::initializer_list<Plan> rows) {
    // Starts with a null entry, so MatchPlans has to cope with one in each test that uses this.
    Array<Ref<SMpMatchGamePlan>> entries = {nullptr};
    for (const Plan& row : rows) {
        auto entry = New<SMpMatchGamePlan>();
        entry->step = row.step;
        entry->team_side = row.side;
        entry->style = row.style;
        entry->koutai_out = row.out;
        entry->koutai_in = row.in;
        entry->gk_index = row.keeper;
        entries.add(entry);
    }
    return MatchPlans(entries);
}

Ref<SMpMatchFormCombo> combo(int step, int side, int onoff, int id) {
    auto entry = New<SMpMatchFormCombo>();
    entry->step = step;
    entry->team_side = side;
    entry->onoff = onoff;
    entry->id = id;
    return entry;
}

}  // namespace

TEST(MatchPlans, areCarriedOutOnceAndCaughtUp) {
    NotingCore core(simulate(1));
    MatchPlans plans = plansOf({
        {.step = 75, .side = AWAY, .style = 3, .out = 7, .in = 2},
        {.step = 30, .side = HOME, .style = 2},
        {.step = 30, .side = HOME, .style = 2},
        {.step = 75, .side = AWAY, .out = 7, .in = 2},  // told twice, it must not be undone
        {.step = 75, .side = HOME, .out = 4, .in = 9},  // the bench has nine
        {.step = 80, .side = 2, .style = 1},
        {.step = 200, .side = HOME, .out = 1, .in = 0},
    });
    // Due by step 120 are the styles of steps 30 and 75, the first one told twice but reported
    // once. Side 2 is no team, and step 200 is still to come.
    EXPECT_EQ(plans.execGamePlans(120, core), (std::vector<GamePlanDetail>{{HOME, 2}, {AWAY, 3}}));
    EXPECT_TRUE(plans.execGamePlans(120, core).empty());

    size_t lines = core.m_broadcasting.lines().size();
    // Runs twice, because a second call must not swap the men back.
    for (int again = 2; again--;) plans.execChangePlayers(120, core);
    // Behind the eleven regulars the bench starts at 11, so its man 2 is 11 + 2 = 13.
    EXPECT_EQ(core.GetTeamData(AWAY)->getPidx(7), 13);
    // Bench places run from 0 to 8, so the order for man 9 is dropped and the home team stays as
    // it was.
    EXPECT_EQ(core.GetTeamData(HOME)->order_tidx, TEAM_DATA().order_tidx);
    EXPECT_EQ(core.m_broadcasting.lines().size(), lines + 2) << "who goes and who comes";
}

TEST(MatchPlans, aKeyPlayerIsNoSubstitute) {
    NotingCore core(simulate(1));
    // With a KEYMAN style the last number names the key player, not a man of the bench. Taken as a
    // substitution, it would replace man 0.
    MatchPlans plans = plansOf({{100, HOME, KEYMAN_OF, 0, 8}, {104, HOME, KEYMAN_DF, 0, 3}});
    plans.execChangePlayers(104, core);
    plans.execKeyPlayer(104, core);
    EXPECT_EQ(core.GetTeamData(HOME)->getPidx(0), 0);
    EXPECT_EQ(core.GetTeamData(HOME)->key_player_ridx, (std::array{-1, 3}));
    EXPECT_TRUE(plans.execGamePlans(104, core).empty());
}

TEST(MatchPlans, onlyHisOwnTeamsSubstituteGoesInGoal) {
    NotingCore core(simulate(1));
    MatchPlans plans = plansOf({{40, AWAY, 0, 5, 1}, {40, HOME, 0, 5, 0}, {.step = 41, .side = HOME, .keeper = 5}});
    // The flag at the end looks ahead to the gk_index of step 41. Both teams take off their 5, but
    // that row belongs to the home team, so the flag is set for it alone.
    EXPECT_EQ(plans.dueSubstitutions(40).list, (std::vector<SubstitutionDetail>{{AWAY, 1, 5, false}, {HOME, 0, 5, true}}));
    plans.execChangePlayers(40, core);
    EXPECT_EQ(core.GetGKRidx(HOME), 5);
    EXPECT_EQ(core.GetGKRidx(AWAY), 0);
}

TEST(FormationCombos, tellTheCommentaryWhatIsSwitched) {
    using enum BROAD_CATEGORY_ID;
    NotingCore core(simulate(1));
    // Step 9 is put in first but told last, so the groups come in order of step. Of two formation
    // ids in one step the later, 7, is told; the two combos of step 9 become one line with their
    // count, 2; of the home team's rows at step 5 only 171 is heard.
    auto steps = FormationComboHistStep::Group({combo(9, HOME, 51, 151), combo(9, HOME, 51, 152), combo(5, AWAY, 0, 6),
        combo(5, AWAY, 0, 7), combo(5, HOME, 70, 0), combo(5, HOME, 90, 171), combo(5, HOME, 92, 172), combo(5, HOME, 80, 181),
        combo(5, HOME, 99, 1), combo(5, HOME, 0, -1), nullptr});
    size_t before = core.m_broadcasting.lines().size();
    for (auto& step : steps) step.Tell(core.m_broadcasting);
    std::vector<std::pair<BROAD_CATEGORY_ID, int>> told;
    for (auto& line : std::span(core.m_broadcasting.lines()).subspan(before)) told.push_back({line.cate_id, line.tmp_id});
    EXPECT_EQ(told, (decltype(told){{FORMATION_COMBO_ST, 7}, {AREA_SINGLE, 171}, {COMBINATION_ABILITY_EN_MULTI, 2}}));
}
