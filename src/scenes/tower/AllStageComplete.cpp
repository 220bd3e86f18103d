// The club has climbed the trial tower to its top.
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"

namespace Palvo::Scenes::EventTrialTower::Top::AllStageComplete {
namespace {

// Shows a trophy with the number of the last stage until a tap closes it, the user's or that of an
// automatic run, whereupon the base class calls the builder's callback.
class Scene : public Stage::Fanfare<Builder, &Builder::mOnCloseClickedCb> {
    void Show() override {
        mView->Show("trophy", palette::kGold, T("event_trial_tower_complete"),
            T("event_tower_complete_stages", mBuilder->mLastStageNumber));
        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->SoundAfter(.2f, se_sys::SE_SYSTEM_VICTORY);
    }

    // Outside that run this ends at once, and the window waits for the user.
    Routine CoAutoScheduling() override { return TapDuring(AutoScheduling::AutoStatus::TRIAL_TOWER_PROGRESS); }
};

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_complete", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::EventTrialTower::Top::AllStageComplete
