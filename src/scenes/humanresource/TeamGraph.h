#pragma once

#include "evaluation/Team.h"
#include "model/ClManagerData.h"

namespace Palvo::Scenes::ManagerCoachChange {

// What the deck would be worth under this manager and this assistant, or without one.
HttpRequest::TeamGraph CalcTeamGraph(
    const Ref<HttpRequest::SSvTeamDeckData>& deck, const Ref<ClManagerData>& manager, const Ref<ClManagerData>& assistant);

}  // namespace Palvo::Scenes::ManagerCoachChange
