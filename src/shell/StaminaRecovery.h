#pragma once

#include "engine/Callback.h"

namespace Palvo::HttpRequest {
struct SSvScheEnRecoveryInfo;
}

namespace Palvo::Scenes::Shared {

// Offers the player more energy for the schedule: for items that he owns, or for paid currency. The offer is kept up to date.
void RecoverStamina(const Ref<HttpRequest::SSvScheEnRecoveryInfo>& offer, const Callback<>& recovered = {});

// Asks whether one refill shall be bought for paid currency.
void ConfirmRefill(const HttpRequest::SSvScheEnRecoveryInfo& offer, const Callback<>& agreed);

}  // namespace Palvo::Scenes::Shared
