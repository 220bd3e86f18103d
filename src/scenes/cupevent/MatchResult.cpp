// The result of one match of the cup event, and the points that it has brought.
#include "api/EventPvpCup.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "match/MatchConnection.h"
#include "model/ClWearData.h"
#include "model/ext/Numbers.h"
#include "model/ext/Wear.h"
#include "model/features/MatchModels.h"
#include "model/open/CupEvent.h"
#include "model/open/Match.h"
#include "model/open/Shop.h"
#include "scenes/cupevent/PointCell.h"
#include "scenes/cupevent/TournamentPoint.h"
#include "scenes/match/ResultFlow.h"
#include "scenes/match/ResultPanels.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EventCCT::MatchResult {
namespace {

using namespace HttpRequest;
namespace AnyResult = Scenes::MatchResult;  // what the results of all competitions share

// Shows what the match has brought: match points, tournament points, and the bonus rate with a
// button to its details. The two captions have fixed texts, while the two values and the bonus
// line stay without text until Scene::Show() sets them from the model.
struct Gains : Component, OwnLook {
    ELEMENT(Label, mMatchPointLblTxt, text("event_cct_match_match_pt_label"));
    ELEMENT(Label, mMatchPointValTxt);
    ELEMENT(Label, mTournamentPointLblTxt, text("event_cct_match_tournament_pt_label"));
    ELEMENT(Label, mTournamentPointValTxt);
    ELEMENT(Label, mBonusTxt);
    ELEMENT(Button, mBonusDetailBtn, text("event_cct_match_bonus_detail_btn"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(AnyResult::ResultStage, mStage, top);
    ELEMENT(Gains, mGains, body);
    ELEMENT(Standings, mStandings, body);
    // The spans are shares of a row. Four times .25 fills the first row, and .28 + .28 + .44 = 1
    // fills the second, so a button cannot be widened without taking the same share from its
    // neighbours.
    ELEMENT(Button, mReplayBtn, text("league_result_goal_replay"), bottom, span(.25f));
    ELEMENT(Button, mProgressBtn, text("league_result_match_progress"), bottom, span(.25f));
    ELEMENT(Button, mCommentaryBtn, text("league_result_report"), bottom, span(.25f));
    ELEMENT(Button, mEvaluationBtn, text("event_cct_match_evaluation_btn"), bottom, span(.25f));
    ELEMENT(Button, mTopBtn, text("event_cct_match_top_btn"), bottom, span(.28f));
    ELEMENT(Button, mNextBtn, text("event_cct_match_next_btn"), bottom, span(.28f));
    ELEMENT(Button, mMatchBtn, text("event_cct_match_match_btn"), bottom, span(.44f), filled);
};

// Load() requests the result unless the match already holds one, Show() fills the view from it,
// and StartActionNext() then opens the windows that are due, one after another. What has already
// been shown is noted in the builder and not here, so that coming back to this screen repeats
// neither the jingle nor a closed window.
class Scene : public Screen<Builder, View> {
    // The model belongs to the match that the builder holds. Load() takes a null as the sign that
    // the result has still to be fetched; Show(), the window tests and the button callbacks count
    // on its being there.
    const Ref<MatchResultModel>& model() const { return mBuilder->mMatch->mResultModel; }

    void Load() override {
        SetSceneBG(AbName::EventCCT::BG());
        // The music begins after the jingle.
        AddJob(AbName::BGM::MainFromClubHouse() + ".cue");
        AddJob(AbName::BGM::MainFromClubHouse() + ".wave");
        if (model()) {  // the user comes back from another screen
            // Show() reads this flag, so clearing it lets the music start at once and tells the
            // stage that this is not the first showing. The return also skips the sound of the
            // result and the request, so TakeMoney() is not called a second time.
            mBuilder->mJingleEnable = false;
            return;
        }
        AddJobLoadSe(AbName::SE::MatchResult);
        // The reply goes into the builder's match, where model() finds it from then on. This has
        // to be done before Show(), which dereferences the model at once.
        AddJob(EventPvpCup::EventPvpCupMatchResultRequest::Create(), [this](auto reply) {
            AnyResult::TakeResult(*mBuilder->mMatch, reply);
            TakeMoney(reply->event_pvp_cup_resource);
        });
    }

    void Show() override {
        const MatchResultModel& match = *model();
        // Reads the flag and clears it in one step. The first showing gets true and delays the
        // music by kJingleTime; a later one with the same builder gets false and a delay of 0.
        bool isFirst = std::exchange(mBuilder->mJingleEnable, false);
        mView->mStage->Show(match, isFirst);

        Gains& gains = *mView->mGains;
        gains.mMatchPointValTxt->SetText(T("event_cct_common_size_pt", LocalizedNumberFormat(match.cctMatchPoint)));
        gains.mTournamentPointValTxt->SetText(T("event_cct_common_size_pt", LocalizedNumberFormat(match.cctTournamentPoint)));
        gains.mBonusTxt->SetText(T("event_cct_common_bonus_pt", match.cctBonusRate));
        mView->mStandings->SetSeasonTitle(T("event_cct_match_term_all_label"));
        // isEventOver is not given and so stays false. The daily cell therefore depends on
        // cctDayId alone: with 0 it is hidden under the opening text, with another id it shows the
        // points and counts down to cctDayEndTm.
        mView->mStandings->Show(match.cctRankPointInfo, {.id = match.cctDayId, .end = int64_t(match.cctDayEndTm)});
        ShowButtons();

        PlayBgmAfter(isFirst ? AnyResult::kJingleTime : 0, AbName::BGM::MainFromClubHouse());
        StartActionNext();
    }

    // ---- The windows that come first

    // The builder remembers which windows have been closed.
    bool isMatchEndDue() const { return !mBuilder->mShowMatchDialog && model()->cctMatchDetail; }
    // An empty list is not due, so no empty window opens, and mItemGet then keeps its value.
    // CoAutoScheduling() waits on this same test, so a change here also changes when the automatic
    // play goes on.
    bool arePrizesDue() const { return !mBuilder->mItemGet && !model()->cctPointPrizeList.empty(); }

    // Opens at most one window per call, the end of the match before the prizes. If both are due,
    // the first call opens the match end, whose closing calls this again and opens the prizes. If
    // just the prizes are due, the first call opens them directly; if neither is, nothing happens.
    void StartActionNext() {
        if (isMatchEndDue()) ShowMatchEnd();
        else if (arePrizesDue()) ShowPrizes();
    }

    void ShowMatchEnd() {
        auto window = New<MatchEndDialog::Builder>();
        window->mEventResultInfo = model();
        window->mOnBackCb = bind(this, [this] {
            // The flag must be set before the next call. In the other order isMatchEndDue() would
            // still hold, and the same window would open again.
            mBuilder->mShowMatchDialog = true;
            StartActionNext();
        });
        window->AddScene();
    }

    void ShowPrizes() {
        auto window = New<ItemGetMultiAll::Builder>();
        window->mPrizeDialog = New<SSvPrizeDialog>();
        window->mPrizeDialog->name = T("event_cct_result_item_dialog");
        // The window takes its contents as a prize dialog from the server would carry them, so one
        // is put together here from the title and the prizes in the model. The wear among the
        // prizes comes from a list of its own and is converted separately.
        window->mPrizeDialog->cell_list = model()->cctPointPrizeList;
        window->mWearDataList = HttpRequest::parts_cl_wear_data_singlelist(model()->cctPointWearList);
        window->mPlaySe = false;
        window->mUseCloseBtn = true;
        window->mIsPlayerTouchable = window->mIsManagerTouchable = window->mIsWearTapDetail = true;
        // This is the last window of the chain, so closing it just notes that it has been seen.
        // That is also what lets the wait in CoAutoScheduling() end.
        window->mOnBackCb = bind(this, [this] { mBuilder->mItemGet = true; });
        window->AddScene();
    }

    // ---- Where it leads

    void ShowButtons() {
        mView->mGains->mBonusDetailBtn->onClick = bind(this, [this] {
            auto window = New<PointDetailDialog::Builder>();
            // The dialog makes no request of its own: it shows the categories that came with the
            // result.
            window->mBonusPointList = model()->cctPointBonusCategoryList;
            window->AddScene();
        });

        mView->mProgressBtn->onClick = bind(this, [this] {
            auto progress = New<PvPMatchResult::Builder>();  // for this event, the page with the details of a result
            // Passes the whole match on, whereas the evaluation below needs no more than the
            // model.
            progress->mMatch = mBuilder->mMatch;
            progress->ChangeScene();
        });

        mView->mEvaluationBtn->onClick = bind(this, [this] {
            auto ratings = New<MatchDetail::Builder>();
            ratings->mModel = model();
            ratings->ChangeScene();
        });

        mView->mReplayBtn->onClick = bind(this, [this] { AnyResult::ReplayGoals(mBuilder->mMatch); });
        // Without commentaries there is nothing to read, so the button is hidden. The list is
        // static data of MatchConnection and is looked at here, when the buttons are set up, not
        // at the tap.
        mView->mCommentaryBtn->SetActive(!MatchConnection::s_commentaries.empty());
        mView->mCommentaryBtn->onClick =
            bind(this, [this] { mView->StartRoutine(AnyResult::NavigateToCommentarySummary(mBuilder->mMatch)); });

        // Uses nothing of the scene, so it needs no bind() as its neighbours do.
        mView->mTopBtn->onClick = [] { New<Top::Builder>()->ChangeSceneNoReturn(); };
        mView->mMatchBtn->onClick = bind(this, &Scene::OnClickMatch);
        mView->mNextBtn->onClick = bind(this, [this] {  // to the rewards
            // The next screens can't show the replay. After the other buttons, the home screen or the next match drops it.
            MatchConnection::ClearCacheOnly();
            Shared::MatchUtil::ChangeNextScene(*this, model());
        });
    }

    // Leads past the rewards to the next match.
    void OnClickMatch() {
        // The opponent of a second leg is settled, so no way may lead back to the choice.
        if (model()->canSelectOpponent == 0) Util::SceneStack::AggregationLoop(OpponentSelect::Builder::kSceneId);
        // By now the way back has been shortened if canSelectOpponent is 0. With another value it
        // is left alone, and the choice of opponents stays within reach.
        Shared::MatchUtil::SkipResult(*this, model());
        AutoScheduling::EnableDisplayPrizes(AutoScheduling::RewardMatch);  // for the list at the end of a run
    }

    // Waits until no window is due, then taps the button for the next match, so the automatic play
    // takes the same path through OnClickMatch() as the user. The wait ends when the callbacks of
    // the windows set their flags, or at once if neither window was due. Tapping earlier would
    // leave the screen with a window still to come.
    Routine CoAutoScheduling() override {
        co_await until([this] { return !isMatchEndDue() && !arePrizesDue(); });
        co_await AutoScheduling::Tap(mView->mMatchBtn);
    }
};

// ---- Looks

void Gains::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 14, .y = 10});

    Node& match = column(box(node()), {}, 2);
    put(match, mMatchPointLblTxt, mMatchPointValTxt);
    Node& tournament = column(box(node()), {}, 2);
    put(tournament, mTournamentPointLblTxt, mTournamentPointValTxt);
    Node& bonus = column(box(node()), {}, 2);
    put(bonus, mBonusTxt, mBonusDetailBtn);
    // The columns start at width 0 and grow at the same rate, so they share the row evenly
    // whatever the length of their texts: of 600 free units, 200 go to each.
    for (Node* gain : {&match, &tournament, &bonus}) room(*gain, {.width = 0, .growX = 1});

    say(mMatchPointLblTxt, 22, kFaint);
    say(mTournamentPointLblTxt, 22, kFaint);
    say(mBonusTxt, 22, kBonus);
    say(mMatchPointValTxt, 40, kInk);
    say(mTournamentPointValTxt, 40, kInk);
    sized(mBonusDetailBtn, 190, 56);
}

// With the menu and the way back switched off, the user goes on through the buttons that
// ShowButtons() sets up.
SCREEN("Prefabs/EventCCT/cct_match_result", .footer = false, .menu = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::MatchResult
