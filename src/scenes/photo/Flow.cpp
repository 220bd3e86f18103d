/*
 * Holds the steps around a photo session: finding a camera, going back to the top or the list, and
 * keeping or dropping the new player. OpenSaveConferenceDialog opens a window that leads to a
 * question, whose buttons start keep or drop. keep sends the player to the server, then has
 * SaveFace store his face, and returns to the top after a last message. The model is passed along
 * all the way, and is disposed of only when the scene is left.
 */
#include "scenes/photo/Flow.h"

#include "api/Player.h"
#include "chara3d/PhotoHead.h"
#include "engine/T.h"
#include "framework/OsServices.h"
#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "shell/scene/Base.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::RorizIrodi {

using namespace HttpRequest::Rorizirodi;
using SceneBase = Palvo::Scene::Base;

void PlayCue(Cue cue) { Sound::PalvoSound::Play(kSounds, cue); }

engine::WaitForValue<bool> AskToQuit(const char* key) {
    return SceneBase::Confirm(Dialog::ArgumentType3(T(key), Dialog::Closed()));
}
engine::WaitForValue<bool> Tell(const String& message) { return SceneBase::Confirm(Dialog::ArgumentType4(message)); }

// Waits until the user closes the message, or connects a camera as it proposes.
static Routine tellOfMissingCamera(Callback<> passed) {
    // Shared, because the message's callback and this routine both use the flag and either may
    // outlast the other.
    auto isClosed = std::make_shared<bool>();
    auto message = T("rorizirodi_dialog_warn_no_camera");
    Dialog::ArgumentType4(message, unbound([isClosed](Dialog::Index) { *isClosed = true; }))->AddScene();
    co_await until([isClosed] { return *isClosed || !engine::Webcam::sources().empty(); });
    // Closing wins: `passed` isn't called then, even if a camera has turned up at the same moment.
    if (*isClosed) co_return;
    // Has to come before `passed`: if that opens a scene, going back afterwards would close the
    // wrong one.
    RORUR::Scene::Manager::BackSceneResultNothing();  // closes the message
    passed();
}

// `passed` is called only with both the permission and a camera. Without the permission a message
// is shown and the routine ends.
Routine ValidateWebCamera(Callback<> passed) {
    using Permission = Base::Permission::Manager;
    constexpr int kOnlyInSettings = 1;  // only the phone's settings can still allow it
    co_await Permission::Request();
    if (!Permission::HasPermission())
        SceneBase::QuickDialog(Permission::CheckCameraPermission() == kOnlyInSettings
                                   ? T("rorizirodi_dialog_warn_need_camera_auth_no_apple")
                                   : T("rorizirodi_dialog_warn_need_camera_auth"));
    else if (engine::Webcam::sources().empty()) co_await tellOfMissingCamera(passed);
    else passed();
}

void BackToTop(const Ref<RorizIrodiModel>& model) {
    model->Dispose();
    auto top = New<RorizIrodiTop::Builder>();
    // Read after Dispose, which therefore has to leave this flag as it is.
    top->mBootTitle = model->IsBootTitle;
    top->ChangeSceneNoReturn();
}

// The list goes on with the same model after its Dispose, while the top gets only the boot flag.
void BackToList(const Ref<RorizIrodiModel>& model) {
    model->Dispose();
    With<RorizIrodiPlayerList::Builder>(model)->ChangeSceneNoReturn();
}

// ---- Keeping the player

static bool save(RorizIrodiModel& model) {
    int64_t id = model.Player->uniq_id;
    // A missing head or icon counts as a failure. The icon is stored only after the head, and a
    // new try stores both again.
    return model.Head && model.IconTex && model.Head->Save(id) && Base::PhotoVantu::Icon::Save(id, *model.IconTex);
}

// Calls `done` once, with true when the face is stored or false when the user gives it up.
// Refusing both to retry and to give up leads back to the loop's condition, and so to another try.
Routine SaveFace(Ref<RorizIrodiModel> model, Callback<bool> done) {
    constexpr bool kStored = true, kGivenUp = false;
    while (!save(*model)) {
        if (co_await SceneBase::Confirm(T("rorizirodi_dialog_error_save"))) continue;
        if (co_await AskToQuit("rorizirodi_dialog_text_ask_give_up_face")) co_return done(kGivenUp);
    }
    done(kStored);
}

static Routine keep(Handle<SceneBase> scene, Ref<RorizIrodiModel> model) {
    auto reply = co_await scene->Job(MakeRequest<RorizirodiPlayerCreateEndRequest>(*model->Player));
    // Must come before SaveFace, which files the face under the uniq_id of this record. A reply
    // without a player leaves the old record in place.
    if (reply->rorizirodi_player) model->Player = reply->rorizirodi_player;
    co_await SaveFace(model, unbound([model](bool hasFace) {
        // The server has answered by now, so giving up the face changes only the message, not the
        // way back to the top.
        String message = T(
            hasFace ? "rorizirodi_dialog_text_confirm_saved" : "rorizirodi_dialog_text_saved_without_face", model->Player->name);
        Dialog::ArgumentType4(message, unbound([model] { BackToTop(model); }))->AddScene();
    }));
}

// If the user declines, the model is left untouched and he stays where he is.
static Routine drop(Ref<RorizIrodiModel> model) {
    if (co_await AskToQuit("rorizirodi_dialog_text_ask_confirm_not_save")) BackToTop(model);
}

void OpenSaveConferenceDialog(SceneBase& scene, Component& view, const Ref<RorizIrodiModel>& model) {
    // What the save button of the window leads to.
    auto question = New<SaveConfirmDialog::Builder>();
    question->mOnClickedSaveBtn =
        bind(&view, [&view, scene = Handle<SceneBase>(&scene), model] { view.StartRoutine(keep(scene, model)); });
    question->mOnClickedNoSaveBtn = bind(&view, [&view, model] { view.StartRoutine(drop(model)); });

    auto window = New<SaveConferenceDialog::Builder>();
    window->mPlayerName = model->Player->name;
    // The question is built beforehand with its callbacks, but appears only when the save button
    // is tapped.
    window->mOnClickedSaveBtn = unbound([question] { question->AddScene(); });
    window->mOnClickedSnsBtn = unbound([model] { With<PressTakePhoto::Builder>(model)->ChangeScene(); });
    window->AddScene();
}

}  // namespace Palvo::Scenes::RorizIrodi
