#pragma once

#include "tests/matchcore/Simulated.h"

// A core that notes what it meets while it shows a match.

class NotingCore : public MatchManager_Core {
public:
    explicit NotingCore(const MatchToShow& shown);
    void playToTheEnd();  // gives up after half an hour of play

    std::string events;  // what has happened, in order, without times
    std::array<int, MTC_OUTOFPLAY_NUM> outs{};
    std::vector<MTC_MATCH_PHASE> phases;
    int kicks = 0, shootOut[2] = {};
    uint64_t trace = 0;  // a check sum of every position in every step
    int steps = 0;
    float farthestRun = 0;  // the longest way that a player went in one step

    void HalfTime() override;
    void OnReqRestartJudgement() override;
    void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) override;
    void DisableOffsideLine() override { mRestarts = true; }
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    void OnRequestKick(MTC_KICK_TYPE kick) override;
    void OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) override;

protected:
    void note(const char* what, int which);
    void watch();

    Array<Ref<Palvo::HttpRequest::SMpMatchGamePlan>> mPlans;
    bool mRestarts = true;
    CWKMatchStatus mLast;
};
