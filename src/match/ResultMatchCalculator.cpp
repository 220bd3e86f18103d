#include "match/ResultMatchCalculator.h"

#include "api/Replay.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "match/AbPackage.h"
#include "match/Commentary.h"
#include "matchcore/Check.h"
#include "matchcore/LogicTableFile.h"

using namespace Palvo::HttpRequest;

namespace {

// The steps of one match are kept for all; whoever stops earlier forgets them as well.
struct KeptHistory {
    explicit KeptHistory(const SMpMatchWork& work) { HistoryDataLoader::CacheSMpHistory(work.history); }
    ~KeptHistory() { HistoryDataLoader::ClearCachedHistory(); }
};

}  // namespace

Routine ResultMatchCalculator::InitMatchLoad(Ref<SMpMatchHeader> header, Ref<SMpMatchWork> work, Finished finished) {
    if (String fault = CheckReplay(header.get(), work.get())) {
        logWarning("ResultMatchCalculator : ", fault);
        finished(nullptr);
        co_return;
    }
    co_await LoadAbPackage(MATCH_LOGIC_PACKAGE);
    HistoryDataLoader::InitLogicTables();
    co_await nextFrame();
    {
        KeptHistory history(*work);
        mSubstitutions = Substitutions(work->plan);
        SetupMatchInfo(*header);
        MatchInit();
        MainMatchStart();
        for (playFor(.005); !m_palvo_match_end; playFor(.005)) co_await nextFrame();
    }
    finished(Commentary::GetResultDataList(*this));
}

void ResultMatchCalculator::playFor(double seconds) {
    for (double end = Clock::realTime() + seconds; !m_palvo_match_end && Clock::realTime() < end;)
        for (int steps = 0; steps < 100; ++steps) Palvo_ExecUpdate_Once();
}

void ResultMatchCalculator::HalfTime() {
    MatchManager_Core::HalfTime();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
}

void ResultMatchCalculator::OnReqRestartJudgement() {
    mSubstitutions.makeUntil(m_req_restart_oopstep, *this);
    MatchManager_Core::OnReqRestartJudgement();
}
