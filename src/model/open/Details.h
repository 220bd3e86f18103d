#pragma once

#include "engine/Array.h"
#include "model/ClManagerData.h"
#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
struct UniformSettingGroup;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvFormationComboBase;
struct SSvHeadcoachAbilityBase;
struct SSvPlayerSynonymLineupBase;
}  // namespace Palvo::HttpRequest::Common

// Opens the detail screen of what a card or icon shows, usually on a long press. None opens nothing.
namespace Palvo::Open {

extern Array<Ref<HttpRequest::SSvPlayerDetail>> playersShown;  // set by the list on the screen: the detail leafs through them
// Tells the detail whom the list shows, which kits they wear there, and whether they are the user's.
void SetPlayersShown(
    const Array<Ref<HttpRequest::SSvPlayerDetail>>& players, const UniformSettingGroup& kits, bool areOwn = true);

void Detail(const Ref<HttpRequest::SSvPlayerDetail>& player);
void Detail(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player);  // in the default kit
void Detail(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player, const UniformSettingGroup& kits);
void Detail(const Ref<ClManagerData>& manager, bool asAssistant = false);
void Detail(const Ref<ClWearData>& wear);
void Detail(const Ref<HttpRequest::Common::SSvPlayerSynonymLineupBase>& nickname);
void Detail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int managerId);
// `policyAbilityId` is the ability that this policy gives to the player who is looked at; 0 for none in particular.
void PolicyDetail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int policyAbilityId);
void Detail(const Ref<HttpRequest::Common::SSvFormationComboBase>& combo, int managerId);
void DetailInForce(const Ref<HttpRequest::Common::SSvFormationComboBase>& combo);  // shows it with every condition met

}  // namespace Palvo::Open
