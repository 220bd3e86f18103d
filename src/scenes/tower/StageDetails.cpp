// One stage of either tower: its opponent and prizes, and the ways to play it.

#include "api/Event.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/User.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/open/Match.h"
#include "model/open/Strategy.h"
#include "model/open/Tower.h"
#include "scenes/tower/TowerParts.h"
#include "scenes/tower/TrialLane.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"
#include "widgets/Emblem.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest;
using namespace AutoScheduling;
using PALVO::Server::Define::GameDef;
using Shared::Match::SceneMode;

// Holds what differs between the two towers for the shared buttons: the scene mode, the two
// automatic runs with their message types, the badge and the way to the settings. opensSettings is
// a function that makes a callback, so it takes two pairs of brackets to open the settings: one to
// make the callback, one to run it.
struct TowerKind {
    SceneMode mode;
    AutoStatus progress, repeat;
    int progressMessage, repeatMessage, badge;
    Callback<> (*opensSettings)();
};

struct StageView : DaskExtensions::ViewBase {
    ELEMENT(ButtonTextMulti, mBtnAutoProgress, bottom, span(.34f), plain);
    ELEMENT(ButtonTextMulti, mBtnAutoRepeat, bottom, span(.34f), plain);
    ELEMENT(Button, mBtnAutoSetting, text("event_stage_auto_setting"), bottom, span(.28f), plain);
    ELEMENT(BadgeObj, mBadge, in(mBtnAutoSetting));
    ELEMENT(ButtonTextMulti, mNextGameBtn, bottom, span(1), filled);
};

// Shared behaviour of both stage screens. A derived scene calls ShowButtons from its Show and
// implements ToMatchTopScene; the path from a button through the energy check to Start is the same
// for both. The base class depends on the template parameters, so its members have to be reached
// through this->.
template <class Builder, class View, const TowerKind& kind>
class StageScene : public Screen<Builder, View> {
protected:
    // Called by Start with a match whose event and mode are already set. The derived scene adds
    // which stage is played and changes the scene. isProgress tells whether an automatic progress
    // run is on, so that the stage can be remembered for it.
    virtual void ToMatchTopScene(const Ref<MatchTop::Builder>& match, bool isProgress) = 0;

    void ShowButtons(int energy, bool canProgress, bool isCleared) {
        auto& view = *this->mView;
        auto& builder = *this->mBuilder;
        // Kept for the callbacks below, which check the energy when a button is pressed and not
        // when it is shown.
        mEnergy = energy;
        // The translated text carries the mark [num], which is replaced by the amount: with an
        // energy of 10, "[num]" becomes "10". The two automatic buttons put the words for a single
        // match in front, since a run pays for each match.
        String cost = T("event_team_info_btn_auto_text_need_en").replace("[num]", Format::text("{0}", energy));
        String costOfEach = T("event_team_info_btn_auto_text_one_match") + " " + cost;
        view.mNextGameBtn->SetText(T("event_team_info_btn_text"), cost);
        view.mNextGameBtn->onClick = bind(this, [this] {
            if (hasEnergy()) Start();
        });
        view.mBtnAutoProgress->SetText(T("event_team_info_btn_auto_text_auto_progress"), costOfEach);
        // Two separate questions: canProgress decides whether the button can be pressed,
        // mIsBlockAutoProgress whether it is there at all. The repeat button follows the same
        // pattern, with isCleared, as only a stage that has been won can be repeated.
        view.mBtnAutoProgress->SetInteractable(canProgress);
        view.mBtnAutoProgress->SetActive(!builder.mIsBlockAutoProgress);
        view.mBtnAutoProgress->onClick = asks("auto_start_tower_progress_head", kind.progressMessage, kind.progress);
        view.mBtnAutoRepeat->SetText(T("event_team_info_btn_auto_text_auto_repeat"), costOfEach);
        view.mBtnAutoRepeat->SetInteractable(isCleared);
        view.mBtnAutoRepeat->SetActive(!builder.mIsBlockAutoRepeat);
        view.mBtnAutoRepeat->onClick = asks("auto_start_tower_repeat_head", kind.repeatMessage, kind.repeat);
        // The settings serve both runs, so one possible run is enough to enable the button, and
        // one visible run button is enough to show it.
        view.mBtnAutoSetting->SetInteractable(canProgress || isCleared);
        view.mBtnAutoSetting->SetActive(!builder.mIsBlockAutoProgress || !builder.mIsBlockAutoRepeat);
        view.mBtnAutoSetting->onClick = bind(this, &StageScene::OnBtnAutoSettingClick);
        view.mBadge->SetKey(kind.badge);
    }

private:
    bool hasEnergy() const { return Stage::HasEnergy(mEnergy, this->mBuilder->mRecoveryInfo); }

    // Builds the handler of an automatic button. Energy is checked before the question, so nobody
    // agrees to a run that cannot start. The values are captured by copy because the handler runs
    // long after this call; title is only a pointer, so it must be a literal, as in both calls.
    Callback<> asks(const char* title, int message, AutoStatus run) {
        return bind(this, [this, title, message, run] {
            if (!hasEnergy()) return;
            Stage::AskAutoPlay(title, message, bind(this, [this, run] {
                // The status has to be set before Start, which compares it with the progress
                // status to tell ToMatchTopScene what kind of run this is.
                EnableAutoScheduling(run);
                Start();
            }));
        });
    }

    void Start() {
        auto match = New<MatchTop::Builder>();
        match->mGameEvent = GameEvent::League;
        match->mSceneMode = kind.mode;
        // Set before the scene changes, so that CoAutoScheduling does not press the button a
        // second time for a match that is already on its way.
        mHasStarted = true;
        ToMatchTopScene(match, GetAutoStatus() == kind.progress);
    }

    void OnBtnAutoSettingClick() {
        // Without a badge to clear, the settings open at once. Otherwise the server is told first
        // that the badge has been seen; its reply is applied before SetKey, so that the badge is
        // drawn from the new state, and the settings open last.
        auto badge = Context::GetBadgeInfo(kind.badge);
        if (!badge || !badge->info || !badge->info->is_pickup) return kind.opensSettings()();
        this->AddIndependentJob(User::UserFlagMenuBadgeViewedSetRequest::Create(kind.badge), [this](auto reply) {
            ApplyReply(*reply);
            this->mView->mBadge->SetKey(kind.badge);
            kind.opensSettings()();
        });
    }

    Routine CoAutoScheduling() override {
        // Keeps a progress run going when it arrives at this screen. The tap goes through the
        // button's handler and thus through the energy check. A repeat run gets no tap here.
        if (GetAutoStatus() == kind.progress && !mHasStarted) co_await Tap(this->mView->mNextGameBtn);
    }

    int mEnergy = 0;
    bool mHasStarted = false;
};

}  // namespace

namespace EventTower::FightingTeam {
namespace {

constexpr TowerKind kTower = {SceneMode::EventTower, AutoStatus::TOWER_PROGRESS, AutoStatus::TOWER_REPEAT, 6, 5,
    GameDef::MENU_BADGE_TYPE_TOWER_AUTO_SETTING, opens<TowerAutoSetting::Builder>};

struct View : StageView {
    ELEMENT(FeverTime, mFeverTime, top);
    ELEMENT(Shared::FightTeamInfo, mFightTeamInfo, top);
    ELEMENT(MissionLabelsView, mMissionLabelsView, body);
    ELEMENT(CompleteRewards, mCompleteRewards, body);
    ELEMENT(Stage::PrizeRow, mMatchRewardList, body);
};

class Scene : public StageScene<Builder, View, kTower> {
    void Load() override { SetSceneBG(mBuilder->mBgName); }

    void Show() override {
        auto& chip = *mBuilder->mChipInfo;
        auto team = chip.fighting_team_info ? chip.fighting_team_info : New<Event::SSvEventAreaFightingTeamInfo>();
        mView->mFeverTime->SetNotifications(mBuilder->mFeverTimeNotifications);
        mView->mFightTeamInfo->Show({.mTitle = team->name,
            .mDescription = chip.name,
            .mEmblemId = team->emblem_country_id,
            .mEmblemNationFlg = team->emblem_country_type == Stage::kNationalFlag,
            .mTacticsId = team->tactics_id,
            .mFormationComboId = team->formation_combo_id});
        mView->mMissionLabelsView->Show(team->missions, team->mission_progress);
        // Counts the missions whose progress is exactly 1: a progress of 1, 0, 1 gives 2 out of 3.
        mView->mCompleteRewards->PopulateData(T("event_team_info_stage_complete_reward_title"),
            int(std::ranges::count(team->mission_progress, 1)), team->missions.size(), chip.star_comp_reward,
            chip.is_gain_comp_reward == 1);
        mView->mMatchRewardList->Show(T("event_team_info_reward_title"), team->prize_list);
        // A stage off the main way cannot start a progress run, but it can be repeated once it is
        // cleared.
        ShowButtons(team->need_sche_en, !mBuilder->mIsSideWay, chip.is_clear == 1);
    }

    void ToMatchTopScene(const Ref<Scenes::MatchTop::Builder>& match, bool isProgress) override {
        match->AreaID = mBuilder->mAreaId;
        match->StageID = mBuilder->mChipInfo->stage_id;
        // Only a progress run records its place. A single match or a repeat run leaves the
        // remembered area and stage as they were.
        if (isProgress) {
            s_AUTO_AREA_ID = match->AreaID;
            s_AUTO_STAGE_ID = match->StageID;
        }
        auto interval = New<MatchTop::Interval::Builder>();
        // Takes the id and leaves -1 in its place, so the same drama is not handed over twice:
        // with 42 in the chip, the first start passes 42 and the next one -1.
        interval->mDramaUniqId = std::exchange(mBuilder->mChipInfo->play_tower_drama_uniq_id, -1);
        interval->mMatchTopBuilder = match;
        interval->ChangeScene();
    }
};

SCREEN("Prefabs/EventTower/event_fighting_team", .footer = false)

}  // namespace
}  // namespace EventTower::FightingTeam

namespace EventTrialTower::Detail {
namespace {

constexpr TowerKind kTrial = {SceneMode::EventTrialTower, AutoStatus::TRIAL_TOWER_PROGRESS, AutoStatus::TRIAL_TOWER_REPEAT, 9, 8,
    GameDef::MENU_BADGE_TYPE_TRIAL_TOWER_AUTO_SETTING, opens<AutoSetting::Builder>};

struct Opponent : Component, OwnLook {
    ELEMENT(Label, mStageTitleText);
    ELEMENT(Shared::Emblem, mEmblemIcon);
    ELEMENT(Label, mStageNameText);
    void Dress() override;
};

struct View : StageView {
    ELEMENT(Opponent, mOpponent, top);
    ELEMENT(NamedPrize, mFirstRewardObj, body);
    ELEMENT(Stage::PrizeRow, mRewardItemList, body);
};

class Scene : public StageScene<Builder, View, kTrial> {
    // A reference into the builder's data, not a copy: what is changed through it, such as the
    // drama id below, stays changed for whoever shares the record.
    Event::SSvEventTrialStage& stage() const { return *mBuilder->mEventCellData; }

    // The background depends on whether the stage has a prize for its first clearing, the same
    // test that shows or hides mFirstRewardObj.
    void Load() override { SetSceneBG(Background(!stage().clear_prize.empty())); }

    void Show() override {
        auto& team = *stage().fighting_team_info;
        mView->mOpponent->mEmblemIcon->SetInfo(team.emblem_country_id);
        mView->mOpponent->mStageTitleText->SetText(team.description);
        mView->mOpponent->mStageNameText->SetText(team.name);
        mView->mFirstRewardObj->SetActive(!stage().clear_prize.empty());
        mView->mFirstRewardObj->Show(
            T("event_trial_tower_top_clear_reward"), stage().clear_prize.get(0), stage().is_clear == 1, true);
        mView->mRewardItemList->Show(T("event_starchallenge_match_info_item_title"), team.prize_list);
        // The trial tower has no side ways, so a progress run is allowed from each stage;
        // repeating still needs a cleared one.
        ShowButtons(team.need_sche_en, true, stage().is_clear == 1);
    }

    void ToMatchTopScene(const Ref<Scenes::MatchTop::Builder>& match, bool isProgress) override {
        match->StageNo = stage().stage_no;
        if (isProgress) s_AUTO_STAGE_NO = match->StageNo;
        auto interval = New<MatchTop::Interval::Builder>();
        // As in the other tower, the id is used up by the first start and replaced by -1.
        interval->mDramaUniqId = std::exchange(stage().play_trial_tower_drama_uniq_id, -1);
        interval->mMatchTopBuilder = match;
        interval->ChangeScene();
    }

    void OnBack2PreviousScene() override {
        // Tells the list which stage to focus, before the base class leaves this screen. If the
        // previous scene is not the list, the pointer is null and the step is skipped.
        if (auto* top = BuilderFromPreviousScene<Top::Builder>()) top->mFocusStageNo = stage().stage_no;
        StageScene::OnBack2PreviousScene();
    }
};

// ---- Looks

void Opponent::Dress() {
    using namespace engine::kit;
    Stage::darkCard(node(), 400);
    shout(mStageTitleText, 56);
    Stage::place(mStageTitleText, 20, 14, -20, 76);
    pin(*mEmblemIcon.node(), {.5f, .49f}, {210, 210});
    Stage::words(mStageNameText, {20, 324, -20, 56}, 38, kWhite, kCenter);
}

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_details")

}  // namespace
}  // namespace EventTrialTower::Detail

}  // namespace Palvo::Scenes
