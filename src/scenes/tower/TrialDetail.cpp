// A stage of the trial tower: its opponent and prizes.
#include "api/Event.h"
#include "api/Prize.h"
#include "model/open/Strategy.h"
#include "scenes/tower/StageScene.h"
#include "scenes/tower/TrialLane.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::EventTrialTower::Detail {
namespace {

using namespace Stage;

// StageScene takes this by reference as a template argument. `progress` must differ from `repeat`,
// as Start() and CoAutoScheduling() there tell a climbing run by comparing the current status with
// `progress`.
constexpr TowerKind kTrial = {
    .mode = SceneMode::EventTrialTower,
    .progress = AutoStatus::TRIAL_TOWER_PROGRESS,
    .repeat = AutoStatus::TRIAL_TOWER_REPEAT,
    // Types of the master data's long messages.
    .progressMessage = 9,
    .repeatMessage = 8,
    .badge = GameDef::MENU_BADGE_TYPE_TRIAL_TOWER_AUTO_SETTING,
    .opensSettings = opens<AutoSetting::Builder>,
};

struct Opponent : Component, OwnLook {
    ELEMENT(Label, mStageTitleText);
    ELEMENT(Shared::Emblem, mEmblemIcon);
    ELEMENT(Label, mStageNameText);
    void Dress() override;
};

struct View : StageView {
    ELEMENT(Opponent, mOpponent, top);
    ELEMENT(NamedPrize, mFirstRewardObj, body);
    ELEMENT(PrizeRow, mRewardItemList, body);

    void RewardTitleSetup(bool isSpecial) {
        constexpr Color kBlack = Color::hex(0);
        // Both nodes must already have an Image, as nothing here adds one.
        for (Node* part : {mFirstRewardObj.node(), mRewardItemList.node()})
            part->GetComponent<Image>()->SetColor(isSpecial ? kSpecialStage : palette::kPanel);
        for (auto* title : {&mFirstRewardObj->mStageText, &mRewardItemList->mTitle})
            (*title)->SetColor(isSpecial ? palette::kWhite : kBlack);
    }
};

// Works on the stage record in the builder and sends no request of its own. Since stage() returns
// a reference, what ToMatchTopScene() writes goes into that record and not into a copy.
class Scene : public StageScene<Builder, View, kTrial> {
    Event::SSvEventTrialStage& stage() const { return *mBuilder->mEventCellData; }

    // The first win of a special stage brings a prize of its own.
    bool isSpecial() const { return !stage().clear_prize.empty(); }

    void Load() override { SetSceneBG(Background(isSpecial())); }

    void Show() override {
        auto& team = *stage().fighting_team_info;
        mView->mOpponent->mEmblemIcon->SetInfo(team.emblem_country_id);
        mView->mOpponent->mStageTitleText->SetText(team.description);
        mView->mOpponent->mStageNameText->SetText(team.name);
        mView->RewardTitleSetup(isSpecial());
        // On an ordinary stage clear_prize is empty, so this card is hidden and only the list of
        // prizes remains.
        mView->mFirstRewardObj->SetActive(isSpecial());
        mView->mFirstRewardObj->Show(T("event_trial_tower_top_clear_reward"), stage().clear_prize.get(0), stage().is_clear == 1);
        mView->mRewardItemList->Show(T("event_starchallenge_match_info_item_title"), team.prize_list);
        // The climbing run may start from a stage not yet won, whereas repeating needs is_clear to
        // be 1.
        constexpr bool kCanProgress = true;
        ShowButtons(team.need_sche_en, kCanProgress, stage().is_clear == 1);
    }

    void ToMatchTopScene(const Ref<Scenes::MatchTop::Builder>& match, bool isProgress) override {
        match->StageNo = stage().stage_no;
        if (isProgress) s_AUTO_STAGE_NO = match->StageNo;  // the run goes on from there
        auto interval = New<MatchTop::Interval::Builder>();
        // The first match passes on the id, say 12, and leaves -1 in the record; a second one from
        // the same record passes on -1.
        interval->mDramaUniqId = std::exchange(stage().play_trial_tower_drama_uniq_id, -1);  // a story is told only once
        interval->mMatchTopBuilder = match;
        interval->ChangeScene();
    }

    void OnBack2PreviousScene() override {
        // There is no such builder if the user came from elsewhere than Top. The stage has to be
        // noted before the base class goes back.
        if (auto* top = BuilderFromPreviousScene<Top::Builder>()) top->mFocusStageNo = stage().stage_no;
        StageScene::OnBack2PreviousScene();
    }
};

// ---- Looks

void Opponent::Dress() {
    using namespace engine::kit;
    darkCard(node(), 400);
    shout(mStageTitleText, 56);
    // The title ends at 14 + 76 = 90 and the name starts at 324, which leaves 234 for the emblem
    // of 210.
    place(mStageTitleText, {.left = 20, .right = 20, .top = 14, .height = 76});
    pin(*mEmblemIcon.node(), {.5f, .49f}, {210, 210});
    sayAt(mStageNameText, {.left = 20, .right = 20, .top = 324, .height = 56}, 38, kWhite, kCenter);
}

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_details")

}  // namespace
}  // namespace Palvo::Scenes::EventTrialTower::Detail
