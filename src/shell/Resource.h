#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"

namespace Palvo::HttpRequest {
struct SSvResourceInfo;
namespace Shop {
struct SSvShopCpPossession;
}
}  // namespace Palvo::HttpRequest

// The player's money, as the header shows it. At once, it is `Context::SetResourceInfo`.
namespace Palvo::Util::Resource {

// For later: the header goes on showing what was there.
void ReadyResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info);
void PlayResourceAnim(const Callback<>& done = {});
void PlayResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info, const Callback<>& done = {});
Routine CountMoney(Ref<HttpRequest::SSvResourceInfo> info);  // the same, and nobody can tap meanwhile
void AddCoinAnim(int coin);                                  // to what the player has
void PlayPointAnim(int point, const Callback<>& done = {});  // of the star challenge
void PlayCPAnim(const Ref<HttpRequest::Shop::SSvShopCpPossession>& possession);

}  // namespace Palvo::Util::Resource
