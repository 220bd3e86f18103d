// What the next level brings the second club, and that missions earn it.
#include "scenes/town/Town.h"

#include "framework/scene/Manager.h"
#include "model/open/SecondCareer.h"

namespace Palvo::Scenes::Town::ZIzav::ExpansionDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfo, text("town_zizav_expansion_info"));
    ELEMENT(BeforeAfter[2], mRows, span(1));
    ELEMENT(Button, mMissionBtn, text("town_zizav_goto_mission_btn"), filled);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        Facility facility = mBuilder->mModel->Get(mBuilder->mType);
        mView->mRows[0]->SetCost(facility);
        mView->mRows[1]->SetEffect(facility);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);

        // The next level is received on the page of the missions, once enough of them are done.
        mView->mMissionBtn->SetInteractable(mBuilder->mModel->ZIzavMissionNum >= facility.missionsNeeded);
        mView->mMissionBtn->onClick = bind(this, &Scene::OnClickedMisison);
    }

    // The way back leads over the map, which loads the town anew and goes on to the facility.
    void OnClickedMisison() {
        using RORUR::Scene::Manager;
        auto map = New<TownTop::Builder>();
        map->mRedirectScene =
            mBuilder->mType == Type::Stadium ? TownTop::RedirectScene::Stadium : TownTop::RedirectScene::ClubHouse;
        auto wayBack = New<RORUR::Scene::Attribute>();
        wayBack->backID = New<RORUR::Scene::SceneID>();
        wayBack->backID->name = map->sceneId();
        wayBack->arg = map;
        auto missions = New<ZIzavMissionList::Builder>();
        missions->mSelectTabType = ZIzavMissionList::TabType::Total;
        Manager::ChangeSceneNoReturn(missions->sceneId(), missions, unbound([wayBack] { Manager::Push(wayBack); }));
    }
};

SCREEN("Prefabs/Town/win_zizav_expantion")

}  // namespace
}  // namespace Palvo::Scenes::Town::ZIzav::ExpansionDialog
