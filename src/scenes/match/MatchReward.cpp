// What a match has brought: people in the stadium, their money, and prizes.
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "model/AutoScheduling.h"
#include "model/IconTag.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/ResultFlow.h"
#include "shell/Guide.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchRewardList.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/CellParts2Steps.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::MatchReward {
namespace {

using namespace HttpRequest;
using AutoScheduling::AutoStatus;
using PALVO::Server::Define::GameDef;
using enum SceneMode;

constexpr float kBeforeCounting = .75f;  // seconds until the income is added to the money in the header

struct Audience : Component {
    ELEMENT(Label, mTitle, text("league_reward_section_audience_title"));
    ELEMENT(Label, mVisitorText);
    ELEMENT(Label, mStadiumCapacityText);
};

struct Income : Component {
    ELEMENT(Label, mTitle, text("league_reward_section_income_title"));
    ELEMENT(Label, mIncomeText);
    ELEMENT(Label, mIncomeItemsTitle, text("league_reward_income_items_title"), note);
    ELEMENT(CellParts2Steps, mTicketIncome, span(.5f));
    ELEMENT(CellParts2Steps, mTenantIncome, span(.5f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mResultInfoTitle, text("league_reward_reward_info"));
    ELEMENT(Label, mTitleText);
    ELEMENT(Shared::MatchRewardStage, mRewardList);
    ELEMENT(Audience, mAudienceRect);
    ELEMENT(Income, mIncomeRect);
    ELEMENT(Button, mNextButtonObj, text("common_next"), filled);

    Callback<> onSeen;
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        onSeen();
    }
};

class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }
    const SSvMatchResultPrize& prize() const { return *model().matchPrize; }

    void Load() override { AddJobLoadSe(AbName::SE::MatchResult); }

    void Show() override {
        mView->mTitleText->SetText(Shared::MatchUtil::GetMatchName(model()));
        mView->mRewardList->SetTitle(T("league_reward_got_item_title"));
        mView->mRewardList->Show(model().matchPrize);
        ShowIncome();
        mView->mNextButtonObj->onClick = bind(this, &Scene::Close);
        mView->onSeen = bind(this, &Scene::Celebrate);
        if (!model().TrialTowerFirstReward.empty()) ShowFirstReward();

        // While the league goes on by itself, it doesn't stop for a guide.
        auto guide = model().GetGameGuilde(Builder::kSceneId);
        if (!guide || AutoScheduling::GetAutoStatus() == AutoStatus::KLD_LEAGUE) return;
        model().ClearGameGuilde(Builder::kSceneId);
        mView->StartRoutine(PlayGuide(guide, bind(this, &Scene::OnCLRequest)));
    }

    // Only home matches of the league bring money, and tell how full the stadium was.
    void ShowIncome() {
        namespace IconTag = Shared::IconTag;
        bool hasAudience = model().sceneMode != EventTrialTower;
        bool isCupEvent = model().sceneMode == PvPEventCCT;
        bool isPaid = prize().is_gain_audience_price == 1 && model().gameEvent == GameEvent::League;
        mView->mAudienceRect->SetActive(hasAudience);
        mView->mIncomeRect->SetActive(hasAudience);

        bool hasSeats = prize().audience_max > 0;
        int percentFull = hasSeats ? int(float(prize().audience_num) / float(prize().audience_max) * 100) : 0;
        mView->mAudienceRect->mVisitorText->SetText(T("league_reward_audience_num", LocalizedNumberFormat(prize().audience_num)));
        mView->mAudienceRect->mStadiumCapacityText->SetText(
            isPaid ? T("league_reward_stadium_capacity", percentFull) : String(""));

        mIncome = isPaid ? prize().audience_price + prize().tenant_price : 0;
        String coinIcon = IconTag::Get(IsSecondMode(model().sceneMode) ? IconTag::Type::z_money : IconTag::Type::coin);
        String noIncome = T(isCupEvent ? "event_cct_match_reward_no_income" : "league_reward_no_income");
        mView->mIncomeRect->mIncomeText->SetText(isPaid ? coinIcon + " " + LocalizedNumberFormat(mIncome) : noIncome);

        String tickets = isPaid ? LocalizedNumberFormat(prize().audience_price) : String("-");
        String tenants = isPaid ? LocalizedNumberFormat(prize().tenant_price) : String("-");
        mView->mIncomeRect->mTicketIncome->UpdateView(T("league_reward_ticket_income_title"), tickets);
        mView->mIncomeRect->mTenantIncome->UpdateView(T("league_reward_tenant_income_title"), tenants);
    }

    void ShowFirstReward() {
        auto first = New<MatchDialog::Builder>();
        first->mItemList = model().TrialTowerFirstReward;
        first->mDialobType = MatchDialog::GetTxtID::CHAMPION_ROAD;
        first->AddScene();
    }

    // Unwraps the prizes for a win, or else lets the header count the income up. The next screen shows the new sum in any case.
    void Celebrate() {
        if (!prize().win_prize_list.empty()) mView->mRewardList->AnimeInItemIconWin();
        else if (mIncome > 0)
            mView->StartRoutine(DaskExtensions::After(
                *mView, seconds(kBeforeCounting), unbound([income = mIncome] { Util::Resource::AddCoinAnim(income); })));
        MatchResult::ShowWears(mBuilder->mModel);  // gear that the match has brought has a window of its own
    }

    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        Node* place = nullptr;  // without one, the guide goes on at once
        if (request == GameDef::SKIT_CL_FLAG_REWARD_INCOME) place = &mView->mIncomeRect->node();
        else if (request == GameDef::SKIT_CL_FLAG_REWARD_ITEM) place = &mView->mRewardList->node();
        else Palvo::Base::Drama::LogUnknownRequest(request);
        Palvo::Base::Drama::PointFor(director, place);
    }

    // The button "next" and the back key both call this. The match is over, so they lead on, once all prizes are unwrapped.
    void OnBack2PreviousScene() override {
        mView->mRewardList->HandleNextScene(bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }));
    }

    Routine CoAutoScheduling() override {
        constexpr int kWon = 1;
        AutoStatus run = AutoScheduling::GetAutoStatus();
        if (run == AutoStatus::TRIAL_TOWER_PROGRESS && model().matchResult != kWon)
            co_return AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::TRIAL_TOWER_PROGRESS_MATCH_LOSE);

        // The other runs don't lead through this page.
        bool goesOn =
            run == AutoStatus::KLD_LEAGUE || run == AutoStatus::TOWER_PROGRESS || run == AutoStatus::TRIAL_TOWER_PROGRESS;
        if (!goesOn) co_return;
        co_await until([this] { return mView->mRewardList->CanAutoClickNext(); });
        co_await AutoScheduling::Tap(mView->mNextButtonObj);
    }

    int mIncome = 0;
};

SCREEN("Prefabs/Match/match_reward", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchReward
