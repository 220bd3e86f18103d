// Cheers a win over a stronger club.
#include "engine/ui/Kit.h"
#include "model/open/Season.h"
#include "scenes/tower/Fanfare.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::GiantKilling {
namespace {

// The second wait starts after the sound, so the window closes about 1.9 seconds after it was
// shown.
constexpr float kBeforeSound = .1f, kShown = 1.8f;  // seconds

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Stage::LitIcon, mRays);
    ELEMENT(Label, mShoutTxt, text("giant_killing_title"));
    ELEMENT(Label, mInfoTxt, text("giant_killing_info"));
    void Dress() override;
};

// Runs without any input: Show sets up the rays and starts Play, which sounds, waits and closes
// the scene.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mRays->mIcon = "bolt";
        mView->mRays->mColor = palette::kGold;
        Play();
    }

    Routine Play() {
        co_await seconds(kBeforeSound);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET);
        co_await seconds(kShown);
        Close();
    }

    // The next window may be opened only when this one is gone.
    void OnDestroyScene() override {
        // The base class finishes its own work first, so that whatever the callback opens comes
        // after it.
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    // The plate covers the whole screen and catches the rays itself, so that taps don't reach what
    // lies beneath while the cheer runs.
    plate(stretched(node(), "Dim"), kPlate, 0).GetComponent<Image>()->SetCatchesRays(true);
    put(stretched(node(), "Light"), mRays);
    dock(*mRays.node(), {.5f, .5f}, {0, 170}, {760, 760});

    Node& stage = dock(box(node(), "Stage"), {.5f, .5f}, {0, -40}, {700, 0});
    column(stage, {}, 16);
    put(stage, mShoutTxt, mInfoTxt);
    shout(mShoutTxt, 80);
    say(mInfoTxt, 30);
}

SCREEN("Prefabs/Match/match_result_giantkilling_success", .back = false)

}  // namespace
}  // namespace Palvo::Scenes::GiantKilling
