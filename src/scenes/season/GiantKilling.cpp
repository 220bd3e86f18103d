// Cheers a win over a stronger club.
#include "engine/ui/Kit.h"
#include "model/open/Season.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::GiantKilling {
namespace {

constexpr float kBeforeSound = .1f, kShown = 1.8f;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mShoutTxt, text("giant_killing_title"));
    ELEMENT(Label, mInfoTxt, text("giant_killing_info"));
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override { mView->StartRoutine(Play()); }

    Routine Play() {
        co_await seconds(kBeforeSound);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET);
        co_await seconds(kShown);
        Close();
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = window(node());
    Node& bolt = box(row(box(sheet)));
    paint(bolt, kWhite, {.fill = kNothing, .icon = "bolt", .iconShare = 1, .iconColor = kGold});
    room(bolt, {.width = 180, .height = 180, .minWidth = 180, .minHeight = 180, .growX = 0});
    put(sheet, mShoutTxt, mInfoTxt);
    shout(mShoutTxt, 68);
    say(mInfoTxt, 28);
}

SCREEN("Prefabs/Match/match_result_giantkilling_success", .back = false)

}  // namespace
}  // namespace Palvo::Scenes::GiantKilling
