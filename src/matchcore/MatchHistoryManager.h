#pragma once

#include "matchcore/History.h"

// Which steps are played: those of the match, or, for a replay, those that were shown last.
enum HISTORY_BUFFER_SOURCE_ID : int { HISTORY_BUFFER_SOURCE_ID_CALC, HISTORY_BUFFER_SOURCE_ID_REPLAY };

// The newest eight steps, each a copy in the slot of its number. They follow one another without gaps.
class HistoryRing {
public:
    static constexpr int kSize = 8;

    int getCurrentStep() const { return mCurrentStep; }  // the newest; -1 before the first
    int getOldestStep() const { return std::max(mCurrentStep - mUsed + 1, 0); }
    const PALVO_MatchHistory* getLatestHistory() const { return findHistoryWithStep(mCurrentStep); }
    const PALVO_MatchHistory* findHistoryWithStep(int step) const;
    const PALVO_MatchHistory* next(const PALVO_MatchHistory& step) const { return findHistoryWithStep(step.step() + 1); }
    // After an offside: the step of the forbidden pass.
    const PALVO_MatchHistory* findHistoryForOffsideKick() const;
    bool getOutOfPlayFlag() const;  // play stops in the newest step
    // The step in which play stops, or -1. Only the newest can be it: no step is stored after it until the restart.
    int GetOldestOutOfPlayStep() const { return getOutOfPlayFlag() ? mCurrentStep : -1; }

    void store(const PALVO_MatchHistory& step);
    void forget() { mUsed = 0; }  // drops the steps, but still knows the number of the newest

private:
    std::array<PALVO_MatchHistory, kSize> mBuffer;
    int mCurrentStep = -1;
    int mUsed = 0;
};

// A step in the play list.
struct HistoryPlayInfo {
    enum STATE {
        STATE_EMPTY,
        STATE_READY,  // waits until the steps before it have lasted their time
        STATE_PLAYING,
        STATE_AFTER,  // has lasted its own time
    };

    STATE state = STATE_EMPTY;
    int historyStep = -1;
    HISTORY_BUFFER_SOURCE_ID histSourceID = HISTORY_BUFFER_SOURCE_ID_CALC;
    int playHandle = -1;         // the step's playset entry, until its scene has been shown
    float histTime = 0;          // frames since the step began
    float prevHistTime = 0;      // histTime before the last advance
    float stuckForceEndAdd = 0;  // frames that its scene has jumped ahead, to make room for newer scenes
    bool justStarted = false;
};

enum class GET_HIST_STEP_TYPE { FIRST, LAST };

// Holds the steps that are being played, copied from the match's whole history a few at a time.
class MatchHistoryManager {
public:
    HistoryRing& ring(HISTORY_BUFFER_SOURCE_ID source) { return mRings[source]; }
    const HistoryRing& ring(HISTORY_BUFFER_SOURCE_ID source) const { return mRings[source]; }

    // A new stretch of play begins with this step; none at the end of the history.
    void restart(const PALVO_MatchHistory* step);
    void store(const PALVO_MatchHistory& step);
    // Why the last stretch of play ended; once the end of this one is known, why it will end.
    const MTC_OutOfPlayInfo& getNextOutOfPlayInfo() const { return mNextOutofplayInfo; }
    const MTC_RestartInfo& getRestartInfo() const { return mRestartInfo; }

    // The play list: first the steps that have started, at least the last two of them, and then those that wait.
    int getCurrentUsedHistoryPlayInfoNum() const { return mHistoryPlayNum; }
    HistoryPlayInfo& getHistoryPlayInfo(int place) { return mHistoryPlayInfo[place]; }
    const HistoryPlayInfo& getHistoryPlayInfo(int place) const { return mHistoryPlayInfo[place]; }
    const PALVO_MatchHistory& stepOf(const HistoryPlayInfo& info) const;
    const HistoryPlayInfo* getLatestPlayedHistoryPlayInfo() const;
    // The first or last step that is being played, or the ring's oldest if none is. With `withFinished`, also one that is over.
    int GetCurrentPlayingStep(HISTORY_BUFFER_SOURCE_ID source, GET_HIST_STEP_TYPE type, bool withFinished = false) const;
    int waitingNum() const;
    bool hasPlayedAll() const;
    void queueHistoryPlayInfo(HISTORY_BUFFER_SOURCE_ID source, int step, int playHandle);
    void clearHistoryPlayInfo();
    // Plays on by so many frames, and answers whether anything was played. The first step skips its first `firstHistTime` frames.
    bool advance(float frames, float firstHistTime);

private:
    void dropOldestIfDone();

    HistoryRing mRings[2];
    MTC_OutOfPlayInfo mNextOutofplayInfo{MTC_OUTOFPLAY_MATCHSTART};
    MTC_RestartInfo mRestartInfo;
    std::array<HistoryPlayInfo, HistoryRing::kSize> mHistoryPlayInfo;
    int mHistoryPlayNum = 0;
};
