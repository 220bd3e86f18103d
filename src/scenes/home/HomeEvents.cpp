// What may be due when one comes home. It is shown one after the other, and meanwhile nobody can tap the home screen.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "api/User.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/LoginStamps.h"
#include "model/ext/Prizes.h"
#include "model/ext/Records.h"
#include "model/open/Dialog.h"
#include "model/open/Event.h"
#include "model/open/GlobalMenu.h"
#include "model/open/HumanRsrc.h"
#include "model/open/Items.h"
#include "model/open/Mission.h"
#include "model/open/Shop.h"
#include "model/open/Start.h"
#include "scenes/home/EventMenu.h"
#include "scenes/home/HomeTop.h"
#include "shell/StepFlow.h"
#include "shell/Webview.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using Context::Flag, DaskExtensions::Answered, PALVO::Server::Define::GameDef;
using Closed = const Callback<>&;

namespace {

constexpr float kOpening = .01f, kBetweenDialogs = .5f, kBetweenBonuses = .25f, kGuideWait = .7f;

// The reply of a job. One that is refused ends the events: they come again next time.
template <class Reply>
using Given = std::shared_ptr<Ref<Reply>>;
template <class Reply>
Given<Reply> ask(Scene& home, const Ref<RORUR::Http::Request>& request) {
    auto given = std::make_shared<Ref<Reply>>();
    home.AddIndependentJob(request, [given](Ref<Reply> reply) { *given = reply; }, {.onError = [&home] { home.StopEvents(); }});
    return given;
}
template <class Reply>
engine::WaitFor reply(const Given<Reply>& given) {
    return until([given] { return bool(*given); });
}

Routine message(String text) {
    co_await Answered([&](Closed closed) { Scene::QuickDialog(text, closed); });
}

// ---- Login bonuses

Routine ExecLoginBonus(Scene& home) {
    auto stamps = ask<Home::LoginStampResponse>(home, Home::LoginStampRequest::Create());
    co_await reply(stamps);
    Context::SetBadgeInfo((*stamps)->menu_badge_list);
    home.UpdateBadges();
    if ((*stamps)->skit) co_await home.PlayHomeDrama((*stamps)->skit);
    for (auto& cards : LoginStampScreens((*stamps)->stamp_result_list)) {
        co_await Answered([&](Closed closed) {
            auto bonus = New<LoginBonus::New::Builder>();
            bonus->mStampResultList = cards;
            bonus->mIsSkipLoginRewardDetail = home.IsSkipLoginRewardDetail();
            bonus->mOnCloseClickedCb = closed;
            bonus->AddScene();
        });
        co_await seconds(kBetweenBonuses);
    }
    Context::SetFlag(Flag::LoginBonus, 0);
}

Routine ExecNews(Scene&) {
    co_await Answered([](Closed closed) { Webview::Show(Base::ConstUrl::s_NOTICE_URL(), closed); });
    Context::SetFlag(Flag::Notification, 0);
}

// ---- Missions

void showReward(const SSvMission& mission, const Home::MissionGetPrizeResponse& prize, bool isAuto, Closed closed) {
    String title = prize.dialog_title.empty() ? T("home_mission_reward_recipt_dialog_context") : prize.dialog_title;
    if (prize.dialog_type == GameDef::MISSION_PRIZE_DIALOG_TYPE_ONLY_ITEM_WITH_TUTO_MSG) {
        auto reward = New<TutorialReward::Builder>();
        reward->mType = TutorialReward::Type::Drama;
        reward->mPrizeDialog_list = mission.prize_list;
        reward->mOrigenItemInfoText = GetTutorialInfo(mission.prize_list);
        reward->mUpdateTitle = title;
        reward->mBtnEndCb = closed;
        return reward->AddScene();
    }
    auto reward = New<ItemGetMulti::Builder>();
    reward->mPrizeDialog = New<SSvPrizeDialog>();
    reward->mPrizeDialog->name = title;
    reward->mPrizeDialog->cell_list = mission.prize_list;
    reward->mIsAuto = isAuto;
    reward->mOnCloseClickedCb = closed;
    reward->AddScene();
}

// The next one may be done as well.
Routine ExecMissionClear(Scene& home) {
    auto& missions = home.GetResponseCache().mission_list;
    while (IsCleard(missions, 0)) {
        Ref<SSvMission> mission = missions[0];
        home.getView().mSpeech->AnimOut();
        if (mission->skit_clear) co_await home.PlayHomeDrama(mission->skit_clear);
        auto prize = ask<Home::MissionGetPrizeResponse>(home, Home::MissionGetPrizeRequest::Create(mission->id));
        co_await reply(prize);
        co_await Answered([&](Closed closed) { showReward(*mission, **prize, closed); });
        ApplyReply(**prize, Money::Counted);
        copySameFields(**prize, home.GetResponseCache());
        home.UpdateSpeech();
    }
}

// ---- Notices, and where their buttons lead

void toTitle() { New<Title::Builder>()->ChangeSceneNoReturn(); }

// The server hears once that it was read, whichever way it is left.
template <class Window>
Routine notice(Scene& home, Ref<Window> window, Ref<RORUR::Http::Request> (*read)(const Window&), Callback<> destination) {
    auto isRead = std::make_shared<bool>();
    auto tell = [&home, window = window.get(), read, isRead](const Callback<>& then) {
        if (std::exchange(*isRead, true)) return then();
        home.AddIndependentJob(read(*window), [then] { then(); }, {.onLogicError = [](int) { toTitle(); }});
    };
    co_await seconds(kBetweenDialogs);
    if (destination) window->mOnOkClickedNextSceneCb = bind(&home, [tell, destination] { tell(destination); });
    co_await Answered([&](Closed closed) {
        window->mOnCloseClickedCb = closed;
        window->AddScene();
    });
    co_await Answered([&](Closed told) { tell(told); });
}

}  // namespace
}
