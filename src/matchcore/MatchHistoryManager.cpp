/*
 * Stores copies of the match's steps in rings and plays them from a list that refers to them by
 * number. advance() adds the elapsed frames to the steps that have started, and begins a waiting
 * one once the step before it has lasted its time. So started steps stand in front of waiting
 * ones, which the queries rely on. A listed step must still be in its ring.
 */
#include "matchcore/MatchHistoryManager.h"

#include <algorithm>

const PALVO_MatchHistory* HistoryRing::findHistoryWithStep(int step) const {
    // With step 10 the newest and 8 in use, steps 3 to 10 are found. Step 2 is not, as its slot
    // now holds step 10.
    return step <= mCurrentStep && step > mCurrentStep - mUsed ? &mBuffer[step % kSize] : nullptr;
}

const PALVO_MatchHistory* HistoryRing::findHistoryForOffsideKick() const {
    auto latest = getLatestHistory();
    bool offside = latest && latest->matchContext.outofplayInfo.outofplayID == MTC_OUTOFPLAY_OFFSIDE;
    if (!offside || latest->playsetResult.ofsStep == -1) return nullptr;
    return findHistoryWithStep(latest->playsetResult.ofsStep + 1);  // in which the pass flies
}

bool HistoryRing::getOutOfPlayFlag() const {
    auto latest = getLatestHistory();
    return latest && latest->isOutOfPlay();
}

void HistoryRing::store(const PALVO_MatchHistory& step) {
    mCurrentStep = step.step();
    mUsed = std::min(mUsed + 1, kSize);
    mBuffer[mCurrentStep % kSize] = step;
}

void MatchHistoryManager::restart(const PALVO_MatchHistory* step) {
    clearHistoryPlayInfo();
    // The ring still knows its newest number, so fetching goes on with the step after it. `step`
    // itself isn't stored here.
    ring(HISTORY_BUFFER_SOURCE_ID_CALC).forget();
    mRestartInfo = step ? step->matchContext.restartInfo : MTC_RestartInfo();
}

void MatchHistoryManager::store(const PALVO_MatchHistory& step) {
    ring(HISTORY_BUFFER_SOURCE_ID_CALC).store(step);
    if (step.isOutOfPlay()) mNextOutofplayInfo = step.matchContext.outofplayInfo;
}

const PALVO_MatchHistory& MatchHistoryManager::stepOf(const HistoryPlayInfo& info) const {
    return *ring(info.histSourceID).findHistoryWithStep(info.historyStep);
}

const HistoryPlayInfo* MatchHistoryManager::getLatestPlayedHistoryPlayInfo() const {
    int played = mHistoryPlayNum - waitingNum();
    return played ? &mHistoryPlayInfo[played - 1] : nullptr;
}

int MatchHistoryManager::GetCurrentPlayingStep(
    HISTORY_BUFFER_SOURCE_ID source, GET_HIST_STEP_TYPE type, bool withFinished) const {
    int step = -1;
    for (const HistoryPlayInfo& info : mHistoryPlayInfo) {
        bool isFinished = info.state == HistoryPlayInfo::STATE_AFTER;
        bool counts = info.state == HistoryPlayInfo::STATE_PLAYING || (withFinished && isFinished);
        if (!counts || info.histSourceID != source) continue;
        // With step 4 over and 5 playing, `withFinished` gives 4 for FIRST and 5 for LAST; without
        // it both give 5.
        if (step == -1 || type == GET_HIST_STEP_TYPE::LAST) step = info.historyStep;
    }
    return step == -1 ? ring(source).getOldestStep() : step;
}

int MatchHistoryManager::waitingNum() const {
    return int(std::ranges::count(mHistoryPlayInfo, HistoryPlayInfo::STATE_READY, &HistoryPlayInfo::state));
}

bool MatchHistoryManager::hasPlayedAll() const {
    return mHistoryPlayNum > 0 && mHistoryPlayInfo[mHistoryPlayNum - 1].state == HistoryPlayInfo::STATE_AFTER;
}

void MatchHistoryManager::queueHistoryPlayInfo(HISTORY_BUFFER_SOURCE_ID source, int step, int playHandle) {
    // Doesn't check for room: the caller must see to it that the list isn't full.
    mHistoryPlayInfo[mHistoryPlayNum++] = {HistoryPlayInfo::STATE_READY, step, source, playHandle};
}

void MatchHistoryManager::clearHistoryPlayInfo() {
    mHistoryPlayInfo.fill({});
    mHistoryPlayNum = 0;
}

bool MatchHistoryManager::advance(float frames, float firstHistTime) {
    dropOldestIfDone();
    float sinceDue = firstHistTime;  // frames since the next step was due; below 0 until it is

    for (int i = 0; i < mHistoryPlayNum; ++i) {
        HistoryPlayInfo& info = mHistoryPlayInfo[i];
        bool isWaiting = info.state == HistoryPlayInfo::STATE_READY;
        info.justStarted = isWaiting && sinceDue >= 0;
        if (isWaiting && !info.justStarted) return i > 0;

        if (info.justStarted) {
            info.state = HistoryPlayInfo::STATE_PLAYING;
            // If the step before lasts 30 frames and goes from 29 to 31, this one is due since 1
            // frame: it gets 1 - 2 = -1 here and ends up at 1.
            info.histTime = sinceDue - frames;  // `frames` are added below
        }

        info.prevHistTime = info.histTime;
        // Steps that are over count on too, so a step queued late starts as far in as it is
        // overdue.
        info.histTime += frames;
        sinceDue = info.histTime - stepOf(info).playTime();
        if (sinceDue >= 0) info.state = HistoryPlayInfo::STATE_AFTER;
    }
    return mHistoryPlayNum > 0;
}

void MatchHistoryManager::dropOldestIfDone() {
    const HistoryPlayInfo& oldest = mHistoryPlayInfo[0];
    bool isDone = oldest.state == HistoryPlayInfo::STATE_AFTER && oldest.playHandle < 0;

    // The last two steps that have started stay: until the scene of the newer one begins, the players follow the older one.
    constexpr int kStay = 2;
    if (!isDone || mHistoryPlayNum - waitingNum() <= kStay) return;
    std::shift_left(mHistoryPlayInfo.begin(), mHistoryPlayInfo.end(), 1);
    // Shifting a full list leaves a copy in the last slot, which the queries that scan the whole
    // array would count twice.
    mHistoryPlayInfo[--mHistoryPlayNum] = {};
}
