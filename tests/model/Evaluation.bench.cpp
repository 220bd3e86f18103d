/*
 * Measures two computations that have to keep up with a finger dragging a player: the team's graph
 * in every formation, and the trial of one player against another in a TempDeck. Both sign a squad
 * from the same master, which the first caller loads into BaseData, so the loading stays outside
 * the timed loops.
 */
#include "api/Career.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "common/RecordJson.h"
#include "common/ThreadPool.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "model/BaseData.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/ext/TeamEvaluation.h"
#include "model/squad/TempDeck.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Squad.h"

#include <benchmark/benchmark.h>

namespace {

using namespace Palvo::HttpRequest;
using Palvo::BaseData;

// Loads once: the first call sets the flag, and later ones get the same master back at once.
const sandbox::Master& loadedMaster() {
    static const sandbox::Master master;
    static bool isLoaded = false;
    if (std::exchange(isLoaded, true)) return master;
    Node::Create("pool")->AddComponent<RORUR::Thread::ThreadPool>();
    engine::Loop::frame(0);
    // Documents are loaded one at a time and numbered from 1. Frames run until the callback has
    // come, which is when done exceeds i.
    for (int i = 0, done = 0; i < 5; ++i) {
        BaseData::Load(
            Format::number(int64_t(i + 1)), wire::toJson(*master.documents()[size_t(i)]), unbound([&](bool) { ++done; }));
        while (done <= i) engine::Loop::frame(0);
    }
    RORUR::Thread::ThreadPool::Stop();
    return master;
}

// What is computed in every frame while a finger drags a player: eleven and bench, with ten bonuses on each parameter.
void TeamInEveryFormation(benchmark::State& state) {
    auto career = New<sandbox::Career>();
    career->is_own = 1;
    sandbox::signSquad(*career, loadedMaster());

    Array<Ref<SSvPlayerDetail>> squad;
    for (auto& card : career->players) {
        // A card at place 0 is not in the squad; it gets the bonuses below but is not passed to
        // the calculation.
        if (card->pos_idx > 0) squad.add(card);
        for (auto& param : card->pms)
            for (int type : {1, 2, 5, 6, 9, 11, 12, 15, 16, 17}) {
                param->buffs.add(New<SSvParamaterBuff>());
                param->buffs.last()->vals = {type, 2000, 2100};
            }
    }

    TeamView view{.tacticsId = 10001,
        .combo = (*BaseData::FormationCombo().begin()).row,
        .comboRate = ExtGetComboEffectRate(3),
        .headcoach = GetHeadCoachBase(101)};

    int formations = 0;
    for (auto _ : state) {
        // Set back in each round, so that the counter tells the formations of one round, not of
        // all.
        formations = 0;
        for (auto& formation : BaseData::Category2().Formation) {
            view.formation = formation;
            benchmark::DoNotOptimize(CalcTeamEvalGraph(squad, view));
            ++formations;
        }
    }
    state.counters["players"] = squad.size();
    state.counters["formations"] = formations;  // in less than a millisecond
}
BENCHMARK(TeamInEveryFormation)->Unit(benchmark::kMicrosecond);

void TrialWhileAFingerDrags(benchmark::State& state) {
    auto career = New<sandbox::Career>();
    career->is_own = 1;
    sandbox::signSquad(*career, loadedMaster());
    Palvo::TempDeck deck(career->decks[0], career->players);
    auto& cards = deck.GetPlayerDetailList();
    for (auto _ : state) benchmark::DoNotOptimize(deck.TryPlayer(cards[1], cards[10]));
}
BENCHMARK(TrialWhileAFingerDrags)->Unit(benchmark::kMicrosecond);

}  // namespace
