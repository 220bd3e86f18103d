// The way into the cup event: how long it lasts, and where the user stands.
#include "api/EventPvpCup.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/open/CupEvent.h"
#include "model/open/Pvp.h"
#include "scenes/cupevent/PointCell.h"
#include "scenes/event/EventHead.h"
#include "shell/Guide.h"
#include "shell/Webview.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "shell/skit/Director.h"
#include "shell/skit/PointFor.h"
#include "ui/PickUp.h"

namespace Palvo::Scenes::EventCCT::Top {
namespace {

using namespace HttpRequest::EventPvpCup;
using Palvo::Base::Drama::Director;
using PALVO::Server::Define::GameDef;

constexpr float kPointingTime = 2;  // seconds

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::EventHead, mHead, top);
    ELEMENT(Standings, mStandings);
    ELEMENT(Button, mRankingBtn, text("event_cct_top_btn_rank"), tile, icon("list-ol"), bottom);
    ELEMENT(Button, mRewardBtn, text("event_cct_top_btn_reward"), tile, icon("gift"), bottom);
    ELEMENT(Button, mBonusBtn, text("event_cct_top_bonus"), tile, icon("star"), bottom);
    ELEMENT(Button, mHelpBtn, text("event_cct_top_play_info"), tile, icon("question-circle"), bottom);
    ELEMENT(Button, mMatchBtn, text("event_cct_top_next"), bottom, span(1), filled);
};

// Load() fetches the state of the event, and Show() fills the page from it. Then either a guide
// plays or the list of bonuses opens if it is due. Two flags steer that list: mIsBonusDue lives
// with this scene and is used up once, while mIsBonusWinVisible lives in the builder and so
// outlasts the scene.
class Scene : public Screen<Builder, View> {
    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);  // each match leads here anew, which must not lengthen the way back
        // Show() and OnClickMatch() read the reply without a test, so neither may run before it
        // has come.
        AddJob(EventPvpCupTopRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        auto& top = *mResponseCache;
        int64_t secondsLeft = Context::GetTimeEstimate(int64_t(top.end_tm));
        // Less than one whole second counts as over, and the standings are told so.
        bool isOver = secondsLeft < 1;
        mView->mHead->SetBanner(top.banner);
        // The last argument takes the match button away when the countdown ends, for a user who is
        // still on the page then.
        mView->mHead->mEndTime->StartCountDown(secondsLeft, T("event_cct_top_end_time_start") + "[time]",
            T("event_cct_top_end_time"), bind(this, &Scene::MatchBtnHide));
        mView->mStandings->Show(top.rank_point, {top.day_id, int64_t(top.day_end_tm), isOver});

        mView->mMatchBtn->onClick = bind(this, &Scene::OnClickMatch);
        mView->mRankingBtn->onClick = opens<Ranking::Top::Builder>();
        mView->mRewardBtn->onClick = opens<Reward::Builder>();
        mView->mBonusBtn->onClick = bind(this, &Scene::OnClickBonus);
        mView->mHelpBtn->onClick = [] {
            bool hasPage = Webview::ShowHelp(GameDef::MISC_HELP_URL_TYPE_EVENT_PVP_CUP_HOW_TO_PLAY);
            // The general help page, for when the event has none of its own.
            if (!hasPage) Webview::Show(Palvo::Base::ConstUrl::s_HELP_URL);
        };

        // On the first visit, and when the user has left by the list of bonuses and comes back.
        mIsBonusDue = top.is_first > 0 || mBuilder->mIsBonusWinVisible;

        // With a guide, the list of bonuses opens in OnResumeScene(), when the guide has closed.
        if (!top.guide || !top.guide->skit) return OpenDueBonus();
        // Highlighting takes time, so it runs as a routine of the view, and the guide's callback
        // returns at once.
        auto highlight =
            bind(this, [this](Director& director, int id) { mView->StartRoutine(ShowGuideHighlight(&director, id)); });
        mView->StartRoutine(PlayGuide(top.guide, highlight));
    }

    void OnResumeScene() override { OpenDueBonus(); }

    void OpenDueBonus() {
        // The flag is cleared before the list opens. Show() and each later OnResumeScene() both
        // come through here, and without this the list would open again whenever the user returns
        // to the page.
        bool isBonusDue = std::exchange(mIsBonusDue, false);
        if (isBonusDue) OnClickBonus();
    }

    // Points at the button that the guide is talking about. Director and pointer are held by
    // handles and tested after the wait, since either may be gone when it ends.
    Routine ShowGuideHighlight(Handle<Director> director, int id) {
        bool isBonus = id == GameDef::SKIT_CL_FLAG_EVENT_PVP_CUP_MENU_BONUS_POINT;
        if (isBonus || id == GameDef::SKIT_CL_FLAG_EVENT_PVP_CUP_MENU_HOW_TO_PLAY) {
            using Util::UI::IndicaterPos;
            auto& button = isBonus ? mView->mBonusBtn : mView->mHelpBtn;
            auto corner = isBonus ? IndicaterPos::TOP_RIGHT : IndicaterPos::TOP_LEFT;
            Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*button.node(), corner);
            co_await seconds(kPointingTime);
            if (pointer) pointer->Release();
        } else Palvo::Base::Drama::LogUnknownRequest(id);
        // Reported for an unknown id too, so that the guide gets its answer in every case.
        if (director) director->CLRequestDone();
    }

    void MatchBtnHide() { mView->mMatchBtn->SetActive(false); }

    void OnClickMatch() {
        // The server decides whether the user picks an opponent first. If not, he goes to the
        // match page that is shared with other modes, which must learn its mode before the scene
        // changes.
        if (mResponseCache->can_select_opponent) return New<OpponentSelect::Builder>()->ChangeScene();
        auto next = New<PvPMatchTop::Builder>();
        next->mSceneMode = Shared::Match::SceneMode::PvPEventCCT;
        next->ChangeScene();
    }

    void OnClickBonus() {
        // Set before the list opens and cleared only when it closes. If the user goes on from the
        // list to another scene, the flag stays true, and the next Show() with this builder opens
        // the list again.
        mBuilder->mIsBonusWinVisible = true;
        auto list = New<BonusConfirmDialog::Builder>();
        // Holds the builder rather than the scene, so the callback doesn't depend on the scene
        // being alive.
        list->mWinCloseCb = unbound([top = mBuilder] { top->mIsBonusWinVisible = false; });
        list->AddScene();
    }

    // The automatic flow taps the same button as the user, and so takes the same way through
    // OnClickMatch().
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mMatchBtn); }

    Ref<EventPvpCupTopResponse> mResponseCache;
    // Set in Show() and used up by OpenDueBonus(). While a guide plays, it carries the decision
    // over to OnResumeScene().
    bool mIsBonusDue = false;
};

SCREEN("Prefabs/EventCCT/cct_top", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::Top
