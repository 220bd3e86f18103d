#include "model/open/Players.h"

#include "api/Club.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "model/UniformSetting.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::PickupPlayer {
namespace {

using namespace Base::Sim3D;
constexpr const char* kArtwork = "tutorial_pickup_player01.png";

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mBaseImg, behind);
    ELEMENT(Sim3DScene, mPlayerFull, tall(760), span(1));
    ELEMENT(RawImage, mPlayerFace, tall(110), span(.2f));
    ELEMENT(Label, mPlayerName, span(.6f));
    ELEMENT(Shared::Emblem, mEmblem, tall(110), span(.2f));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        mFigure = MdlSettingPlayer(mBuilder->mSkitRoll->model_info, UniformSettingGroup(mBuilder->mUniform).mDefault);
        mFigure->Motions = New<MotionBundle>(MotionBundleType::Doll);
        for (auto& name : mFigure->BundleNames()) AddJob(name);
        for (auto& name : {String(kArtwork), Face(), AbName::Icon::Emblem(mBuilder->mPickupPlayer->emblem_id)}) AddJob(name);
    }

    String Face() const { return AbName::Icon::PlayerFace_S(mBuilder->mPickupPlayer->id, 1); }

    void Show() override {
        LoadAsync(*mView->mBaseImg, kArtwork);
        LoadAsync(*mView->mPlayerFace, Face());
        mView->mPlayerName->SetText(T("pickup_player_name", mBuilder->mSkitRoll->name));
        mView->mEmblem->SetInfo(mBuilder->mPickupPlayer->emblem_id);
        Present(*mView->mPlayerFull, mFigure)->StopMotionAll();
        EventListener::Get(mView->node()).mOnClick = bind(this, &Scene::Close);
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mClosedCb();
    }

    Ref<MdlSetting> mFigure;
};

SCREEN("Prefabs/tutorial/pickup_player", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::PickupPlayer
