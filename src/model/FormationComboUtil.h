#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Common { struct SSvFormationComboBase; struct SSvFormationComboNeedPlayer; }
}

// Which formation combo is in force.
namespace Palvo::FormationComboUtil {

// The best of a coach's combos for this formation and these tactics, whoever plays.
Ref<HttpRequest::Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(int formationId, int tacticsId, const Array<int>& comboIds);
bool IsFormationComboEffectPlayer(const Ref<HttpRequest::SSvPlayerDetail>& card,
    const Ref<HttpRequest::Common::SSvFormationComboNeedPlayer>& need);

}  // namespace Palvo::FormationComboUtil
