/*
 * Helpers that the scouting and staff screens share, without state of their own. They pick the
 * background and write prices, where a coin price takes its icon from the career being played and
 * any other price from its own item. They also build the story screen of a signing, and decide on
 * leaving a screen whether a list's place is kept.
 */
#include "scenes/humanresource/Staff.h"

#include "api/ByMode.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "model/IconTag.h"
#include "model/Tutorial.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "scenes/humanresource/CameraClicks.h"
#include "shell/Context.h"

namespace Palvo::Scenes::Staff {

using namespace HttpRequest;

bool IsAnyTutorial() { return Base::Tutorial::Manager::IsTutorial() || Base::Tutorial::ZIzav::Manager::IsTutorial(); }

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge) {
    if (isStarChallenge) scene.SetSceneBG(Context2::GetStarChallengeBg());
    else if (!Context2::IsCurrentBgStarChallengeBg()) scene.SetSceneBG("bg_human_affairs.png");  // the star challenge's stays
}

String CoinTag() {
    using namespace Shared::IconTag;
    return Get(GameMode::isMainCareer() ? Type::coin : Type::z_money) + " ";
}

String CostText(int cost) {
    bool zeroAsHyphen = Base::Tutorial::Manager::IsTutorial();
    return LocalizedNumberFormat(cost, zeroAsHyphen);
}

// No cost at all gives "-". CoinTag() already ends in a space, so only the item's icon gets one
// added here.
String Price(const Ref<SSvPrize>& cost) {
    if (!cost) return "-";
    return (IsPrizeTypeCoin(cost) ? CoinTag() : GetItemIconTag(cost) + " ") + CostText(cost->num);
}

void TellSigning(const Ref<SSvSkitInfo>& skit) { SigningStory(skit)->ChangeScene(); }

// Adds the camera clicks to the start and end callbacks before anybody can open the screen;
// TellSigning() opens it at once.
Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<SSvSkitInfo>& skit) {
    auto story = New<DramaSceneOneShot::Builder>();
    story->mSkit = skit;
    AddCameraClicks(story->mStartSeCb, story->mEndSeCb);
    return story;
}

void KeepPlaceOnlyFor(const char* sceneId, Ref<ListPlace>& place) {
    if (RORUR::Scene::Manager::NextScene()->sceneId->name == sceneId) return;
    place = New<ListPlace>();  // a new one, since the list goes on writing into the old one until the page has closed
}

}  // namespace Palvo::Scenes::Staff
