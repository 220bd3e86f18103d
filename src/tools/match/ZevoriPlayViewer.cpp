// Plays a highlight by its number, with dummies in the default kits.
#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "match/AbPackage.h"
#include "match/actors/MotionFlipper.h"
#include "match/cutscene/MatchZevoriScene.h"
#include "match/cutscene/ModelChanger.h"
#include "match/sound/MatchSoundController.h"
#include "match/stadium/MatchStadium.h"
#include "tools/debug/FitGUI.h"
#include "tools/match/ViewerScene.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::ZevoriPlayViewer {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;

// Both the number at the start and the one that TakeNumber() falls back to.
constexpr int kUsualScene = 1000;
constexpr const char* kIsOver = "光シーンの再生が終了致しました。";

// Both buttons first stop the running routine and clear away its highlight. The bundle button then
// starts LoadAndPlay(), which fetches the timeline, dresses its actors like the two hidden dummies
// and follows its camera until it is over. mInfoText tells the panel how far this has come.
class Scene : public ViewerScene {
    Routine InitDownload() override {
        mPanelHeight = .21f;
        // Sits on the world node, so it lives only as long as the world. It also carries the
        // routine that plays the highlight.
        mSound = mWorld->AddComponent<MatchSoundController>();
        constexpr bool kFrom3DMatch = true;
        constexpr float kMusicVolume = 0;
        constexpr int kNoChant = 0;
        co_await mSound->LoadMatchSound(!kFrom3DMatch, kMusicVolume, kNoChant);
        RORUR::Sound::BGM::Player::SetVolume(0);  // UnloadMatchSound brings the music back
        co_await LoadDummies();
        co_await LoadStadium();
        // The two are never shown themselves: they are the patterns from which
        // AssignZevoriPlayer() copies.
        mHomePlayer = &addPlayer(kHome);
        mAwayPlayer = &addPlayer(kAway);
        mViewerCamera->SetPose({.target = {0, 0, 30}, .angles = {20, 0, 0}, .distance = 30});
    }

    void OnGUI() override {
        mTyped = FitGUI::TextFieldLabel("光シーン番号", mTyped, 130);
        if (FitGUI::HasEditEnded()) TakeNumber();
        // Asked with each drawing, for the number last taken and not for the text being typed. The
        // notice doesn't lock the buttons.
        if (!isRegistered()) {
            FitGUI::Beside();
            FitGUI::Label("未登録ID");
        }

        FitGUI::Label("再生", 60);
        FitGUI::Beside();
        if (FitGUI::Button("ローカル", 130, 60)) PushPlayLocalBtn();
        FitGUI::Beside();
        if (FitGUI::Button("アセット\nバンドル", 130, 60)) PushPlayAssetBundleBtn();
        FitGUI::Label(mInfoText);
    }

    bool isRegistered() const {
        // The log needs no warning: the viewer itself says that there is none.
        constexpr bool kWarns = true;
        // The number is filled up to five digits: 1000 asks for tl_sce_01000.prefab.
        return !AbName::GetAbNameOrDefault(Format::text("tl_sce_{0:D5}.prefab", mZevoriSceneId), "", !kWarns).empty();
    }

    void TakeNumber() {
        auto id = Format::toWhole(mTyped);
        // The way to int and back shows whether the number fits: 3000000000 comes back as another
        // one and is refused, like text that is no number.
        bool fitsInt = id && int(*id) == *id;
        if (!fitsInt) {
            logWarning("Try Parse zevori_scn_id Failed !");
            id = kUsualScene;
        }
        mZevoriSceneId = int(*id);
        // Writes the number in use back into the field, so a refused entry is replaced by 1000.
        mTyped = Format::number(*id);
    }

    // The game has no highlights of its own: all are fetched.
    void PushPlayLocalBtn() {
        mPlay.Stop();
        EndZevoriSceneIfExist();
        logWarning(Format::text("[tl_sce_{0:D5}.prefab] の光シーンが見当たりません", mZevoriSceneId));
        mInfoText = kIsOver;
    }

    void PushPlayAssetBundleBtn() {
        // The routine has to stop before its highlight is destroyed, since its loop asks mScene in
        // each frame.
        mPlay.Stop();
        EndZevoriSceneIfExist();
        // By a component, since only these start routines that can be stopped.
        mPlay = mSound->StartRoutine(LoadAndPlay(AbName::Match::MatchZevoriPlayPrefab(mZevoriSceneId)));
    }

    // Takes the name by value: the routine goes on after its caller has returned, and a reference
    // to the caller's temporary would then dangle.
    Routine LoadAndPlay(String name) {
        mInfoText = "ダウンロード中";
        co_await LoadAbPackage(name);

        auto timeline = RORUR::Ab::Manager::LoadAsset<engine::Timeline>(name);
        // Nothing has been created yet, so there is nothing to clear away when the timeline is
        // missing or has no tracks.
        if (!timeline || timeline->tracks.empty()) {
            mInfoText = "[" + name + "] の光シーンが見当たりません";
            logWarning(mInfoText);
            co_return;
        }
        mInfoText = "アセットバンドル [" + name + "] 再生中";

        mScene = MatchZevoriScene::Create(timeline, mWorld.get());
        // The actors are dressed before Play(), so none appears without the dummy's look.
        AssignZevoriPlayer();
        mScene->SetMatchSoundController(mSound.get());
        mScene->Play({});  // without a callback: the loop below sees when it is over

        // The nets move with the ball of the highlight.
        mStadium->SetZevoriBallToStadiumCloth(mScene->ball());
        if (mStadium->m_stadium_ctrl) mStadium->m_stadium_ctrl->EnableZevoriPlaySolver();

        while (mScene->IsPlaying()) {
            // Asks for the camera anew in each frame, so the view follows if the highlight changes
            // it.
            lookThrough(mScene->camera());
            co_await nextFrame();
        }

        EndZevoriSceneIfExist();
    }

    void AssignZevoriPlayer() {
        auto dress = [](const Handle<Node>& actor, const Handle<MatchPlayer>& dummy) {
            // A highlight needn't fill all of its places, and those without an actor are passed
            // over.
            if (!actor) return;
            auto* motion = actor->GetComponent<ZevoriMotionCtrl>();
            actor->GetOrAddComponent<ModelChanger>()->CopyModelFromPlayer(*dummy, motion);
        };
        // The main and the second actor are dressed as home players, along with their keeper. Only
        // the enemy's lists wear the away kit.
        for (auto* actor : {&mScene->m_main_actor, &mScene->m_sub_actor, &mScene->m_gk_ally}) dress(*actor, mHomePlayer);
        for (auto& actor : mScene->m_actor_ally) dress(actor, mHomePlayer);
        dress(mScene->m_gk_enemy, mAwayPlayer);
        for (auto& actor : mScene->m_actor_enemy) dress(actor, mAwayPlayer);
    }

    void EndZevoriSceneIfExist() {
        // Both buttons call this whether or not a highlight exists, and without one mInfoText must
        // stay as it is.
        if (!mScene) return;
        mSound->StopAllSE();
        mScene->node().DestroyNow();
        if (mStadium->m_stadium_ctrl) mStadium->m_stadium_ctrl->ForceDisableSolver();
        // The viewer's camera was switched off during the highlight, so the world would stay out
        // of view without this.
        lookThrough(kOwnCamera);
        mInfoText = kIsOver;
    }

    void OnDestroyScene() override {
        constexpr bool kTo2DMatch = true;
        // Must come before the base method, which destroys the world and mSound with it. The test
        // covers leaving before InitDownload() has made it.
        if (mSound) mSound->UnloadMatchSound(!kTo2DMatch);
        ViewerScene::OnDestroyScene();
    }

    Handle<MatchSoundController> mSound;
    Handle<MatchPlayer> mHomePlayer, mAwayPlayer;  // all of a side look alike
    Handle<MatchZevoriScene> mScene;
    // Set by the bundle button alone, and kept so that either button can stop a highlight that
    // still loads or plays.
    RunningRoutine mPlay;
    int mZevoriSceneId = kUsualScene;
    String mTyped = Format::text("{0}", kUsualScene);
    String mInfoText = "番号を入力してプレイボタンを押してください";
};

SCENE_CLASS(kSceneClass) = {"ZevoriPlayViewer", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::ZevoriPlayViewer
