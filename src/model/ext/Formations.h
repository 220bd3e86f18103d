#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvTeamDeckData;
namespace Common {
struct SSvFormationBase;
struct SSvFormationComboBase;
struct SSvFormationComboEffectRate;
struct SSvHcTacticsBuffValueBase;
struct SSvHeadcoachBase;
}  // namespace Common

// Formations, and the combos of managers, each of which needs one.
inline namespace SSvExt {

constexpr int kStarters = 11;

// `playerNum`: how many players are on the pitch. The master data have rows for kStarters.
Ref<Common::SSvFormationBase> ExtGetFormationBase(int formationId, int playerNum);
// The formation that the combo needs.
Ref<Common::SSvFormationBase> ExtGetFormationBase(const Ref<Common::SSvFormationComboBase>& combo, int playerNum);
Ref<Common::SSvFormationBase> ExtGetFormationBase(const Ref<SSvTeamDeckData>& deck, int playerNum);
// Where a position may be moved: lowest and highest x, lowest and highest y.
Array<int> GetPosDetailArea(int formationId, int posDetailId, int playerNum);

// The combo that the manager has himself.
Ref<Common::SSvFormationComboBase> ExtGetFormationComboBase(const Ref<Common::SSvHeadcoachBase>& headcoach);
// The first combo that needs this formation.
Ref<Common::SSvFormationComboBase> ExtGetFormationComboBaseFormationId(int formationId);
// What a combo brings. `level`: how well its players master their play styles.
Ref<Common::SSvFormationComboEffectRate> ExtGetComboEffectRate(int level);
bool SpFormationCheck(const Ref<Common::SSvHeadcoachBase>& headcoach);  // whether his combo needs a special formation

Ref<Common::SSvHcTacticsBuffValueBase> ExtGetHcTacticsBuffValueBase(int tacticsGrade);
String FormationComboTxt(int tacticsId);  // the name of the tactics

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
