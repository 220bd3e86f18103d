#pragma once

#include "scenes/development/BasicInfoSection.h"
#include "scenes/nurture/Run.h"

// The trainee as the development hub shows a player, only to be looked at.
namespace Palvo::Scenes::StarChallenge {

using AthleteDevelopmentTop2pt2::BasicInfoSection;

AthleteDevelopmentTop2pt2::ShowBuilder PortraitOf(const Player& player, const Figure& figure);  // for any of the hub's sections
Figure LoadTrainee(Palvo::Scene::Base& scene, const Player& player);

}  // namespace Palvo::Scenes::StarChallenge
