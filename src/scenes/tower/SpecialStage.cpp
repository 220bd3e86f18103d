// Announces a stage of the trial tower that brings a special prize.
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EventTrialTower::Top::SpecialStage {
namespace {

class Scene : public Stage::Fanfare<Builder, &Builder::mCloseCb> {
    void Load() override { AddJobLoadSe(AbName::SE::Match); }

    void Show() override {
        constexpr int kCue = 170;  // SE_MATCH_ZEVORI_EFFECTIVE_5
        mView->Show("diamond", palette::kBadOnDark, T("event_trial_tower_special"), T("event_trial_tower_special_info"));
        Sound::PalvoSound::Play(AbName::SE::Match, kCue);
        mView->StartRoutine(CloseByItself(.5f));
    }
};

SCREEN("Prefabs/EventToweroftrials/event_toweroftrials_specialstage", .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::EventTrialTower::Top::SpecialStage
