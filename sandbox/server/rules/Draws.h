#pragma once

#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/SavedGacha.h"
#include "sandbox/master/Items.h"

#include <vector>

// What the gachas, among them the box gacha, and the exchanges share: chance, and how a drawn person comes to the club.
namespace sandbox {

class World;

SavedGacha& drawsOf(World& world);  // what is kept of the account's draws, and the seed of the next one
int pickByWeight(World& world, const std::vector<int>& weights);  // returns an index; at least one weight must be above 0

bool isNewPlayer(World& world, int id);
// The player joins the squad, or waits in the present box if that is full.
Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaPrizeResult> receivePlayer(World& world, int id);
// The same for a drawn player, but one with up to three stars whom the club already has becomes medals.
Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaPrizeResult> receiveDrawnPlayer(World& world, int id);
Ref<Palvo::HttpRequest::SSvHeadcoach> heldHeadcoach(World& world, int id);  // none when the club doesn't have him
// A manager whom the club has already gets better as an assistant, or becomes medals once he can't.
Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach> receiveHeadcoach(World& world, int id);

Ref<Palvo::HttpRequest::SSvBanner> gachaBanner(const String& picture);  // leads to the page about draws
// `pointType` and `pointId` tell what the price is paid in, such as a kind of ticket.
Ref<Palvo::HttpRequest::SSvGachaButtonInfo> drawButton(int gachaId, int pointType, int pointId, int price, int draws);

}  // namespace sandbox
