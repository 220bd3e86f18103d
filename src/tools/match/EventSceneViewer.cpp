// Plays the staged scenes of the match, one after the other or by number, with dummies.
#include "engine/space/Camera.h"
#include "match/AbPackage.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "tools/debug/FitGUI.h"
#include "tools/match/ViewerScene.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EventSceneViewer {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;
using Role = SCENE_ACTORTYPE_ID;

// Drives one MEventScenePlayer. InitDownload gives its roles to dummy actors once, and afterwards
// each Play swaps the running PlayScene routine for one with another number. PlayScene fetches
// what the number needs, starts the scene and chooses the camera. It also sets mNumber, from which
// Replay and the stepper go on, while a typed number waits in mInputSceneId for its own button.
class Scene : public ViewerScene {
    Routine InitDownload() override {
        mPanelHeight = .16f;
        mPlayer = Node::Create("EventScenePlayer", mWorld.get())->AddComponent<MEventScenePlayer>();
        mPlayer->m_dbg_player_flag = true;  // a scene that has ended begins again
        constexpr int kAnyTrophy = 0;
        mPlayer->m_trophy_name = AbName::Drama::Trophy(kAnyTrophy);
        co_await LoadDummies();
        co_await LoadStadium();
        co_await mPlayer->DownloadScene();
        mPlayer->AssignSceneActor(Role::BAL, &addBall());
        mPlayer->AssignSceneActor(Role::UMP, &addUmpire());
        // Every role from MN1 up to NUM gets a player, and this is done before the first
        // PlayScene, which may read where MN1 stands.
        for (int role = int(Role::MN1); role < int(Role::NUM); ++role) mPlayer->AssignSceneActor(Role(role), &addPlayer(kHome));
        co_await PlayScene(1);
    }

    void Play(int number) {
        // Stopped first, so that a scene still being fetched can't start late over the newer
        // choice.
        mPlay.Stop();
        mPlay = mPlayer->StartRoutine(PlayScene(number));
    }

    // A scene that isn't built in is fetched first.
    Routine PlayScene(int number) {
        if (number > kBuiltInScenes) co_await LoadAbPackage(AbName::Match::MatchEventSceneConfigPrefab(number));
        const SceneActorAssign* settings = mPlayer->GetSceneSettings(number);
        // A number without settings leaves mNumber and the name shown as they were, so Replay
        // stays with the last scene that was found.
        if (!settings) co_return;
        mNumber = number;
        mPlayer->LoadScene(number);
        mPlayer->PlayScene();
        mSceneName = Format::text("{0}({1})", settings->scene_name, number);
        bool hasCamera = mPlayer->camera().node().activeInHierarchy();
        lookThrough(hasCamera ? &mPlayer->camera() : kOwnCamera);
        if (hasCamera) co_return;

        Vec3 mainPlayer = mPlayer->actor(Role::MN1)->node().position();
        // The position was copied once, so this camera doesn't follow the player when he moves.
        mViewerCamera->SetPose({.target = mainPlayer, .angles = {15, 180, 0}, .distance = 10});
    }

    void TakeNumber() {
        int64_t typed = Format::toWhole(mTyped).value_or(0);
        // The cast drops the upper bits, so a number too large for an int no longer equals itself:
        // 4294967297 would become 1, and is turned into 0 instead.
        bool fitsInt = int(typed) == typed;
        mInputSceneId = fitsInt ? int(typed) : 0;  // 0 plays nothing
        mTyped = Format::text("{0}", mInputSceneId);
    }

    void OnGUI() override {
        mTyped = FitGUI::TextField("Number", mTyped, 130);
        if (FitGUI::HasEditEnded()) TakeNumber();
        FitGUI::Beside();
        if (FitGUI::Button("Play number", 170, 40) && mInputSceneId > 0) Play(mInputSceneId);
        FitGUI::Beside();
        if (FitGUI::Button("Replay", 110, 40)) Play(mNumber);

        // These two buttons go round the built-in scenes.
        int by = FitGUI::Stepper("Scene", {-1, 1}, mSceneName);
        // Back from scene 1 is kBuiltInScenes; forward from kBuiltInScenes, or from a higher
        // number that was typed, is 1.
        if (by < 0) Play(mNumber < 2 ? kBuiltInScenes : mNumber - 1);
        if (by > 0) Play(mNumber >= kBuiltInScenes ? 1 : mNumber + 1);
    }

    Handle<MEventScenePlayer> mPlayer;
    RunningRoutine mPlay;
    int mNumber = 1, mInputSceneId = 0;
    String mTyped = "", mSceneName = "";
};

SCENE_CLASS(kSceneClass) = {"EventSceneViewer", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::EventSceneViewer
