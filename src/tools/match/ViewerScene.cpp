/*
 * Gives the match viewers a world, a camera steered by touch, a panel and dummies to fill the
 * world with. _OnStartScene builds world, camera and panel, then starts load(), which waits for
 * the viewer's own InitDownload() and only then lets drawPanel() call OnGUI(). Actors are made
 * hidden under the world node, from models that LoadDummies() has to bring first. Viewers switch
 * between their own camera and another through lookThrough(). On leaving, the world and the
 * touched node are destroyed separately, as neither holds the other.
 */
#include "tools/match/ViewerScene.h"

#include "api/ColorDef.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "framework/ab/Manager.h"
#include "framework/scene/Manager.h"
#include "framework/touch/Manager.h"
#include "match/AbPackage.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/director/MatchDebugOverlay.h"
#include "match/stadium/MatchStadium.h"
#include "model/UniformSetting.h"
#include "shell/Header.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/GuiSheet.h"
#include "ui/AbName.h"
#include "ui/Background.h"

namespace Palvo::Scenes {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;
using RORUR::Touch::Info;
using Human = MatchHumanModelUtil;  // players and referee

constexpr const char* kBall = "ch_cmn_ball_00.prefab";
constexpr float kTurnStep = .1f;    // degrees for each unit of a drag
constexpr float kPinchStep = .01f;  // metres for each unit that two fingers part
constexpr float kWheelStep = .5f;   // metres for each notch of the wheel
constexpr float kNearest = .5f;     // metres that the camera keeps from its target
constexpr int kStadium = 500, kDummySkin = 1, kDummyHair = 4, kDummyNumber = 10;
constexpr Color kSky = Color::hex(0x8FB4D9);

String faceMaterial(int skin) { return Format::text("mat_ch_cmn_face_{0:D2}_dif.mat", skin); }

}  // namespace

// The camera is a child of the target and stays on its z axis. So turning the target swings the
// camera around it, and moving the camera along z changes only the distance.
void ViewerCamera::Init(Node& world) {
    Node* target = Node::Create("CameraBase", &world);  // turns in its place, and the camera flies around it
    mCamera = Node::Create("Camera", target)->AddComponent<Camera>();
    mCamera->background = kSky;
    mCamera->fieldOfView = 45;
    using Gestures = RORUR::Touch::Manager;
    // A pinch is measured from where the second finger came down, or where both have last rested.
    for (auto* moment : {&Gestures::eventStartTwo, &Gestures::eventStopTwo}) *moment += bind(this, [this] { mPinched = 0; });
    Gestures::eventPinch += bind(this, [this](const Info&, const Info&, float apart) {
        // The gesture reports the whole distance since its start, so only the growth since the
        // last call counts: from 100 to 130 units the camera moves 0.3 metres nearer.
        if (enabled()) moveNearer((apart - mPinched) * kPinchStep);
        // Noted even while this node is disabled, so that the camera doesn't jump when it is
        // enabled in the middle of a pinch.
        mPinched = apart;
    });
}

void ViewerCamera::SetPose(const Pose& pose) {
    mPose = pose;
    // The target is placed here alone. No gesture moves it, so ResetCamera needs to restore only
    // angles and distance.
    mCamera->node().parent()->SetLocalPosition(pose.target);
    ResetCamera();
}

void ViewerCamera::ResetCamera() {
    mCamera->node().parent()->SetLocalEulerAngles(mPose.angles);
    // The camera sits behind the target and looks along positive z: a distance of 15 is z = -15.
    mCamera->node().SetLocalPosition({0, 0, -mPose.distance});
}

void ViewerCamera::OnDrag(PointerEvent& event) {
    Node& target = *mCamera->node().parent();
    // With two fingers down the drag belongs to the pinch and must not turn the view as well.
    if (Input::touches().size() == 1)
        target.SetLocalEulerAngles(target.localEulerAngles() + Vec3(-event.delta.y, event.delta.x, 0) * kTurnStep);
}

void ViewerCamera::OnScroll(PointerEvent& event) { moveNearer(event.scroll.y * kWheelStep); }

void ViewerCamera::moveNearer(float metres) {
    // z is negative, so adding metres leads towards the target, and the limit keeps the camera
    // from passing through it: from -2, 3 metres would give 1, but it stops at -0.5. There is no
    // limit to how far away it can go.
    mCamera->node().SetLocalPosition({0, 0, std::min(mCamera->node().localPosition().z + metres, -kNearest)});
}

void ViewerScene::_OnStartScene() {
    Header::instance().Hide();
    Palvo::Base::BG::Manager::Hide();
    Input::SetMultiTouch(true);
    mWorld = Node::Create(sceneId->name);
    Node* touched = Node::Create("Glass");
    touched->Fill();
    touched->AddComponent<Canvas>();
    mViewerCamera = touched->AddComponent<ViewerCamera>();
    mViewerCamera->Init(*mWorld);
    lookThrough(kOwnCamera);

    constexpr int kPanelOrder = 1;  // above the node that takes the fingers
    RORUR::Common::GuiSheet::Create(touched, kPanelOrder, bind(this, &ViewerScene::drawPanel));
    // Comes last, because InitDownload() of the viewers already uses the world and the camera. It
    // isn't awaited, so the panel appears while it runs.
    load();
}

Routine ViewerScene::load() {
    co_await InitDownload();
    mIsLoadEnd = true;
}

void ViewerScene::drawPanel() {
    // The window is given in shares of the screen, from the top: a height of .3 begins at .7 and
    // reaches the lower edge.
    if (FitGUI::BeginWindow(sceneId->name.c_str(), {0, 1 - mPanelHeight, 1, mPanelHeight}, FitGUI::kWithTitle)) {
        // Stands outside the test for the end of loading, so one can leave while it still runs.
        if (FitGUI::Button("もどる", 110, 40)) Back2PreviousScene();
        FitGUI::Beside();
        if (mIsLoadEnd) OnGUI();
        else FitGUI::Label("ロード中");
    }
    FitGUI::EndWindow();
}

void ViewerScene::OnBack2PreviousScene() { RORUR::Scene::Manager::ChangeSceneNoReturn("MatchDebugTop"); }

void ViewerScene::OnDestroyScene() {
    Input::SetMultiTouch(false);
    // Destroy() would leave both in sight for one more frame.
    if (mWorld) mWorld->DestroyNow();
    if (mViewerCamera) mViewerCamera->node().DestroyNow();
    Base::OnDestroyScene();
}

void ViewerScene::lookThrough(Camera* camera) {
    // The viewer's camera is on only while no other is given. Another camera isn't enabled here:
    // that is left to its owner.
    mViewerCamera->camera().SetEnabled(!camera);
    MatchLodCtrl::ChangeCamera(camera ? camera : &mViewerCamera->camera());
}

Routine ViewerScene::LoadDummies() {
    Array<String> names = {kBall, Human::s_DEFAULT_BODY_MODEL, Human::s_DEFAULT_HEAD_MODEL, Human::s_DEFAULT_HAIR_MODEL,
        MatchUmpire::kBody, MatchUmpire::kFace, MatchUmpire::kHair};
    // Loads each skin, though dummyLook() wears only kDummySkin.
    for (int skin = 0; skin < ColorDef::SkinCount; ++skin) names.addAll({AbName::Model::SkinMat(skin), faceMaterial(skin)});

    // The numbers from 1 to 10 bring the pictures of all digits.
    for (bool isGk : {false, true})
        for (bool isHome : {kAway, kHome})
            for (int number = 1; number <= 10; ++number)
                names.addAll(KitMaterials::BundleNames(UniformSetting(isHome, isGk), number));
    co_await LoadAbPackages(names);
}

Routine ViewerScene::LoadStadium() {
    mStadium = Node::Create("Stadium", mWorld.get())->AddComponent<MatchStadium>();
    // The name decides what is loaded, so it is set first, and the stadium is dressed only after
    // it has loaded.
    mStadium->SetStadiumName(kStadium);
    co_await mStadium->LoadMatchStadium();
    co_await mStadium->DressStadium(MatchDebugOverlay::DummyResponse());
}

// Takes the materials from bundles that are already loaded, so LoadDummies() must have ended
// before anyone is added.
MatchLook ViewerScene::dummyLook(bool isHome, bool isGk) const {
    return {.parts = {.body = Human::s_DEFAULT_BODY_MODEL,
                .face = Human::s_DEFAULT_HEAD_MODEL,
                .hair = Human::s_DEFAULT_HAIR_MODEL,
                .acce = "",
                .isGK = isGk},
        .kit = New<KitMaterials>(New<UniformSetting>(isHome, isGk)),
        .skin = RORUR::Ab::Manager::LoadAsset<Material>(AbName::Model::SkinMat(kDummySkin)),
        .face = RORUR::Ab::Manager::LoadAsset<Material>(faceMaterial(kDummySkin)),
        .hair_color = kDummyHair,
        .uniform_number = kDummyNumber};
}

// The player belongs to the world node and goes with it in OnDestroyScene, so the reference must
// not be kept beyond the scene.
MatchPlayer& ViewerScene::addPlayer(bool isHome, bool isGk) {
    auto& player = *Node::Create("Player", mWorld.get())->AddComponent<MatchPlayer>();
    player.InitializeHumanModel(dummyLook(isHome, isGk));
    SetModelActive(&player, false);  // each viewer shows its people when they have something to do
    return player;
}

MatchUmpire& ViewerScene::addUmpire() {
    // The side doesn't matter here, since parts and kit are replaced below. Skin, face material,
    // hair colour and number remain those of the dummy.
    MatchLook look = dummyLook(kHome);
    look.parts = {.body = MatchUmpire::kBody, .face = MatchUmpire::kFace, .hair = MatchUmpire::kHair, .acce = ""};
    look.kit = nullptr;  // his body brings it
    auto& umpire = *Node::Create("Umpire", mWorld.get())->AddComponent<MatchUmpire>();
    umpire.InitializeHumanModel(look);
    SetModelActive(&umpire, false);
    return umpire;
}

MatchBall& ViewerScene::addBall() {
    auto& ball = *Node::Create("Ball", mWorld.get())->AddComponent<MatchBall>();
    ball.SetBallModel(kBall);
    ball.InitializeBall();
    SetModelActive(&ball, false);
    return ball;
}

}  // namespace Palvo::Scenes
