// What a training match has brought: points for the trainee, and prizes.
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/nurture/Missions.h"
#include "scenes/nurture/Run.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchRewardList.h"
#include "shell/match/Route.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::StarChallenge::MatchReward {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMatchNameTxt, heading);
    ELEMENT(PointsWon, mPoints);
    ELEMENT(Shared::MatchRewardStage, mRewardList);
    ELEMENT(MissionLabelsView, mMissionLabels);
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe("se_match_result");
        SetSceneBG(AbName::EventStarChallenge::Bg());
    }

    void Show() override {
        MatchResultModel& match = *mBuilder->mModel;
        bool isWon = match.starMatchInfo && match.matchResult == GameDef::MATCH_RESULT_SINGLE_WIN;
        int points = isWon ? match.starMatchInfo->win_point + mView->mMissionLabels->pointsOf(match.missionList) : 0;

        mView->mMatchNameTxt->SetText(match.starMatchName);
        mView->mPoints->Show(T("event_starchallenge_match_get_pt_title"), points);
        mView->mMissionLabels->Show(T("event_starchallenge_match_mission_pt_title"), match.missionList);
        mView->mRewardList->SetTitle(T("event_starchallenge_match_get_item_title"));
        mView->mRewardList->Show(match.matchPrize);
        mView->mNextBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);  // the device's back key closes it, though the header has no button for that

        if (points > 0) mPoint = Points() + points;  // Points() are those from before the match
        mView->StartRoutine(Celebrate());
    }

    Routine Celebrate() {
        constexpr float kBeforeCounting = .75f;
        co_await UntilViewIsIn(*mView);
        mView->mRewardList->AnimeInItemIconWin();
        co_await seconds(kBeforeCounting);
        CountPoints();
    }

    // The header still shows the points from before the match. Leaving early counts them too, but only once.
    void CountPoints() {
        int total = std::exchange(mPoint, 0);
        if (total > 0) Util::Resource::PlayPointAnim(total);
    }

    void OnBack2PreviousScene() override {
        CountPoints();

        // Prizes that are still wrapped open first.
        mView->mRewardList->HandleNextScene(bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }));
    }

    Routine CoAutoScheduling() override {
        co_await until([this] { return mView->mRewardList->CanAutoClickNext(); });
        co_await AutoScheduling::Tap(mView->mNextBtn);
    }

    int mPoint = 0;  // the total that the header has to count up to; 0 when it needn't
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_reward", .top = Header::StarChallenge, .footer = false, .canTopUp = false,
    .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::MatchReward
