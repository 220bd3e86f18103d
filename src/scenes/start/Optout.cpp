// How to opt out of advertisements that go by the device.
#include "scenes/start/Consent.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Optout {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, moptoutText, text("gamestart_title_agreement_optout_android"));
    ELEMENT(Nested<Button>, PiOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->PiOkBtn->onClick = bind(this, [this] {
            mBuilder->read();
            CloseWith(mBuilder);  // a result keeps what lies below dark until the next window comes
        });
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_GDPROptout", .back = false, .backSound = se_sys::SE_SYSTEM_ERROR)

}  // namespace
}  // namespace Palvo::Scenes::Optout
