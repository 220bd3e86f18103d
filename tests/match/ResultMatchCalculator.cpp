#include "match/ResultMatchCalculator.h"

#include "engine/Loop.h"
#include "engine/engine.h"
#include "tests/matchcore/Simulated.h"

#include <gtest/gtest.h>

namespace {

struct Heard : MatchCommentary {
    int steps = 0, restarts = 0;
    MTC_MATCH_PHASE phase = MTC_MATCH_PHASE_INVALID;
    void setBroadcastingRestart2Inplay(const MTC_RestartInfo&, const MTC_MatchClock& clock) override { ++restarts, phase = clock.phase; }
    void setBroadcastingHistPlayInfoJustStarted(const MTC_MatchClock&, const PALVO_MatchHistory&, HISTORY_BUFFER_SOURCE_ID) override { ++steps; }
    void setBroadcastingHistPlayInfo(MTC_TEAM_SIDE, int, int, const PALVO_MatchHistory&, bool) override {}
    void setBroadcastingHeal() override {}
    void setBroadcastingHP() override {}
    void execDelayList(float) override {}
    Array<Ref<CommentaryData>> GetResultDataList() const override { return Array<Ref<CommentaryData>>(0); }
};

}  // namespace

TEST(ResultMatchCalculator, letsTheCommentaryHearBothHalves) {
    MatchToShow shown = simulate(1);
    int outs = 0;
    for (auto& step : shown.match.work->history) outs += step->matchContext->outofplayInfo->outofplayID >= 0;
    Heard heard;
    auto calculator = New<ResultMatchCalculator>();
    calculator->m_broadcasting = &heard;
    std::string answers;
    auto finished = unbound([&answers](Array<Ref<CommentaryData>> pages) { answers += pages ? "pages " : "none "; });
    calculator->InitMatchLoad(shown.header, shown.match.work, finished);
    for (int frames = 0; answers.empty() && frames < 5000; ++frames) engine::Loop::frame(0.02f);
    EXPECT_EQ(answers, "pages ");
    EXPECT_EQ(heard.restarts, outs);
    EXPECT_EQ(heard.steps, shown.match.work->history.size() - outs);
    EXPECT_EQ(heard.phase, MTC_MATCH_PHASE_2ND_HALF);

    for (auto& plan : shown.match.work->plan)
        if (plan->koutai_in >= 0) EXPECT_NE(calculator->GetPlayerData_Pidx(MTC_TEAM_SIDE(plan->team_side), 11 + plan->koutai_in)->shutujou_flag, PL_SHUTUJOU_NOTUSE);

    calculator->InitMatchLoad(nullptr, shown.match.work, finished);
    EXPECT_EQ(answers, "pages none ");
}
