// Samples: what each screen of both towers needs to be opened on its own.
#include "model/open/Tower.h"
#include "api/Event.h"
#include "api/GameDef.h"
#include "api/Skit.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using namespace Scenes;

// The tower's first page lists its areas, the first one last. Asking for it also begins a new term, if one is due.
static int firstAreaId() { return fetch(EventTowerTopRequest::Create())->area_normal.last()->area_id; }
static Ref<EventTowerAreaResponse> firstArea() { return fetch(EventTowerAreaRequest::Create(firstAreaId())); }

static Ref<SSvPrizeDialog> somePrizes() {
    auto dialog = New<SSvPrizeDialog>();
    dialog->name = T("event_tower_area_clear");
    dialog->info = T("event_tower_top_clear_reward");
    dialog->cell_list = prizes();
    return dialog;
}

SAMPLE(EventTower::AreaMap::Builder) { builder.mAreaId = firstAreaId(); }

SAMPLE(EventTower::FightingTeam::Builder) {
    auto area = firstArea();
    builder.mAreaId = firstAreaId();
    builder.mChipInfo = area->chips[0];
    builder.mRecoveryInfo = area->sche_en_recovery_info;
    builder.mBgName = area->bg_image + ".png";
    builder.mIsSideWay = false;  // the stage lies on the way to the final
}

SAMPLE(EventTower::MatchReward::Builder) {
    auto area = firstArea();
    MatchOrigin origin;
    origin.TE_AreaId = firstAreaId();
    origin.TE_StageId = area->chips[0]->stage_id;
    origin.TE_MatchTitle = area->area_name;
    fetch(EventTowerMatchExecRequest::Create({.stage_id = origin.TE_StageId}));
    builder.mModel =
        New<MatchResultModel>(fetch(EventTowerMatchResultRequest::Create(origin.TE_StageId)), SceneMode::EventTower, origin);
}

SAMPLE(EventTower::ClearResult::Builder) {
    auto area = firstArea();
    builder.mSkitDialog = New<SSvSkitDialog>();
    builder.mSkitDialog->msg = area->area_name;
    builder.mSkitDialog->img_name = area->area_ab_id;
}

SAMPLE(TDEventMissionComplete::Builder) {
    builder.mCompInfo = New<SSvTowerCompInfo>();
    builder.mCompInfo->comp_type = PALVO::Server::Define::GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_TASK_COMPLETE;
    builder.mCompInfo->value = 18;  // the stars of an area
}

SAMPLE(TDEventItemGet::Builder) { builder.mPrizeDialog = somePrizes(); }

SAMPLE(UnlockStage::Builder) {
    auto conditions = firstArea()->chips.last()->unlocks;  // shown as if the first one was met
    builder.mMissionUnlockInfo = {
        {.isLock = false, .MissionText = conditions[0]}, {.isLock = true, .MissionText = conditions[1]}};
}

SAMPLE(EventTrialTower::Detail::Builder) {
    auto top = fetch(EventTrialTowerTopRequest::Create());
    builder.mEventCellData = *top->stages.find([](auto& stage) { return !stage->clear_prize.empty(); });
    builder.mRecoveryInfo = top->sche_en_recovery_info;
}

SAMPLE(EventTrialTower::RewardList::Builder) {
    fetch(EventTrialTowerTopRequest::Create());  // begins a new term, if one is due; until then, the prizes are refused
    builder.mRespCache = fetch(EventTrialTowerPrizeInfoRequest::Create());
}

SAMPLE(EventTrialTower::Top::AllStageComplete::Builder) { builder.mLastStageNumber = 30; }

// The four pages below are passed over unless they have a story to tell. Most stories are refused until they are
// due. Those before a last match never are, so the pages after a match show them, too.
constexpr int64_t kStoryBeforeFirstFinal = 101, kStoryBeforeLastTrial = 1;  // ids

SAMPLE(EventTower::MatchTop::Interval::Builder) {
    builder.mDramaUniqId = kStoryBeforeFirstFinal;
    builder.mMatchTopBuilder = New<EventTower::Top::Builder>();
}
SAMPLE(EventTower::MatchEnd::Interval::Builder) {
    builder.mDramaUniqId = kStoryBeforeFirstFinal;
    builder.mChangeSceneCb = [] { New<EventTower::Top::Builder>()->ChangeSceneNoReturn(); };
}
SAMPLE(EventTrialTower::MatchTop::Interval::Builder) {
    builder.mDramaUniqId = kStoryBeforeLastTrial;
    builder.mMatchTopBuilder = New<EventTrialTower::Top::Builder>();
}
SAMPLE(EventTrialTower::MatchEnd::Interval::Builder) {
    builder.mDramaUniqId = kStoryBeforeLastTrial;
    builder.mChangeSceneCb = [] { New<EventTrialTower::Top::Builder>()->ChangeSceneNoReturn(); };
}

}  // namespace Palvo::Samples
