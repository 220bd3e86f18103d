#pragma once

#include "api/HumanRsrc.h"
#include "api/Scout.h"
#include "api/Skit.h"

// Players whom the scout has found, and managers who would come. Both lists change with each month of the game, and get
// better with the seasons.
namespace sandbox {

class World;

Ref<Palvo::HttpRequest::SSvScoutInfo> scoutInfo(World& world);
Array<Ref<Palvo::HttpRequest::SSvScout>> showScouts(World& world);   // from then on, none of them counts as new
void announceTopFind(World& world);                                  // home will tell of a great find, once a month at most
Ref<Palvo::HttpRequest::SSvDramaInfo> storyOfTopFind(World& world);  // none when there is nothing to tell
void signCandidate(World& world, int64_t lineupId);

Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvOfferHeadcoach>> showOffers(World& world);
int takeOffer(World& world, int offerId);  // returns the id of the manager

}  // namespace sandbox
