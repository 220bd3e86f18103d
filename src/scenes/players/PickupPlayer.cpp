// A story introduces a player: he comes out of the dark, with his name and crest.
#include "model/open/Players.h"

#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "engine/ui/Cover.h"
#include "engine/ui/Kit.h"
#include "model/UniformSetting.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/Tween.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::PickupPlayer {
namespace {

using namespace Base::Sim3D;
constexpr const char* kArtwork = "tutorial_pickup_player01.png";
constexpr float kDarkSeconds = 1.2f;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RawImage, mBaseImg);
    ELEMENT(Sim3DScene, m3dScene);
    ELEMENT(RawImage, mPlayerFull);
    ELEMENT(Node, mNamePlate);
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mPlayerName);
    ELEMENT(RawImage, mPlayerFace);
    ELEMENT(Node, mDark);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // Built here because its bundle names are needed for the jobs, and kept because
        // TakePicture() later creates the character from it.
        mFigure = MdlSettingPlayer(mBuilder->mSkitRoll->model_info, UniformSettingGroup(mBuilder->mUniform).mDefault);
        mFigure->Motions = New<MotionBundle>(MotionBundleType::Doll);  // he only stands there
        for (auto& name : mFigure->BundleNames()) AddJob(name);
        for (auto& name : {String(kArtwork), facePicture(), AbName::Icon::Emblem(mBuilder->mPickupPlayer->emblem_id)})
            AddJob(name);
    }

    // Load() and Show() both ask here, so the picture that is shown is the one that was loaded.
    String facePicture() const {
        return AbName::Icon::PlayerFace_S(mBuilder->mPickupPlayer->id, PALVO::Server::Define::GameDef::PLAYER_DATA_TYPE_NORMAL);
    }

    void Show() override {
        LoadAsync(*mView->mBaseImg, kArtwork);
        LoadAsync(*mView->mPlayerFace, facePicture());
        mView->mPlayerName->SetText(T("pickup_player_name", mBuilder->mSkitRoll->name));
        mView->mEmblem->SetInfo(mBuilder->mPickupPlayer->emblem_id);
        // Runs on beside the rest: while it waits for the character, the dark already lifts and
        // taps already count.
        mView->StartRoutine(TakePicture());

        // The dark lifts.
        constexpr float kNoDelay = 0;
        TweenAlpha::Get(*mView->mDark, "Lift", 1, 0).FromTo(1, 0, kDarkSeconds, kNoDelay, TweenBase::EaseType::QuadOut);
        EventListener::Get(mView->node()).mOnClick = bind(this, &Scene::Close);
    }

    // He stands still, so a picture of him can take the place of the stage. Its edges are smooth on any machine.
    Routine TakePicture() {
        Sim3DScene& stage = *mView->m3dScene;
        // Hidden until it has a picture to show.
        mView->mPlayerFull->SetActive(false);
        Handle<Sim3DChara> chara = Sim3DChara::Create(mFigure);
        stage.Attach(*chara);
        // A failed load ends the wait too; otherwise the routine would stay here and the stage
        // would never give way.
        co_await until([chara] { return chara->IsLoadFinished() || chara->IsLoadError(); });

        chara->StopMotionAll();
        co_await nextFrame();  // only now does he stand like that
        // Taken in the stage's own size, cut to whole pixels, so that it fits the place that both
        // share.
        mView->mPlayerFull->SetTexture(stage.Shoot(int(stage.size().x), int(stage.size().y), Sim3DScene::WholeBody));
        mView->mPlayerFull->SetActive(true);
        // The stage goes only once the picture is in sight, so he doesn't vanish in between.
        stage.SetActive(false);
    }

    // The callback is called here and not in the tap handler, so it follows the end of the screen
    // whatever closed it. The base class does its part first.
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mClosedCb();
    }

    Ref<MdlSetting> mFigure;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    mBaseImg.node()->Fill(0);
    mBaseImg.node()->AddComponent<Cover>();
    // The stage and the picture get the same bounds, with the lower edge raised by 150. If they
    // differed, he would jump when one replaces the other.
    for (Node* player : {m3dScene.node(), mPlayerFull.node()}) {
        player->Fill(0);
        player->SetOffsetMin({0, 150});
    }

    // Over his shins.
    Node& name = dock(plate(*mNamePlate.node(), faded(kNight, .82f), 0), {.5f, 0}, {0, 200}, {750, 150});
    // The sizes below just fit the plate of 750: crest 110, name 440 and face 110, with two gaps
    // of 20 and 24 at each side, make 748.
    row(name, {.x = 24, .y = 12}, 20);
    put(name, mEmblem, mPlayerName, mPlayerFace);
    crest(mEmblem, 110);
    shout(mPlayerName, 88);
    room(*mPlayerName.node(), {.width = 440, .growX = 1});
    sized(mPlayerFace, 110, 110);

    // Taps go through the dark.
    mDark.node()->Fill(0);
    // The dark still covers the screen after it has faded to nothing. If it caught rays, the tap
    // that closes the screen would not reach the view.
    paint(*mDark.node(), kNight, {}).SetCatchesRays(false);
    mDark.node()->AddComponent<GroupAlpha>()->SetBlocksRays(false);
}

SCREEN("Prefabs/tutorial/pickup_player")

}  // namespace
}  // namespace Palvo::Scenes::PickupPlayer
