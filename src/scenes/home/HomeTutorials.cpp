// What leads a new user through the home screen: to the first scout, and out of the tutorial.
#include "api/GameDef.h"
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
using PALVO::Server::Define::GameDef;
using DaskExtensions::Answered, StepFlow::WaitTap;

namespace {

enum Phase { BeforeScout = 8, TheEnd = 12, SecondBeforeStaff = 5, SecondEnd = 9 };
constexpr float kBeforeStory = 1.2f, kAutoStep = .7f, kBetweenDialogs = .5f;

// The tab itself leads on, and nothing else can be tapped. The pointer goes by the tap, which ends home and this.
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

Routine Leave(Scene& home) {
    co_await WaitTap(kAutoStep);
    co_await home.PlayHomeDrama(Manager::GetSkit(TheEnd));
    auto clear = co_await home.Job(TutorialV3PlayClearRequest::Create(), {.onLogicError = toTitle});
    if (clear->drama_play_phase_list) Context::SetDramaPlayPhase(clear->drama_play_phase_list);
    co_await ShowRewards(clear);
    co_await WaitTap(kAutoStep);
    Manager::StepNext();
}

Routine LeaveSecond(Scene& home) {
    using namespace HttpRequest::ZIzavTutorial;
    co_await WaitTap(kAutoStep);
    co_await home.PlayHomeDrama(ZIzav::Manager::GetSkit(SecondEnd));
    home.AddIndependentJob(ZIzavTutorialPlayClearRequest::Create(),
        [](auto reply) { Context::SetZIzavDramaPlayPhase(reply->zizav_drama_play_phase_list); });
    co_await WaitTap(kAutoStep);
    ZIzav::Manager::NextSubState();
}

// The story after the first match begins with how that has ended, and who has scored.
Ref<HttpRequest::SSvSkitInfo> withOutcome(const Ref<HttpRequest::SSvSkitInfo>& story) {
    constexpr int kOutcome = 900, kScorers = 901;  // messages of our own
    auto match = std::exchange(Manager::mFirstMatch, nullptr);
    if (!match || !story) return story;

    int lead = match->ownGoals - match->rivalGoals;
    const char* outcome = lead > 0 ? "first_match_won" : lead < 0 ? "first_match_lost" : "first_match_drawn";
    auto told = clone(story);

    String lines = lead > 0 ? "POSE 1001 13\n" : "";  // she cheers
    auto say = [&](int id, const String& words) {
        auto message = New<HttpRequest::SSvSkitMessage>();
        message->id = id;
        message->body = words;
        told->message_list = told->message_list.copy();
        told->message_list.add(message);
        lines += Format::text("MSG {0} 0 0 0 {1}\n", int(GameDef::SKIT_ROLL_SECRETARY), id);
    };

    say(kOutcome, T(outcome, match->ownGoals, match->rivalGoals));
    if (!match->scorers.empty()) say(kScorers, T("first_match_scorers", String::join(T("first_match_between"), match->scorers)));
    told->body = lines + told->body;
    return told;
}

Routine ToFacility(Scene& home, Ref<HttpRequest::SSvSkitInfo> story, Header::Facilities facility) {
    co_await StepFlow::WaitByTimer(kBeforeStory);
    co_await home.PlayHomeDrama(story);
    co_await LeadTo(facility);
}

}  // namespace

Routine Scene::Tutorial() {
    if (Manager::IsTutorial())
        return Manager::IsTutorialChapter(Manager::Tutorial_Finish)
                   ? Leave(*this)
                   : ToFacility(*this, withOutcome(Manager::GetSkit(BeforeScout)), Header::Scout);
    return ZIzav::Manager::CurrentState() == ZIzav::Manager::Home_2
               ? LeaveSecond(*this)
               : ToFacility(*this, ZIzav::Manager::GetSkit(SecondBeforeStaff), Header::HumanAffair);
}

}  // namespace Palvo::Scenes::HomeTop
