#pragma once

#include "api/Replay.h"
#include "matchcore/MatchManager_Core.h"
#include "sandbox/matches/Match.h"

// Simulated matches, and a core that notes what it meets while it shows them.

struct MatchToShow {
    Ref<Palvo::HttpRequest::SMpMatchHeader> header;
    sandbox::matches::Match match;
};

MatchToShow simulate(uint64_t seed, sandbox::matches::Kind kind = sandbox::matches::Kind::League);
void cache(const MatchToShow& shown);                // where the core reads it

class NotingCore : public MatchManager_Core {
public:
    explicit NotingCore(const MatchToShow& shown);
    void playToTheEnd();                             // gives up after half an hour of play

    std::string events;                              // in order, without times
    std::array<int, MTC_OUTOFPLAY_NUM> outs{};
    std::vector<MTC_MATCH_PHASE> phases;
    int kicks = 0, shootOut[2] = {};
    uint64_t trace = 0;                              // of every position in every step
    int steps = 0;
    float farthestRun = 0;                           // of a player in one step

    void HalfTime() override;
    void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) override;
    void DisableOffsideLine() override { mRestarts = true; }
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    void OnRequestKick(MTC_KICK_TYPE kick) override;
    void OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) override;

private:
    void note(const char* what, int which);
    void watch();

    bool mRestarts = true;
    CWKMatchStatus mLast;
};
