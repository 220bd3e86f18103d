// A stage of the tower: its opponent, missions and prizes.
#include "api/Event.h"
#include "api/Prize.h"
#include "model/open/Strategy.h"
#include "scenes/tower/StageScene.h"
#include "scenes/tower/TowerParts.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::EventTower::FightingTeam {
namespace {

using namespace Stage;

// Shows one stage from the chip that the area map has handed over, without a request of its own,
// and leads on to its match. The constants tell the shared StageScene which automatic runs belong
// to this tower. Show fills the view, and ToMatchTopScene adds the area and the stage to a match
// builder and wraps it in an interval, which tells the stories before the match opens.
constexpr TowerKind kTower = {
    .mode = SceneMode::EventTower,
    .progress = AutoStatus::TOWER_PROGRESS,
    .repeat = AutoStatus::TOWER_REPEAT,
    // Types of the long messages.
    .progressMessage = 6,
    .repeatMessage = 5,
    .badge = GameDef::MENU_BADGE_TYPE_TOWER_AUTO_SETTING,
    .opensSettings = opens<TowerAutoSetting::Builder>,
};

struct View : StageView {
    ELEMENT(FeverTime, mFeverTime, top);
    ELEMENT(Shared::FightTeamInfo, mFightTeamInfo, top);
    ELEMENT(MissionLabelsView, mMissionLabelsView, body);
    ELEMENT(CompleteRewards, mCompleteRewards, body);
    ELEMENT(PrizeRow, mMatchRewardList, body);
};

class Scene : public StageScene<Builder, View, kTower> {
    void Load() override { SetSceneBG(mBuilder->mBgName); }

    void Show() override {
        auto& chip = *mBuilder->mChipInfo;
        // A chip without a team gets a blank one, so that the lines below can read its fields
        // unchecked.
        auto team = chip.fighting_team_info ? chip.fighting_team_info : New<Event::SSvEventAreaFightingTeamInfo>();
        mView->mFeverTime->SetNotifications(mBuilder->mFeverTimeNotifications);
        mView->mFightTeamInfo->Show({.mTitle = team->name,
            .mDescription = chip.name,
            .mEmblemId = team->emblem_country_id,
            .mEmblemNationFlg = team->emblem_country_type == kNationalFlag,
            .mTacticsId = team->tactics_id,
            .mFormationComboId = team->formation_combo_id});

        mView->mMissionLabelsView->Show(team->missions, team->mission_progress);
        // Only entries equal to 1 count as won: progress 1, 0, 1 with three missions gives 2 of 3.
        mView->mCompleteRewards->PopulateData(T("event_team_info_stage_complete_reward_title"),
            int(std::ranges::count(team->mission_progress, 1)), team->missions.size(), chip.star_comp_reward,
            chip.is_gain_comp_reward == 1);
        mView->mMatchRewardList->Show(T("event_team_info_reward_title"), team->prize_list);

        bool canProgress = !mBuilder->mIsSideWay;  // a run climbs only on the way to the final
        ShowButtons(team->need_sche_en, canProgress, chip.is_clear == 1);
    }

    void ToMatchTopScene(const Ref<Scenes::MatchTop::Builder>& match, bool isProgress) override {
        match->AreaID = mBuilder->mAreaId;
        match->StageID = mBuilder->mChipInfo->stage_id;
        // The area map finds the next stage of the climb as the one whose prev_stage_id is
        // s_AUTO_STAGE_ID. Other matches leave both ids alone.
        if (isProgress) {
            s_AUTO_AREA_ID = match->AreaID;
            s_AUTO_STAGE_ID = match->StageID;
        }
        auto interval = New<MatchTop::Interval::Builder>();
        // The chip keeps -1, and the interval skips ids below 1, so a second match from the same
        // chip starts without the story.
        interval->mDramaUniqId = std::exchange(mBuilder->mChipInfo->play_tower_drama_uniq_id, -1);  // a story is told only once
        interval->mMatchTopBuilder = match;
        interval->ChangeScene();
    }
};

SCREEN("Prefabs/EventTower/event_fighting_team", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::FightingTeam
