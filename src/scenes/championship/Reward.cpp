// What a qualifying match has brought.
#include "api/Championship.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "model/open/Match.h"
#include "scenes/pvp/Panels.h"
#include "shell/Resource.h"
#include "shell/match/MatchRewardList.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Reward {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("pvp_event_match_reward_title"));
    ELEMENT(Standing, mStanding);
    ELEMENT(MatchScoreTable, mScoreTbl);
    ELEMENT(Node, mMoney);
    ELEMENT(Label, mMoneyLblTxt, text("pvp_event_match_reward_money"), in(mMoney));
    ELEMENT(Label, mMoneyNumTxt, in(mMoney));
    ELEMENT(Shared::MatchRewardStage, mRewardList);
    ELEMENT(Button, mOkBtnPi, text("common_ok"), filled);

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        mRewardList->AnimeInItemIconWin();
        Util::Resource::PlayResourceAnim();  // counts the money in the header up
    }
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadSe(AbName::SE::MatchResult); }

    void Show() override {
        SetBackKeyType(Normal);  // the back key acts as OK
        const MatchResultModel& match = *mBuilder->mModel;
        Standing& standing = *mView->mStanding;

        standing.mDivisionIconPi->SetActive(bool(match.TrovexDivisionInfo));
        standing.mDivisionIconPi->LoadWithBase(match.TrovexDivisionInfo);
        standing.mDivisionTxt->SetText(match.TrovexNameShort);
        standing.mRateIconImg->SetActive(false);  // marks points, and here stands the name of a section
        standing.mRankTxt->SetText(match.TrovexSectionName);
        // Whether the user is about to go up or down.
        standing.SetLiftTitle(T("pvp_event_match_reward_border"));
        standing.mLiftInfoPi->Show(match.TrovexStateColorType, match.TrovexOwnStateMsg);

        mView->mScoreTbl->Show({match.TrovexPoints, match.TrovexWin, match.TrovexDraw, match.TrovexLose, match.TrovexTotalDiff,
            match.TrovexTotalGoal});
        mView->mMoneyNumTxt->SetText(
            Dialog::IconTag(Dialog::Resource::Coin) + " " + LocalizedNumberFormat(match.TrovexFightMoney));
        mView->mRewardList->Show(match.TrovexPrizeList, match.TrovexWinPrizeList);
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
        Util::Resource::ReadyResourceAnim(match.resourceAfter());  // kept until AnimInEnd() counts the money up
    }

    // Prizes that are still wrapped open first.
    void OnBack2PreviousScene() override {
        mView->mRewardList->HandleNextScene(bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }));
    }
};

SCREEN("Prefabs/MatchPvP/pvp_trovex_reward", .footer = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Reward
