#pragma once

#include "engine/Callback.h"

namespace Palvo::HttpRequest {
struct SSvResourceInfo;
struct SSvScheEnRecoveryInfo;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Shared {

// Offers the player more energy for the schedule: for items that he owns, or for paid currency. The offer is kept up to date.
void RecoverStamina(const Ref<HttpRequest::SSvScheEnRecoveryInfo>& offer);

// Asks whether one refill shall be bought for paid currency.
void ConfirmRefill(const HttpRequest::SSvScheEnRecoveryInfo& offer, const Callback<>& agreed);

// What the header shows after a refill. Coins that a match has won stay left out, for its result screens to count.
Ref<HttpRequest::SSvResourceInfo> AfterRefill(const Ref<HttpRequest::SSvResourceInfo>& resource);

}  // namespace Palvo::Scenes::Shared
