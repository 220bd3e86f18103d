#pragma once

#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/open/Dialog.h"
#include "model/open/Growth.h"

// What the screens of transfer training share: prices, and the ways from one to another.
namespace Palvo::Scenes::TransferTraining {

constexpr const char* SE_CUE = "se_abroad";
enum Cue { kDeparture = 28, kReturn, kAbilityUp };

using Prize = Ref<HttpRequest::SSvPrize>;

Prize GetOwnedItem(const Array<Prize>& owned, const Prize& wanted);  // none when the user has no item of that kind
// The amount with its icon; red when the user has too little. `owned` tells it for items; his money is known.
String CostText(const Prize& cost, const Array<Prize>& owned = {});
Dialog::ArgumentRef CostDialog(const String& question, const Prize& cost, const Array<Prize>& owned = {});

bool CanAwaken(const PlayerRef& player, const Menu& menu);
Dialog::ArgumentRef NotAwakeWarning();
// Three ways on: to the player's development, to what `otherLabel` names, or none.
Dialog::ArgumentRef DevelopmentDialog(
    const String& message, const String& otherLabel, const String& cancelLabel, const Dialog::Closed& closed);

void GoToTop();
void GoToAwaken(const PlayerRef& player, const Menu& menu, const Ref<Homecoming>& keptUpToDate = {});
void TrainAgain(const Homecoming& homecoming);

}  // namespace Palvo::Scenes::TransferTraining
