#pragma once

#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "engine/ui/Palette.h"
#include "model/open/Nurture.h"
#include "shell/scene/Screen.h"

namespace Palvo::Base::Sim3D {
struct MdlSetting;
}

// What the screens of the star challenge do alike.
namespace Palvo::Scenes::StarChallenge {

using namespace HttpRequest;
using namespace HttpRequest::EventNurture;
using PALVO::Server::Define::GameDef;
using Figure = Ref<Palvo::Base::Sim3D::MdlSetting>;

inline constexpr const char* kSounds = "se_star_challenge";

// What the header knows of the run.
int Points();
Player Trainee();
Ref<UniformSetting> KitOf(const Player& player);

// Without a name, the background is that of the event.
void LoadBackgroundAndMusic(Palvo::Scene::Base& scene, const String& background = {});
void LoadFigure(Palvo::Scene::Base& scene, const Figure& figure);

// `is_auto` in the calls about a card: who chooses there, the user, or the server while the run goes on by itself.
constexpr int kUserChooses = 0, kServerChooses = 1;

constexpr bool kIsCost = true;
String GetPtString(int points, bool isCost = false);  // so many points, as a text
bool IsAuto();                                        // whether the run goes on by itself
void PlayFanfare();
Routine UntilViewIsIn(DaskExtensions::ViewBase& view);  // waits until the view has come in; only for the view's own routines

// All of these leave no way back.
void ToBoard();
// Tells the story, which takes the place of the calling screen, and then calls `then`. Without a story it calls at once.
void Tell(const Skit& skit, const Callback<>& then);
void ToResult(const Ref<SSvEventNurtureResultInfo>& result);
void ToFinishedPlayer();

// The screen that is there now. Callbacks use it when their own screen may have gone.
Palvo::Scene::Base& CurrentScene();

// For a screen that only leads on to another one. LeadOn calls `change` in the next frame, when Show has ended.
struct EmptyView : DaskExtensions::ViewBase {};
void LeadOn(Component& view, const Callback<>& change);

}  // namespace Palvo::Scenes::StarChallenge
