// An area of the tower is conquered: its picture, in golden light.
#include "api/Skit.h"
#include "model/open/Tower.h"
#include "scenes/tower/Fanfare.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::EventTower::ClearResult {
namespace {

class Scene : public Stage::Fanfare<Builder, &Builder::mClosedCb> {
    void Show() override {
        constexpr const char* kNoIcon = nullptr;
        mView->Show(kNoIcon, palette::kGold, mBuilder->mSkitDialog->msg, T("event_tower_area_clear"));

        // Only an area without a picture gets a cup in its place.
        mView->mRawImage->SetActive(true);
        auto arrived = [this](const Ref<engine::Texture>& picture) {
            if (!picture) mView->mRays->mIcon = "trophy";
        };
        LoadAsync(*mView->mRawImage, Format::text("{0}_l.png", mBuilder->mSkitDialog->img_name), bind(this, arrived));
        mView->CloseOnTap(bind(this, &Scene::Close));
        mView->SoundAfter(1.15f, se_sys::SE_SYSTEM_ITEM_GET);
    }

    Routine CoAutoScheduling() override { return TapDuring(AutoScheduling::AutoStatus::TOWER_PROGRESS); }
};

SCREEN("Prefabs/EventTower/event_tower_regional_result", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::ClearResult
