// An area of the tower is conquered: its picture, in golden light.
#include "api/Skit.h"
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::EventTower::ClearResult {
namespace {

class Scene : public Stage::Fanfare<Builder, &Builder::mClosedCb> {
    void Show() override {
        mView->Show("trophy", palette::kGold, mBuilder->mSkitDialog->msg, T("event_tower_area_clear"));
        mView->mRawImage->SetActive(true);
        LoadAsync(*mView->mRawImage, Format::text("{0}_l.png", mBuilder->mSkitDialog->img_name));
        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->SoundAfter(1.15f, se_sys::SE_SYSTEM_ITEM_GET);
    }

    Routine CoAutoScheduling() override { return TapDuring(AutoScheduling::AutoStatus::TOWER_PROGRESS); }
};

SCREEN("Prefabs/EventTower/event_tower_regional_result", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::ClearResult
