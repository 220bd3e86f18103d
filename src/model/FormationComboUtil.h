#pragma once

#include "evaluation/Team.h"

// Which formation combo is in force.
namespace Palvo::FormationComboUtil {

using HttpRequest::ValidCombo;

// The best of a coach's combos for this formation, these tactics and the cards at their places.
ValidCombo GetValidFormationCombo(
    const Array<Ref<HttpRequest::SSvPlayerDetail>>& cards, int formationId, int tacticsId, const Array<int>& comboIds);
ValidCombo GetValidFormationCombo(const Ref<HttpRequest::SSvTeamDeckData>& deck);
// The best combo for this formation and these tactics, without asking which players stand where.
Ref<HttpRequest::Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(
    int formationId, int tacticsId, const Array<int>& comboIds);
// Whether he is the kind of player that a combo needs at one of its places.
bool IsFormationComboEffectPlayer(
    const Ref<HttpRequest::SSvPlayerDetail>& card, const Ref<HttpRequest::Common::SSvFormationComboNeedPlayer>& need);

}  // namespace Palvo::FormationComboUtil
