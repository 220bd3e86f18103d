// What leads a new user through the home screen: to the first scout, and out of the tutorial.
#include "api/Prize.h"
#include "api/Skit.h"
#include "api/Tutorial.h"
#include "api/ZIzavTutorial.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/open/Shop.h"
#include "model/open/Start.h"
#include "scenes/home/HomeTop.h"
#include "shell/StepFlow.h"
#include "shell/header/BtmTab.h"
#include "ui/PickUp.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::HomeTop {

using namespace Base::Tutorial;
using namespace HttpRequest::Tutorial;
using DaskExtensions::Answered, StepFlow::WaitTap;

namespace {

// The phases of the tutorials, as the server numbers their stories. The last two belong to the tutorial of the second career.
enum Phase { BeforeScout = 8, TheEnd = 12, SecondBeforeStaff = 5, SecondEnd = 9 };
constexpr float kBeforeStory = 1.2f, kBetweenDialogs = .5f;  // seconds
constexpr float kAutoStep = .7f;                             // seconds after which a tutorial goes on without a tap

// Points at a tab, and lets the user tap nothing else. The tap removes the pointer and opens the tab's screen; the home screen
// ends then, and this routine with it.
Routine LeadTo(Header::Facilities facility) {
    BtmTab& tab = *Header::instance().mTabBtns[facility];
    Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(tab.node());
    Util::UI::YieldFullScreenButtonsTo(*pointer);
    tab.onClick += bind(pointer.get(), &Util::UI::Pointer::Release);
    co_await until([pointer] { return !pointer; });
}

Routine ShowReward(TutorialReward::Type type, Array<Ref<HttpRequest::SSvPrize>> prizes) {
    co_await Answered([&](const Callback<>& closed) {
        auto reward = New<TutorialReward::Builder>();
        reward->mType = type;
        reward->mPrizeList = prizes;
        reward->mBtnEndCb = closed;
        reward->AddScene();
    });
}

Routine ShowRewards(Ref<TutorialV3PlayClearResponse> given) {
    if (given->prize_list) co_await ShowReward(TutorialReward::Type::Normal, given->prize_list);
    if (given->prize_list && given->limited_prize_list) co_await seconds(kBetweenDialogs);
    if (given->limited_prize_list) co_await ShowReward(TutorialReward::Type::Limited, given->limited_prize_list);
    for (int i = 0; i < given->prize_dialog_list.size(); ++i) {
        co_await seconds(kBetweenDialogs);
        co_await Answered([&](const Callback<>& closed) {
            auto reward = New<ItemGetMulti::Builder>();
            reward->mId = i;
            reward->mPrizeDialog = given->prize_dialog_list[i];
            reward->mOnCloseClickedCb = closed;
            reward->AddScene();
        });
    }
}

void toTitle(int) { New<Title::Builder>()->ChangeSceneNoReturn(); }

Routine EndTutorial(Scene& home) {
    co_await WaitTap(kAutoStep);
    co_await home.PlayHomeDrama(Manager::GetSkit(TheEnd));
    auto clear = co_await home.Job(TutorialV3PlayClearRequest::Create(), {.onLogicError = toTitle});
    if (clear->drama_play_phase_list) Context::SetDramaPlayPhase(clear->drama_play_phase_list);
    co_await ShowRewards(clear);
    co_await WaitTap(kAutoStep);
    Manager::StepNext();
}

Routine EndSecondTutorial(Scene& home) {
    using namespace HttpRequest::ZIzavTutorial;
    co_await WaitTap(kAutoStep);
    co_await home.PlayHomeDrama(ZIzav::Manager::GetSkit(SecondEnd));

    // Unlike the first tutorial, this one gives nothing, and so it doesn't wait for the reply.
    home.AddIndependentJob(ZIzavTutorialPlayClearRequest::Create(),
        [](auto reply) { Context::SetZIzavDramaPlayPhase(reply->zizav_drama_play_phase_list); });
    co_await WaitTap(kAutoStep);
    ZIzav::Manager::NextSubState();
}

Routine ToFacility(Scene& home, Ref<HttpRequest::SSvSkitInfo> story, Header::Facilities facility) {
    co_await StepFlow::WaitByTimer(kBeforeStory);
    co_await home.PlayHomeDrama(story);
    co_await LeadTo(facility);
}

}  // namespace

Routine Scene::Tutorial() {
    if (Manager::IsTutorial()) {
        if (Manager::IsTutorialChapter(Manager::Tutorial_Finish)) return EndTutorial(*this);
        return ToFacility(*this, Manager::GetSkit(BeforeScout), Header::Scout);
    }

    // The second career's tutorial leads home twice.
    if (ZIzav::Manager::CurrentState() == ZIzav::Manager::Home_2) return EndSecondTutorial(*this);
    return ToFacility(*this, ZIzav::Manager::GetSkit(SecondBeforeStaff), Header::HumanAffair);
}

}  // namespace Palvo::Scenes::HomeTop
