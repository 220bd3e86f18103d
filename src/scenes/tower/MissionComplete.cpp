// All missions of a stage are done, all stars of an area collected, or all areas of a level conquered.
#include "api/Event.h"
#include "api/GameDef.h"
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"

namespace Palvo::Scenes::TDEventMissionComplete {
namespace {

using PALVO::Server::Define::GameDef;

class Scene : public Stage::Fanfare<Builder, &Builder::mOnCloseClickedCb> {
    void Show() override {
        auto& news = *mBuilder->mCompInfo;
        if (news.comp_type == GameDef::TOWER_COMPLETE_INFO_TYPE_STAGE_TASK_COMPLETE)
            mView->Show(
                "star", palette::kBoostOnDark, T("event_tower_complete_missions"), news.stage_mapcap);  // the name of the stage
        else if (news.comp_type == GameDef::TOWER_COMPLETE_INFO_TYPE_AREA_TASK_COMPLETE)
            mView->Show(
                "star", palette::kGold, T("event_tower_complete_stars"), T("event_tower_mission_num", news.value, news.value));
        else mView->Show("trophy", palette::kGold, T("event_tower_area_clear"), T("event_tower_complete_stages", news.value));

        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->SoundAfter(.7f, se_sys::SE_SYSTEM_ITEM_GET);
    }

    Routine CoAutoScheduling() override { return TapDuring(AutoScheduling::AutoStatus::TOWER_PROGRESS); }
};

SCREEN("Prefabs/EventTower/event_mission_complete_fix", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::TDEventMissionComplete
