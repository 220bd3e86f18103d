#pragma once

#include "scenes/development/BasicInfoSection.h"
#include "scenes/nurture/Run.h"

// The trainee as the development hub shows a player, only to be looked at.
namespace Palvo::Scenes::StarChallenge {

using AthleteDevelopmentTop2pt2::BasicInfoSection;

// For any of the hub's sections. `isPlaying`: whether the run still lasts; then his place in the line-up is marked.
AthleteDevelopmentTop2pt2::ShowBuilder PortraitOf(const Player& player, const Figure& figure, bool isPlaying = false);
Figure LoadTrainee(Palvo::Scene::Base& scene, const Player& player);

}  // namespace Palvo::Scenes::StarChallenge
