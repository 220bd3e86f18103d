#pragma once

#include "model/open/HumanResource.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// What the screens of scouting and staff do alike.
namespace Palvo::Scenes::Staff {

bool IsAnyTutorial();  // whether the tutorial of either career runs

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge = false);  // loads the background of these screens

String CoinTag();                                      // the icon of the money of the present career
String CostText(int cost);                             // "-" for what the main career's tutorial gives away
String Price(const Ref<HttpRequest::SSvPrize>& cost);  // the icon of what is paid, and how much of it

// Tells the story of a signing on a screen of its own, from which the user comes back.
void TellSigning(const Ref<HttpRequest::SSvSkitInfo>& skit);
Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<HttpRequest::SSvSkitInfo>& skit);  // the same screen, not yet opened

// For OnNextScene. Whoever comes back from the screen `sceneId` finds the list where he left it; after any other screen, the
// list begins at its start.
void KeepPlaceOnlyFor(const char* sceneId, Ref<ListPlace>& place);

}  // namespace Palvo::Scenes::Staff
