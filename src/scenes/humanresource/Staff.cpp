#include "scenes/humanresource/Staff.h"

#include "api/ByMode.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "model/IconTag.h"
#include "model/Tutorial.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "scenes/humanresource/Shutters.h"
#include "shell/Context.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::Staff {

using namespace HttpRequest;
using DaskExtensions::Answered;

bool IsAnyTutorial() {
    return Base::Tutorial::Manager::IsTutorial() || (!GameMode::isMainCareer() && Base::Tutorial::ZIzav::Manager::IsTutorial());
}

void LoadOffice(Palvo::Scene::Base& scene, bool isStarChallenge) {
    if (isStarChallenge) scene.SetSceneBG(Context2::GetStarChallengeBg());
    else if (!Context2::IsCurrentBgStarChallengeBg()) scene.SetSceneBG("bg_human_affairs.png");
}

void LoadMusic(Palvo::Scene::Base& scene) { scene.AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

String CoinTag() {
    using namespace Shared::IconTag;
    return Get(GameMode::isMainCareer() ? Type::coin : Type::z_money) + " ";
}

String CostText(int cost) { return LocalizedNumberFormat(cost, Base::Tutorial::Manager::IsTutorial()); }

String Price(const Ref<SSvPrize>& cost) {
    if (!cost) return "-";
    return (IsPrizeTypeCoin(cost) ? CoinTag() : GetItemIconTag(cost) + " ") + CostText(cost->num);
}

Routine Tell(Ref<SSvSkitInfo> skit, Base::Drama::onRequest request) {
    if (!skit) co_return;
    co_await Answered([&](const Callback<>& done) {
        auto story = New<Overlay_::Argument>();
        story->skit = skit;
        story->requestCb = request;
        story->doneCb = done;
        story->AddScene();
    });
}

Base::Drama::onRequest PointsAt(Object& owner, const std::function<Node*(int)>& target) {
    return bind(&owner, [target](Base::Drama::Director& director, int request, const Ref<SSvSkitClFlagInfo>&) {
        Node* node = target(request);
        if (!node) logWarning("The story asks for {0}, which its screen can't show", request);
        Base::Drama::PointFor(director, node);
    });
}

Routine CountMoney(Ref<SSvResourceInfo> money) {
    if (!money) co_return;
    StepFlow::Blocker blocker;
    co_await Answered([&](const Callback<>& done) { Util::Resource::PlayResourceAnim(money, done); });
}

void TellSigning(const Ref<SSvSkitInfo>& skit) { SigningStory(skit)->ChangeScene(); }

Ref<DramaSceneOneShot::Builder> SigningStory(const Ref<SSvSkitInfo>& skit) {
    auto story = New<DramaSceneOneShot::Builder>();
    story->mSkit = skit;
    AddShutters(story->mStartSeCb, story->mEndSeCb);
    return story;
}

}  // namespace Palvo::Scenes::Staff
