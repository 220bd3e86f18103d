#pragma once

#include "api/evaluation/Player.h"

#include <functional>

// What a team is worth, and which formation combo is in force: the one formula of client and local server.
namespace Palvo::HttpRequest {
namespace Common {
struct SSvBaseDataCategory2;
struct SSvBaseDataCategory3;
struct SSvFormationComboBase;
struct SSvFormationComboEffectRate;
struct SSvFormationComboNeedPlayer;
struct SSvHeadcoachBase;
struct SSvHeadcoachTactics;
}  // namespace Common

inline namespace SSvExt {

// The documents of master data that an evaluation reads.
struct MasterTables {
    const Common::SSvBaseDataCategory2& teams;
    const Common::SSvBaseDataCategory3& players;
    const Common::SSvBaseDataCategory5& scores;
};

struct ValidCombo {
    Ref<Common::SSvFormationComboBase> combo;
    int level = 0;  // how well its players master their play styles
};
// The best of a coach's combos for this formation, these tactics and the cards at their places.
ValidCombo validCombo(const Array<Ref<SSvPlayerDetail>>& cards, int formationId, int tacticsId, const Array<int>& comboIds,
    const MasterTables& tables);
bool meetsNeed(const SSvPlayerDetail& card, const Common::SSvFormationComboNeedPlayer& need, const MasterTables& tables);
Ref<Common::SSvFormationComboEffectRate> comboRateOf(int level, const MasterTables& tables);

struct TeamSetup {
    int tacticsId = 0;
    Ref<Common::SSvFormationBase> formation;
    Ref<Common::SSvFormationComboBase> combo;
    Ref<Common::SSvFormationComboEffectRate> comboRate;
    Ref<Common::SSvHeadcoachBase> headcoach;
    std::function<AcBuffs(const Ref<SSvPlayerDetail>&)> assistantBuffs;  // none: those on the cards
};

struct TeamGraph {
    EvaluateGraph graph;  // the sum of the starters'
    int teamScore = 0;
};
// Of the cards whose place is 1 to 11.
TeamGraph evaluateTeam(const Array<Ref<SSvPlayerDetail>>& cards, const TeamSetup& setup, const MasterTables& tables);
int teamGradeOf(int teamScore, const MasterTables& tables);

Ref<Common::SSvHeadcoachTactics> ExtGetTacticBase(const Ref<Common::SSvHeadcoachBase>& headcoach, int tacticsId);
int tacticsBonusOf(int tacticsGrade, const MasterTables& tables);  // percent

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
