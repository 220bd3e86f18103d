// Takes the photo from which a player's head is made.
#include "api/Prize.h"
#include "chara3d/PhotoHead.h"
#include "engine/ui/Kit.h"
#include "scenes/photo/Flow.h"
#include "scenes/photo/Shutter.h"
#include "scenes/photo/Viewfinder.h"
#include "shell/StepFlow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::TakePhoto {
namespace {

using namespace RorizIrodi;
using HttpRequest::Rorizirodi::RorizirodiPlayerCreateBeginRequest;

constexpr int kRefusedCue = 4;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Viewfinder, mShowImage);
    ELEMENT(Shutter, mShutter);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // Each visit begins with a new head, which OnClickShot() fills.
        mBuilder->mModel->Head = New<Palvo::Base::PhotoVantu::Head>();
        Viewfinder::LoadModel(*this);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        mView->mShowImage->mOnChanged = bind(this, &Scene::ShowState);
        mView->mShutter->mBtnShot->onClick = bind(this, &Scene::OnClickShot);
        mView->mShutter->mBtnChangeCamera->onClick = bind(this, [this] { mView->mShowImage->ChangeCamera(); });
        // The finder may have reached its state before the handler was set, so the first look at
        // it is taken here.
        ShowState();
    }

    // Runs for each new picture of the camera, not only when the state changes. So the cue is tied
    // to the step from no face to some: with 0, 1, 2, 0, 1 faces it sounds twice.
    void ShowState() {
        Viewfinder& finder = *mView->mShowImage;
        bool hadFace = mHasFace;
        mHasFace = !finder.faces().empty();
        if (mHasFace && !hadFace) PlayCue(kFocus);

        mView->mShutter->mDescription->SetText(T(Viewfinder::KeyOf(finder.state())));
        mView->mShutter->mBtnShot->SetInteractable(finder.state() == Viewfinder::State::Ready);
    }

    Routine OnClickShot() {
        auto model = mBuilder->mModel;
        // Shoot() stops the camera, so each way back to this screen has to start it again.
        Callback<> retry = bind(this, [this] { mView->mShowImage->PlayCamera(); });
        {
            // Lives until the end of this block, so taps are held back during the search but no
            // longer during the request.
            StepFlow::Blocker whileSearching;
            auto marks = co_await mView->mShowImage->Shoot();
            // The marks are empty if no face was found. The texture still shows the picture that
            // was searched, since the camera has been stopped.
            if (!model->Head->SetDetection(mView->mShowImage->texture(), marks)) {
                Sound::PalvoSound::PlaySe(kRefusedCue);
                co_return retry();
            }
        }

        PlayCue(kShutter);
        mView->mShowImage->Flash();
        // Only a new player is announced to the server; in other modes the review follows at once.
        if (mBuilder->mEditMode == EditMode::Create) {
            auto& features = model->Head->GetFeatureValues();
            auto request = RorizirodiPlayerCreateBeginRequest::Create(
                Array<float>(features.begin(), features.end()), model->SelectItem ? model->SelectItem->id : 0);
            auto reply = co_await Job(request);
            // Without a player in the reply the model stays as it is, and the dialog gets the
            // retry.
            if (!reply->rorizirodi_player) co_return QuickDialog(T("take_photo_error_reply"), retry);
            model->SetResponse(*reply, model->Head->skinType());
        }

        auto review = With<RorizIrodiReview::Builder>(model, mBuilder->mEditMode);
        review->mRetryTakePhotoCb = retry;
        review->AddScene();
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(Quit()); }

    Routine Quit() {
        // A refusal leaves the model untouched; it is disposed of only once the user really goes.
        if (!co_await AskToQuit("rorizirodi_dialog_text_ask_confirm_interruption")) co_return;
        mBuilder->mModel->Dispose();
        // Named with its class, since the plain call would reach the override above and ask again.
        Screen::OnBack2PreviousScene();
    }

    bool mHasFace = false;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    put(page(node()), mShowImage, mShutter);
    // The finder takes all the height that the shutter leaves, as only it grows upwards.
    room(*mShowImage.node(), {.width = 300, .height = 300, .growX = 1, .growY = 1});
    room(*mShutter.node(), {.width = 300, .growX = 1, .growY = 0});
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_take_photo", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::TakePhoto
