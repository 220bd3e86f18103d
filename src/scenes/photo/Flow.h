#pragma once

#include "api/Player.h"
#include "engine/Routine.h"
#include "model/features/RorizIrodiModel.h"
#include "model/open/Photo.h"
#include "model/open/With.h"

namespace Palvo::Scene {
class Base;
}

// The steps that several screens take on the way of a player who is made from a photo.
namespace Palvo::Scenes::RorizIrodi {

using Run = Ref<RorizIrodiModel>;

inline constexpr const char* kSounds = "se_photo";
enum Cue { kUnlock = 19, kFocus, kShutter, kConfirm = 25 };
void PlayCue(Cue cue);

Routine ValidateWebCamera(Callback<> passed);  // if it can't be used, the user is told why
engine::WaitForValue<bool> AskToQuit(const char* key);
engine::WaitForValue<bool> Tell(const String& message);

// These leave no way back, and forget the face.
void BackToTop(const Run& model);
void BackToList(const Run& model);

// Writes head and icon, as often as the user wants it tried; `done` learns whether they are on the disk.
Routine SaveFace(Run model, Callback<bool> done);
// Where the screen of the finished player leads: the user keeps him, drops him, or meets the press first.
void OpenSaveConferenceDialog(Palvo::Scene::Base& scene, Component& view, const Run& model);

// The call that checks a new player, or the one that finishes him: both describe him in the same way.
template <class Request>
Ref<Request> Describing(const HttpRequest::SSvPlayerDetail& he) {
    return Request::Create({.body_id = he.body_id,
        .hair_id = he.hair_id,
        .hair_color = he.hair_color,
        .skin_color = he.skin_color,
        .acce_id = he.acce_id,
        .skin_bri = he.skin_bri,
        .skin_con = he.skin_con,
        .skin_hue = he.skin_hue,
        .skin_chr = he.skin_chr,
        .name = he.name,
        .name_s = he.s_name,
        .country = he.country});
}

using ::With;
template <class Next>
Ref<Next> With(const Run& model, EditMode mode) {
    auto next = With<Next>(model);
    next->mEditMode = mode;
    return next;
}

}  // namespace Palvo::Scenes::RorizIrodi
