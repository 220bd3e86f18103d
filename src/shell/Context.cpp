/*
 * Decides where the game goes when a request fails or the user wants to leave: home, back to the
 * first scene, or out. Both validators read a code alike: below 0 restarts the game, above 0 is an
 * error of the logic, and 0 is the one value that returns true. returnHome() and
 * ApplicationRestart() ask isRestarting() first, so that several failures in a row lead to a
 * single restart.
 */
#include "shell/Context.h"

#include "api/ByMode.h"
#include "api/EventNurture.h"
#include "engine/Loop.h"
#include "engine/T.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "model/open/Home.h"
#include "shell/Header.h"
#include "shell/auto/Flow.h"
#include "ui/AbName.h"
#include "ui/Background.h"

namespace Palvo::Context {

using RORUR::Scene::Manager;

static constexpr const char* kFirstScene = "ServerSelect";

// While the game restarts, other requests may fail as well. They must not lead anywhere else.
bool isRestarting() { return Manager::NextScene() && Manager::NextScene()->sceneId->name == kFirstScene; }

// Goes straight home, past the stories that are due, since one of them may be what failed.
static void returnHome() {
    if (!isRestarting()) Manager::ChangeSceneNoReturn("HomeTop");
}

bool ValidateNetworkError(int code, bool handling_logic) {
    // With handling_logic false, a positive code changes no scene; the caller learns of it only
    // from the false returned.
    if (code < 0) ApplicationRestart();
    else if (code > 0 && handling_logic) returnHome();
    return code == 0;
}

bool ValidateNetworkErrorWithErrorHandle(
    int code, const std::function<void()>& onError, const std::function<void(int)>& onLogicError) {
    if (code < 0) {
        // Runs before the restart, and also when one is already under way.
        if (onError) onError();
        ApplicationRestart();
    } else if (code > 0) {
        // A handler takes the place of the way home, so it has to decide itself where to go on.
        if (onLogicError) onLogicError(code);
        else returnHome();
    }
    return code == 0;
}

void ApplicationRestart() {
    if (isRestarting()) return;
    AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::APPLICATION_RESTART);
    Header::instance().Hide();
    GameMode::Clear();
    Context2::OnApplicationRestart();
    Manager::ChangeSceneNoReturn(kFirstScene);
}

void LoadEmptySpace() {
    Node::LoadScene();
    Node::Create(GetBGSimSceneName());
}

void GoHome() { New<Scenes::HomeTop::Builder>()->ChangeSceneNoReturn(); }

void GoHomeForStories(const Array<int>& due) {
    // Set before the scene changes, so that the phase is in place when home opens.
    SetDramaPlayPhase(due);
    GoHome();
}

static void ask(const char* key, void (*yes)()) {
    Scenes::Dialog::ArgumentType12(T(key), unbound([yes](Scenes::Dialog::Index index) {
        // Any other answer leaves everything as it is.
        if (index == Scenes::Dialog::Index::Ok) yes();
    }))->AddScene();
}

void OpenApplicationQuitDialog() { ask("common_exit", engine::Loop::quit); }
void OpenHomeReturnDialog() { ask("common_return_home", GoHome); }
void OpenTitleReturnDialog() { ask("common_return_title", ApplicationRestart); }

}  // namespace Palvo::Context

String Palvo::Context2::GetStarChallengeBg() { return AbName::EventStarChallenge::Bg(); }

bool Palvo::Context2::IsCurrentBgStarChallengeBg() { return Base::BG::Manager::currentImageName() == GetStarChallengeBg(); }
