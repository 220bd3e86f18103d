/*
 * Runs ResultMatchCalculator over a simulated match and compares the commentary pages it hands
 * back with the match itself. The callback notes whether it got pages or null, and the loop steps
 * frames until it has been called, at most 5000 times.
 */
#include "match/ResultMatchCalculator.h"

#include "engine/Loop.h"
#include "engine/engine.h"
#include "match/Commentary.h"
#include "tests/matchcore/Simulated.h"

#include <gtest/gtest.h>

namespace {

int count(const CommentaryData& page, BROAD_ICON_TYPE icon) {
    return page.mCommentaries.where([&](auto& line) { return line->icon_type == icon; }).size();
}

}  // namespace

TEST(ResultMatchCalculator, tellsTheWholeMatch) {
    MatchToShow shown = simulate(1);
    auto calculator = New<ResultMatchCalculator>();
    std::string answers;
    Array<Ref<CommentaryData>> pages;
    auto finished = unbound([&](Array<Ref<CommentaryData>> told) {
        answers += told ? "pages " : "none ";
        if (told) pages = told;
    });

    calculator->InitMatchLoad(shown.header, shown.match.work, finished);
    for (int frames = 0; answers.empty() && frames < 5000; ++frames) engine::Loop::frame(0.02f);
    ASSERT_EQ(answers, "pages ");
    ASSERT_EQ(pages.size(), 2);

    int goals = 0, changes = 0;
    for (auto& page : pages) {
        goals += count(*page, BROAD_ICON_TYPE::GOAL);
        changes += count(*page, BROAD_ICON_TYPE::IN);
    }
    EXPECT_EQ(goals, shown.match.goals[0] + shown.match.goals[1]);
    // A plan entry is a substitution if koutai_in is 0 or more, and each one has to appear as one
    // IN line.
    EXPECT_EQ(changes, shown.match.work->plan.where([](auto& plan) { return plan->koutai_in >= 0; }).size());
    EXPECT_EQ(pages[1]->mCommentaries.first()->time, "45’");

    calculator->InitMatchLoad(nullptr, shown.match.work, finished);
    // Without a header the null answer comes inside the call, before another frame.
    EXPECT_EQ(answers, "pages none ");
}
