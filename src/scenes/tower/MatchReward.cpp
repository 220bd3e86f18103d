// What a match of the tower has brought: stars and prizes.

#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "framework/scene/Manager.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "model/open/Tower.h"
#include "scenes/tower/TowerParts.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchRewardList.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EventTower::MatchReward {
namespace {

using namespace AutoScheduling;

struct BonusLabelView : Component, OwnLook {
    ELEMENT(Image, mFeverIcon);
    ELEMENT(Label, mTitleTxt, text("event_tower_match_reward_bonus"));
    ELEMENT(Label, mBonusTxt);

    void Show(int bonus) {
        mFeverIcon->SetActive(bonus > 0);

        // The text has a place for an icon, which stays empty: mFeverIcon stands beside the text.
        mBonusTxt->SetText(bonus < 1 ? String("-") : T("event_tower_match_reward_drop", "", bonus));
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mNameTxt, heading);
    ELEMENT(Shared::MatchRewardStage, mRewardList);
    ELEMENT(MissionLabelsView, mMissonLabels);
    ELEMENT(BonusLabelView, mBonusLabel);
    ELEMENT(Button, mNextBtnPi, text("common_next"), filled);

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        mRewardList->AnimeInItemIconWin();
        Util::Resource::PlayResourceAnim();
    }
};

// Leads on to the map, or to the list of areas if the match has conquered the area. Nobody can go back from there to the screens
// that led to the match.
void leave(bool isAreaCleared, int areaId) {
    if (isAreaCleared) {
        Util::SceneStack::AggregationLoop(Top::Builder::kSceneId);
        return New<Top::Builder>()->ChangeSceneNoReturn();
    }
    Util::SceneStack::AggregationLoop(AreaMap::Builder::kSceneId);
    auto map = New<AreaMap::Builder>();
    map->mAreaId = areaId;
    map->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }

    void Load() override { AddJobLoadSe(AbName::SE::MatchResult); }

    void Show() override {
        mView->mNameTxt->SetText(model().TE_MatchTitle);
        mView->mMissonLabels->Show(model().TE_MissionList, model().TE_MissionProgress);
        mView->mBonusLabel->Show(model().TE_FeverItemDrop);
        mView->mRewardList->SetTitle(T("league_reward_got_item_title"));
        mView->mRewardList->Show(model().matchPrize ? model().matchPrize : New<HttpRequest::SSvMatchResultPrize>());
        mView->mNextBtnPi->onClick = bind(this, &Scene::OnBack2PreviousScene);
        Util::Resource::ReadyResourceAnim(model().resourceAfter());
    }

    // The back key leads on, as the button does: the match is over.
    void OnBack2PreviousScene() override {
        auto interval = New<MatchEnd::Interval::Builder>();
        interval->mDramaUniqId = model().TE_DramaUniqId;
        interval->mChangeSceneCb =
            unbound([isCleared = model().TE_AreaClearFlg, area = model().TE_AreaId] { leave(isCleared, area); });

        // Prizes that are still wrapped open first.
        mView->mRewardList->HandleNextScene(unbound([interval] { interval->ChangeSceneNoReturn(); }));
    }

    Routine CoAutoScheduling() override {
        bool isWon = model().matchResult == PALVO::Server::Define::GameDef::MATCH_RESULT_SINGLE_WIN;
        if (GetAutoStatus() == AutoStatus::TOWER_PROGRESS && !isWon)
            co_return OnTerminateRequest(REASON::TOWER_PROGRESS_MATCH_LOSE);
        co_await until([this] { return mView->mRewardList->CanAutoClickNext(); });
        co_await Tap(mView->mNextBtnPi);
    }
};

// ---- Looks

void BonusLabelView::Dress() {
    Stage::darkCard(node(), 68);
    Stage::sayAt(mTitleTxt, {.left = 20, .right = 330, .top = 10, .height = 48}, 24, palette::kSoft);
    Stage::sayAt(mBonusTxt, {.right = 20, .top = 10, .width = 250, .height = 48}, 28, palette::kGold, engine::kit::kRight);
    Stage::place(mFeverIcon, {.right = 280, .top = 14, .width = 40, .height = 40});
    Stage::showIcon(*mFeverIcon, "fire", palette::kBonus);
}

SCREEN("Prefabs/EventTower/event_tower_reward", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::MatchReward
