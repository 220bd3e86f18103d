#include "match/ResultMatchCalculator.h"

#include "api/Replay.h"
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Log.h"
#include "match/AbPackage.h"
#include "match/Commentary.h"
#include "matchcore/Check.h"
#include "matchcore/LogicTableFile.h"

using namespace Palvo::HttpRequest;

namespace {

using Plans = Array<Ref<SMpMatchGamePlan>>;

bool isSame(const SMpMatchGamePlan& a, const SMpMatchGamePlan& b) {
    return a.step == b.step && a.team_side == b.team_side && a.koutai_in == b.koutai_in && a.koutai_out == b.koutai_out;
}

// The last one first, and each once, even if the server tells it twice.
Plans substitutionsIn(const Plans& plans) {
    Plans found(0);
    for (auto& plan : plans) {
        bool isOne = plan && plan->koutai_in >= 0 && plan->koutai_out >= 0 && uint32_t(plan->team_side) < 2;
        if (isOne && !found.find([&](auto& other) { return isSame(*plan, *other); })) found.add(plan);
    }
    return found.sorted([](auto& a, auto& b) { return a->step > b->step; });
}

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
        mSubstitutions = substitutionsIn(work->plan);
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

// So that the commentary names those who play.
void ResultMatchCalculator::OnReqRestartJudgement() {
    while (!mSubstitutions.empty() && mSubstitutions.last()->step <= m_req_restart_oopstep) {
        const SMpMatchGamePlan& change = *mSubstitutions.last();
        MTC_TEAM_SIDE side = MTC_TEAM_SIDE(change.team_side);
        const TEAM_DATA& team = *GetTeamData(side);
        int in = team.getPidx_Bench(change.koutai_in), out = team.getPidx(change.koutai_out);
        ExecChangePlayer(side, change.koutai_in, change.koutai_out);
        m_broadcasting.ReqKoutai(change.step, side, in, out);
        m_broadcasting.BroadcastingDelayRemove(BROAD_CATEGORY_ID::SKILL_BUFF_HP);      // he is fresh, not recovered
        mSubstitutions.removeAt(mSubstitutions.size() - 1);
    }
    MatchManager_Core::OnReqRestartJudgement();
}
