// The arena: the user's points between the borders of his division, and the way to the next match.
#include "api/Club.h"
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/features/Models.h"
#include "model/open/Dialog.h"
#include "model/open/Pvp.h"
#include "model/open/Strategy.h"
#include "scenes/pvp/Panels.h"
#include "scenes/pvp/Refill.h"
#include "scenes/pvp/TimedScreen.h"
#include "shell/auto/Flow.h"
#include "ui/AbName.h"
#include "ui/Buttons.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::MatchPvP::Arena::Top {
namespace {

using namespace HttpRequest::PvPArena;
using AutoScheduling::AutoStatus;

// Relegation, safety and promotion side by side, and an arrow where the user is.
struct PointGauge : Component, OwnLook {
    static constexpr float kZone = .25f;  // the share of the width that relegation has, and promotion too
    ELEMENT(Image, mPtArrowRt);
    ELEMENT(Label, mDownBorderPtTxt);
    ELEMENT(Label, mUpBorderPtTxt);

    void Dress() override;

    void Show(int points, int down, int up) {
        mDownBorderPtTxt->SetText(T("pvp_common_arena_point", down));
        mUpBorderPtTxt->SetText(T("pvp_common_arena_point", up));
        auto share = [](int part, int whole) { return std::clamp(Div(part, float(whole)), 0.f, 1.f); };
        // Points have no limit, but the gauge has an end: so many points above the upper border, the arrow stops there.
        int pointsToTheEnd = up + 3 * (up - down);

        float at = 0;  // the place of the arrow, as a share of the width
        if (points < down) at = kZone * share(points, down);
        else if (points < up) at = kZone + (1 - 2 * kZone) * share(points - down, up - down);
        else at = 1 - kZone + kZone * share(points - up, pointsToTheEnd);
        engine::kit::pin(*mPtArrowRt.node(), {at, .84f}, {48, 48});
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(EventBanner, mEvent, top);
    ELEMENT(Standing, mStanding);
    ELEMENT(PointGauge, mPtGaugeRt);
    ELEMENT(Node, mMatchNumGo);
    ELEMENT(Label, mMatchNumLblTxt, text("arena_top_regular_match_num_label"), in(mMatchNumGo));
    ELEMENT(Label, mMatchNumValTxt, in(mMatchNumGo));
    ELEMENT(Button, mRewardBtn, text("arena_top_reward_label"), icon("gift"), entry, body);
    ELEMENT(Button, mRankingRewardBtnPi, text("arena_top_ranking_reward_label"), icon("list-ol"), entry, body);
    ELEMENT(BattlePoint, mBpInfoPi, bottom, span(1));
    ELEMENT(Button, mAutoSettingBtn, text("arena_top_auto_setting"), bottom, span(.22f));
    ELEMENT(Shared::PricedButton, mAutoMatchBtn, bottom, span(.36f));
    ELEMENT(Shared::PricedButton, mMatchBtn, text("arena_top_battle_label"), bottom, span(.42f), filled);
};

class Scene : public TimedScreen<Builder, View> {
    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);  // each match leads here anew, which must not lengthen the way back
        AddJobLoadBgmNPlay(AbName::BGM::PvP);
        AddJob(PvPArenaTopRequest::Create(), [this](auto reply) { mModel = New<ArenaModel>(reply); });
    }

    void Show() override {
        mModel->Observers += bind(this, &Scene::ShowUI);

        mView->mRewardBtn->onClick = bind(this, &Scene::OnClickReward);
        mView->mRankingRewardBtnPi->onClick = unbound([eventId = arena().event_id] {
            auto ranking = New<ArenaEventRankingInfo::Builder>();
            ranking->event_id = eventId;
            ranking->ChangeScene();
        });

        mView->mMatchBtn->onClick = bind(this, &Scene::OnClickMatch);
        mView->mAutoSettingBtn->onClick = [] {
            auto settings = New<TowerAutoSetting::Builder>();  // arenas share the tower's window
            settings->mSceneMode = Shared::Match::SceneMode::PvPArena;
            settings->AddScene();
        };

        ShowUI();

        // The server says once that auto-progress can be used from now on.
        if (top().auto_info && top().auto_info->is_release_dialog)
            Dialog::ArgumentType4(top().auto_info->release_msg)->AddScene();
    }

    Routine Reload() override { mModel->SetResponse(co_await Job(PvPArenaTopRequest::Create())); }

    PvPArenaTopResponse& top() const { return *mModel->Data; }
    SSvPvPArenaInfo& arena() const { return *top().arena_info; }

    void ShowUI() {
        bool isEvent = arena().event_id != 0;
        mView->mEvent->Show(arena(), RefreshCallback());

        // The streak of wins stands in the place of the matches that remain.
        mView->mStanding->Show(arena());
        mView->mStanding->mRemainTxt->SetActive(top().chain_win_num >= 1);
        mView->mStanding->mRemainTxt->SetText(T("arena_top_chain_win_num", top().chain_win_num));

        mView->mPtGaugeRt->SetActive(!isEvent);
        mView->mPtGaugeRt->Show(arena().arena_point, top().arena_point_down, top().arena_point_up);
        mView->mMatchNumGo->SetActive(!isEvent);
        int remain = top().need_match_remain;  // the matches that the user still has to play in this term
        mView->mMatchNumValTxt->SetText(T(remain > 0 ? "arena_top_remain_match_num" : "arena_top_complete", remain));

        mView->mRewardBtn->SetActive(!isEvent);
        mView->mRankingRewardBtnPi->SetActive(isEvent);
        mView->mBpInfoPi->Show(arena(), bind(this, &Scene::OnClickRecoverBp), RefreshCallback());

        String cost = Dialog::IconTag(Dialog::Resource::BP) + LocalizedNumberFormat4Cost(top().need_match_en);
        bool isEnableAuto = top().auto_info && top().auto_info->enable_auto;
        mView->mMatchBtn->SetPrice(cost);
        mView->mAutoMatchBtn->SetText(T("auto_common_kld_league"));  // "Auto-progress", as for the league
        mView->mAutoMatchBtn->SetPrice(isEnableAuto ? cost : String(""));
        if (isEnableAuto) mView->mAutoMatchBtn->Open(bind(this, &Scene::OnClickAutoMatch));
        else mView->mAutoMatchBtn->Lock(top().auto_info ? top().auto_info->disabled_msg : String(""));
        mView->mAutoSettingBtn->SetInteractable(isEnableAuto);
    }

    void OnClickReward() {
        auto divisions = New<ArenaDivisionList::Builder>();
        divisions->mDivisionId = arena().arena_division;
        divisions->mDivisions = top().division_list;
        divisions->ChangeScene();
    }

    // ---- Matches, and what they cost

    bool canPay() const { return arena().arena_en >= top().need_match_en; }
    int refillsLeft() const { return arena().en_recovery_limit_num - arena().en_recovery_num; }
    // Whether the user lets auto-progress refill his battle points.
    static bool refillsItself() {
        return AutoScheduling::Get(AutoStatus::EVENT_ARENA, AutoScheduling::Option::RecoveryPoint) == 1;
    }

    void OnClickMatch() {
        if (canPay()) return New<PvPMatchTop::Builder>()->ChangeScene();
        bool isAuto = AutoScheduling::GetAutoStatus() != AutoStatus::DISABLE;
        if (isAuto && !refillsItself()) return AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::LACT_BP_ARENA);
        OfferRefill();
    }

    void OfferRefill() { QuickDialog2Btn(T("en_dialog_ask_recovery_bp2"), bind(this, &Scene::OnClickRecoverBp)); }
    void OnClickRecoverBp() { RecoverBp(*this, top().arena_info, bind(this, &Scene::ShowUI)); }

    // ---- Match after match by itself

    void OnClickAutoMatch() {
        if (refillsItself() || canPay()) ShowConfirmDialog(refillsItself());
        else if (refillsLeft() > 0) OfferRefill();
        else QuickDialog(T("en_dialog_maximum_recovery"));
    }

    void ShowConfirmDialog(bool withRefills) {
        int coins = Context::GetResourceInfo()->coin;
        int price = arena().need_recovery_coin;
        int refills = withRefills && price > 0 ? std::min(refillsLeft(), coins / price) : 0;
        int refillsShown = refills ? refills : refillsLeft();  // who can't pay any sees what all of them would cost
        int coinsNeeded = withRefills ? refillsShown * price : 0;
        // There are points to play with, but no more can be bought afterwards.
        bool lacksCoins = withRefills && refillsLeft() > 0 && arena().arena_en > 0 && coins < price;

        // The matches go on until all battle points are gone, also those that are refilled.
        int points = arena().arena_en + refills * arena().arena_en_max;
        Array<Dialog::Cost> costs = {{.resource = Dialog::Resource::BP, .required = points, .owned = arena().arena_en}};
        if (coinsNeeded)
            costs.insert(0, {.resource = Dialog::Resource::Coin, .required = coinsNeeded, .owned = coins, .turnRed = true});

        Array<String> lines = {T("auto_arena_start_head"), withRefills ? T("auto_arena_start_setting_auto_recovery") : String(),
            T(lacksCoins ? "auto_arena_start_cost_lack_of_coin" : "auto_arena_start_cost_normal")};
        Dialog::Closed answered = bind(this, [this](Dialog::Index button) {
            if (button == Dialog::Index::Ok) StartAuto();
        });
        auto question = Dialog::ArgumentType22(top().auto_info->info_msg, costs, answered, lines);
        question->isCostNum = true;  // writes the costs as what goes away: -500
        question->AddScene();
    }

    void StartAuto() {
        // If auto-progress refills the points itself, OnClickAutoMatch() hasn't checked this.
        if (!canPay() && refillsLeft() <= 0) return QuickDialog(T("en_dialog_maximum_recovery"));
        if (!canPay() && Context::GetResourceInfo()->coin < arena().need_recovery_coin)
            return QuickDialog(T("en_dialog_deficient_coin_with_bp"));
        AutoScheduling::EnableAutoScheduling(AutoStatus::EVENT_ARENA);
        StartAutoStep();
    }

    Routine CoAutoScheduling() override {
        co_await AutoScheduling::Tap(mView->mMatchBtn);
        if (canPay()) co_return;
        co_await AutoScheduling::AcceptMessage();  // whether to refill
        co_await AutoScheduling::AcceptMessage();  // whether to pay so many coins for it
        co_await AutoScheduling::Tap(mView->mMatchBtn);
    }

    Ref<ArenaModel> mModel;
};

// ---- Looks

void PointGauge::Dress() {
    using namespace engine::kit;
    plate(node());
    room(node(), {.height = 116, .minHeight = 116, .growX = 1});
    Node& track = stretched(node(), "Track", kMargin);
    auto zone = [&](float from, float to, Color color) {
        Node& part = plate(box(track, "Zone"), color, 6);
        part.SetAnchorMin({from, .38f});
        part.SetAnchorMax({to, .62f});
        part.SetSizeDelta({-4, 0});
    };
    zone(0, kZone, kBadOnDark);
    zone(kZone, 1 - kZone, kSoft);
    zone(1 - kZone, 1, kGoodOnDark);

    put(track, mPtArrowRt, mDownBorderPtTxt, mUpBorderPtTxt);
    paint(*mPtArrowRt.node(), kNothing, {.icon = "caret-down", .iconShare = 1, .iconColor = kGold});
    say(mDownBorderPtTxt, 24, kBadOnDark);
    say(mUpBorderPtTxt, 24, kGoodOnDark);
    pin(*mDownBorderPtTxt.node(), {kZone, .06f}, {200, 34});
    pin(*mUpBorderPtTxt.node(), {1 - kZone, .06f}, {200, 34});
}

SCREEN("Prefabs/MatchPvP/pvp_arena_top")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::Arena::Top
