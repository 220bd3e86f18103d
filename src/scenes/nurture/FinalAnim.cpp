// "A star is born": the trainee joins the club.
#include "engine/ui/Kit.h"
#include "framework/sound/SE.h"
#include "scenes/nurture/Run.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::StarChallenge::EventPlayerFinalAnim {
namespace {

// Plays the finale: the emblem shrinks into place while the opening sound runs, and OK ends both
// sound and screen. Load() fetches the sounds that Show() and the closing step play by these cue
// numbers. The channel of the opening sound is kept so that it can be cut off on leaving.
constexpr int kOpeningCue = 7, kClosingCue = 8;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::LitSign, mEmblem);
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_final_result_final_anim_title"));
    ELEMENT(Button, mBackBtn, text("common_ok"), filled, wayOut);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadSe(kSounds); }

    void Show() override {
        mView->mEmblem->Set("star", palette::kGold);
        constexpr Vec3 kLarge = {3, 3, 1}, kUsual = {1, 1, 1};
        // Starts at three times the usual width and height and ends at scale 1; the depth stays 1
        // throughout.
        TweenScale::Get(mView->mEmblem->node(), "Shrink", kLarge, kUsual).Play();
        mView->mBackBtn->onClick = bind(this, &Scene::Close);
        mChannel = Sound::PalvoSound::Play(kSounds, kOpeningCue);
    }

    void OnBack2PreviousScene() override {
        // The opening sound is cut first, so that it doesn't run on under the closing one.
        if (mChannel >= 0) RORUR::Sound::SE::Player::Stop(mChannel);
        // Forgets the channel, so that another call doesn't stop it again.
        mChannel = -1;
        Sound::PalvoSound::Play(kSounds, kClosingCue);
        CloseWith(kNoResult, mBuilder->mOnFinish);
    }

    int mChannel = -1;  // of the opening sound
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    put(window(node()), mEmblem, mTitleTxt, mBackBtn);
    shout(mTitleTxt, 60);
    room(*mTitleTxt.node(), {.height = 110, .growX = 1});
}

SCREEN("Prefabs/EventStarChallenge/event_starchallenge_finish")

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::EventPlayerFinalAnim
