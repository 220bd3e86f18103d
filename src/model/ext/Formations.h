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

inline namespace SSvExt {

constexpr int kStarters = 11;

Ref<Common::SSvFormationBase> ExtGetFormationBase(int formationId, int playerNum);
Ref<Common::SSvFormationBase> ExtGetFormationBase(
    const Ref<Common::SSvFormationComboBase>& combo, int playerNum);  // that it needs
Ref<Common::SSvFormationBase> ExtGetFormationBase(const Ref<SSvTeamDeckData>& deck, int playerNum);
// Where a position may be moved: lowest and highest x, lowest and highest y.
Array<int> GetPosDetailArea(int formationId, int posDetailId, int playerNum);

Ref<Common::SSvFormationComboBase> ExtGetFormationComboBase(const Ref<Common::SSvHeadcoachBase>& headcoach);  // his own
Ref<Common::SSvFormationComboBase> ExtGetFormationComboBaseFormationId(int formationId);  // the first that needs it
Ref<Common::SSvFormationComboEffectRate> ExtGetComboEffectRate(int level);
bool SpFormationCheck(const Ref<Common::SSvHeadcoachBase>& headcoach);  // his combo needs a special one

Ref<Common::SSvHcTacticsBuffValueBase> ExtGetHcTacticsBuffValueBase(int tacticsGrade);
String FormationComboTxt(int tacticsId);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
