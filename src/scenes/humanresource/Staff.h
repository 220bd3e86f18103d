#pragma once

#include "model/open/HumanResource.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// What the screens of scouting and staff do alike.
namespace Palvo::Scenes::Staff {

bool IsAnyTutorial();  // of the career that is played

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge = false);  // its background

String CoinTag();                                      // of the career that is played
String CostText(int cost);                             // "-" for what the tutorial gives away
String Price(const Ref<HttpRequest::SSvPrize>& cost);  // after its icon

Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<HttpRequest::SSvSkitInfo>& skit);
void TellSigning(const Ref<HttpRequest::SSvSkitInfo>& skit);  // on a screen of its own, which comes back

}  // namespace Palvo::Scenes::Staff
