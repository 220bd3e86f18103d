#pragma once

#include "model/open/HumanResource.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
struct SSvResourceInfo;
}  // namespace Palvo::HttpRequest

// What the screens of scouting and staff do alike.
namespace Palvo::Scenes::Staff {

bool IsAnyTutorial();  // of the career that is played

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge = false);  // its background
void LoadMusic(Palvo::Scene::Base& scene);

String CoinTag();                                      // of the career that is played
String CostText(int cost);                             // "-" for what the tutorial gives away
String Price(const Ref<HttpRequest::SSvPrize>& cost);  // after its icon

Routine Tell(Ref<HttpRequest::SSvSkitInfo> skit, Base::Drama::onRequest request = {});  // over the screen, to its end
// Answers a story's requests by pointing at what `target` gives for them.
Base::Drama::onRequest PointsAt(Object& owner, const std::function<Node*(int request)>& target);

Routine CountMoney(Ref<HttpRequest::SSvResourceInfo> money);  // nobody can tap meanwhile
Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<HttpRequest::SSvSkitInfo>& skit);
void TellSigning(const Ref<HttpRequest::SSvSkitInfo>& skit);  // on a screen of its own, which comes back

}  // namespace Palvo::Scenes::Staff
