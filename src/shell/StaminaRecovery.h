#pragma once

#include "engine/Object.h"

namespace Palvo::HttpRequest {
struct SSvScheEnRecoveryInfo;
}

namespace Palvo::Scenes::Shared {

// Offers the player more energy for the schedule, by what he owns or for paid currency. The offer is kept up to date.
void RecoverStamina(const Ref<HttpRequest::SSvScheEnRecoveryInfo>& offer);

}  // namespace Palvo::Scenes::Shared
