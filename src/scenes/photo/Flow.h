#pragma once

#include "api/Player.h"
#include "engine/Routine.h"
#include "model/features/RorizIrodiModel.h"
#include "model/open/Photo.h"
#include "model/open/With.h"

namespace Palvo::Scene {
class Base;
}

// Steps that several screens take while a player is made from a photo.
namespace Palvo::Scenes::RorizIrodi {

inline constexpr const char* kSounds = "se_photo";
enum Cue { kUnlock = 19, kFocus, kShutter, kConfirm = 25 };  // their places in kSounds
void PlayCue(Cue cue);

Routine ValidateWebCamera(Callback<> passed);            // if it can't be used, the user is told why
engine::WaitForValue<bool> AskToQuit(const char* key);   // `key` is that of the question; true if the user agrees
engine::WaitForValue<bool> Tell(const String& message);  // waits until the user has closed it; the value has no meaning

// These leave no way back, and forget the face.
void BackToTop(const Ref<RorizIrodiModel>& model);
void BackToList(const Ref<RorizIrodiModel>& model);

// Stores the player's head and icon. If that fails, the user may try again or give them up. `done` gets whether they are stored.
Routine SaveFace(Ref<RorizIrodiModel> model, Callback<bool> done);
// Asks what becomes of the finished player: the user keeps him, drops him, or shows him to the press first.
void OpenSaveConferenceDialog(Palvo::Scene::Base& scene, Component& view, const Ref<RorizIrodiModel>& model);

// The call that checks a new player, or the one that finishes him: both describe him in the same way.
template <class Request>
Ref<Request> MakeRequest(const HttpRequest::SSvPlayerDetail& he) {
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

using ::With;  // the one below would hide it
template <class Next>
Ref<Next> With(const Ref<RorizIrodiModel>& model, EditMode mode) {
    auto next = With<Next>(model);
    next->mEditMode = mode;
    return next;
}

}  // namespace Palvo::Scenes::RorizIrodi
