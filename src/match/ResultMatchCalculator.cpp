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

// Loads the steps of a match and the tables that go with them, which exist once for the whole program. They are unloaded again
// even if the routine below is ended in the middle.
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

        constexpr double kSecondsAFrame = .005;
        playFor(kSecondsAFrame);
        while (!m_palvo_match_end) {
            co_await nextFrame();
            playFor(kSecondsAFrame);
        }
    }

    finished(Commentary::GetResultDataList(*this));  // the pages need neither steps nor tables
}

void ResultMatchCalculator::playFor(double seconds) {
    constexpr int kUpdates = 100;  // between two looks at the clock; those after the end of the match change nothing
    double end = Clock::realTime() + seconds;
    while (!m_palvo_match_end && Clock::realTime() < end)
        for (int i = 0; i < kUpdates; ++i) Palvo_ExecUpdate_Once();
}

void ResultMatchCalculator::HalfTime() {
    MatchManager_Core::HalfTime();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);  // the next half begins at once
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
