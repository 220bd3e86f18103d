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

// The steps and tables of one match are kept for all; whoever stops earlier forgets them as well.
struct KeptHistory {
    explicit KeptHistory(const SMpMatchWork& work) {
        HistoryDataLoader::InitLogicTables();
        HistoryDataLoader::CacheSMpHistory(work.history);
    }
    ~KeptHistory() {
        HistoryDataLoader::ClearCachedHistory();
        HistoryDataLoader::ClearLogicTables();
        HistoryDataLoader::ClearMotionInfo();
        UnloadAbPackage(MATCH_LOGIC_PACKAGE);
    }
};

}  // namespace

Routine ResultMatchCalculator::InitMatchLoad(Ref<SMpMatchHeader> header, Ref<SMpMatchWork> work, Finished finished) {
    if (String fault = CheckReplay(header.get(), work.get())) {
        logWarning("ResultMatchCalculator : ", fault);
        finished(nullptr);
        co_return;
    }

    co_await LoadAbPackage(MATCH_LOGIC_PACKAGE);
    {
        KeptHistory history(*work);
        m_plans = MatchPlans(work->plan);
        m_res_formation_combo = FormationComboHistStep::Group(work->f_combo);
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
    if (int step = m_req_restart_oopstep; step >= 0) {
        m_plans.execGamePlans(step, *this);
        m_plans.execChangePlayers(step, *this);
        for (FormationComboHistStep& combos : m_res_formation_combo) {
            if (combos.hist_step > step || combos.is_finish) continue;
            combos.is_finish = true;
            combos.Tell(m_broadcasting);
        }
    }
    MatchManager_Core::OnReqRestartJudgement();
}
