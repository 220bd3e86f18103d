/*
 * Fills the development hub's builder with a player to be looked at and attaches two callbacks,
 * one laying a parameter window over the screen, the other changing to a zoom page with the given
 * figure. LoadTrainee makes such a figure and queues its bundles as jobs of the calling scene.
 */
#include "scenes/nurture/Portrait.h"

#include "chara3d/Sim3DChara.h"
#include "model/open/Players.h"

namespace Palvo::Scenes::StarChallenge {

AthleteDevelopmentTop2pt2::ShowBuilder PortraitOf(const Player& player, const Figure& figure, bool isPlaying) {
    AthleteDevelopmentTop2pt2::ShowBuilder shown = {New<AthleteDevelopmentTop2pt2::Builder>(), player};
    shown.mSceneBuilder->mPlayerDetail = player;
    shown.mAlwaysShowsLimitBreaks = true;
    if (!isPlaying) shown.mSceneBuilder->mStarChallengeFinalInfo.emplace();  // hides his place in the line-up

    // Both callbacks copy what they need, since they can run long after the references passed in
    // here are gone.
    shown.mADev_StatusDetailCb = unbound([player] {
        auto window = New<PlayerDetail::Parameter::Builder>();
        window->mDetail = player;
        window->AddScene();
    });
    shown.m3dModelView = unbound([player, figure] {
        auto page = New<PlayerZoom::Builder>();
        page->mDetail = player;
        page->mMdlSetting = figure;
        page->ChangeScene();
    });
    return shown;
}

Figure LoadTrainee(Palvo::Scene::Base& scene, const Player& player) {
    Figure figure = Palvo::Base::Sim3D::MdlSettingShow(player, KitOf(player));
    LoadFigure(scene, figure);
    return figure;
}

}  // namespace Palvo::Scenes::StarChallenge
