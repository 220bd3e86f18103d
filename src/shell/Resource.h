#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"

namespace Palvo::HttpRequest {
struct SSvResourceInfo;
namespace Shop {
struct SSvShopCpPossession;
}
}  // namespace Palvo::HttpRequest

// Counts the player's money up or down in the header. `Context::SetResourceInfo` changes the money without counting.
namespace Palvo::Util::Resource {

// Keeps new amounts for the next PlayResourceAnim. Until then the header shows the old ones.
void ReadyResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info);
void PlayResourceAnim(const Callback<>& done = {});
void PlayResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info, const Callback<>& done = {});
Routine CountMoney(Ref<HttpRequest::SSvResourceInfo> info);  // counts these amounts; nobody can tap meanwhile
void AddCoinAnim(int coin);                                  // adds coins to what the player has
void PlayPointAnim(int point, const Callback<>& done = {});  // the points of the star challenge
void PlayCPAnim(const Ref<HttpRequest::Shop::SSvShopCpPossession>& possession);

}  // namespace Palvo::Util::Resource
