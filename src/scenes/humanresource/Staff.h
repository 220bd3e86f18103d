#pragma once

#include "model/open/HumanResource.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// What the screens of scouting and staff do alike.
namespace Palvo::Scenes::Staff {

bool IsAnyTutorial();  // whether the tutorial of the present career runs

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge = false);  // loads the background of these screens

String CoinTag();                                      // the icon of the money of the present career
String CostText(int cost);                             // "-" when the tutorial gives it away
String Price(const Ref<HttpRequest::SSvPrize>& cost);  // comes after its icon

Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<HttpRequest::SSvSkitInfo>& skit);
// Tells the story on a screen of its own, from which the user comes back.
void TellSigning(const Ref<HttpRequest::SSvSkitInfo>& skit);

// For OnNextScene: the list is found where it was left only after the screen `sceneId`, and after any other at its start.
void KeepPlaceOnlyFor(const char* sceneId, Ref<ListPlace>& place);

}  // namespace Palvo::Scenes::Staff
