#include "match/ResultMatchCalculator.h"

#include "api/Replay.h"
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Log.h"
#include "matchcore/Check.h"

using namespace Palvo::HttpRequest;

Routine ResultMatchCalculator::InitMatchLoad(Ref<SMpMatchHeader> header, Ref<SMpMatchWork> work, Callback<bool> finished) {
    if (String fault = CheckReplay(header.get(), work.get())) {
        logWarning("ResultMatchCalculator : ", fault);
        finished(false);
        co_return;
    }
    HistoryDataLoader::CacheSMpHistory(work->history);
    SetupMatchInfo(*header);
    MatchInit();
    MainMatchStart();
    for (playFor(.005); !m_palvo_match_end; playFor(.005)) co_await nextFrame();
    HistoryDataLoader::ClearCachedHistory();
    finished(true);
}

void ResultMatchCalculator::playFor(double seconds) {
    for (double end = Clock::realTime() + seconds; !m_palvo_match_end && Clock::realTime() < end;)
        for (int steps = 0; steps < 100; ++steps) Palvo_ExecUpdate_Once();
}

void ResultMatchCalculator::HalfTime() {
    MatchManager_Core::HalfTime();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
}
