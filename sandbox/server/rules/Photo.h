#pragma once

#include "api/SavedPhoto.h"

// Players made from photos. The server sees six measures of the face, never the photo.
namespace sandbox {

class World;

constexpr int kMostPhotoPlayers = 20;
constexpr int kMostPhotoEnergy = 5;
constexpr int kPhotoEnergySeconds = 2 * 60 * 60;   // until one point has come back
constexpr int kPhotoSlotPrices[] = {0, 100, 200};  // in paid currency

SavedPhoto& photosOf(World& world);     // brought up to the present moment
double photoCampaignEnd(World& world);  // 0 while none runs; during a campaign, only good players are made
// The same face and item give the same player, except during a campaign. He has no name and no unique id yet.
Ref<Palvo::HttpRequest::SSvPlayerDetail> playerOfFace(World& world, const Array<float>& measures, int itemId);

// A photo player is kept apart until he enters the squad through one of the slots.
void enterPhotoPlayer(World& world, int64_t uniqId, int slot);
void withdrawPhotoPlayer(World& world, int slot);

}  // namespace sandbox
