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

// Opens the detail screen of what a card or icon shows, usually on a long press. Without a record to show, nothing happens.
namespace Palvo::Open {

// The players of the list on the screen, in its order: their detail leafs through them. None: it shows one player only.
// Lists set it whenever they are sorted. Where it matters which kits the players wear, the screen calls SetPlayersShown().
extern Array<Ref<HttpRequest::SSvPlayerDetail>> playersShown;
// Sets playersShown. The detail shows these players in `kits`, and knows whether they are the user's own.
void SetPlayersShown(
    const Array<Ref<HttpRequest::SSvPlayerDetail>>& players, const UniformSettingGroup& kits, bool areOwn = true);

void Detail(const Ref<HttpRequest::SSvPlayerDetail>& player);
void Detail(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player);  // in the default kit
void Detail(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player, const UniformSettingGroup& kits);
void Detail(const Ref<ClManagerData>& manager, bool asAssistant = false);
void Detail(const Ref<ClWearData>& wear);
void Detail(const Ref<HttpRequest::Common::SSvPlayerSynonymLineupBase>& nickname);
void Detail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int managerId);
// Explains one of the abilities that a manager's policy gives to players; with 0, the manager's own ability.
void AbilityDetail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int policyAbilityId);
void Detail(const Ref<HttpRequest::Common::SSvFormationComboBase>& combo, int managerId);
void DetailInForce(const Ref<HttpRequest::Common::SSvFormationComboBase>& combo);  // shows it with every condition met

}  // namespace Palvo::Open
