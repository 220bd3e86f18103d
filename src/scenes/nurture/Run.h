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

void LoadSetting(Palvo::Scene::Base& scene, const String& background = {});  // loads the background and the music of the event
void LoadFigure(Palvo::Scene::Base& scene, const Figure& figure);
constexpr bool kIsCost = true;
String GetPtString(int points, bool isCost = false);
bool IsAuto();
void PlayFanfare();
Routine PlayedIn(DaskExtensions::ViewBase& view);  // for a routine of that view

// All of these leave no way back.
void ToBoard();
void Tell(const Skit& skit, const Callback<>& then);  // none is not told; the caller is gone by then
void ToResult(const Ref<SSvEventNurtureResultInfo>& result);
void ToFinishedPlayer();

// The screen that is there now. Callbacks use it when their own screen may have gone.
Palvo::Scene::Base& CurrentScene();

// The view of a screen that only leads on to another one.
struct EmptyView : DaskExtensions::ViewBase {};
void LeadOn(Component& view, const Callback<>& change);

}  // namespace Palvo::Scenes::StarChallenge
