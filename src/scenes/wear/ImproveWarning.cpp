// Asks before a piece of gear is used up that has been improved itself.
#include "scenes/wear/WearViews.h"

namespace Palvo::Scenes::Wear::Improve::Warning {
namespace {

// Shows the piece and asks whether it may be used up. It improves nothing itself: confirming
// closes the window with the opener's callback, and cancelling closes it without.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoText, text("wear_improve_warning_info"), heading);
    ELEMENT(WearDetailShield, mWearIconPi, span(.3f));
    ELEMENT(Label, mMessageText, text("wear_improve_warning_message"));
    ELEMENT(Button, mConfirmBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        ShowUntappable(*mView->mWearIconPi, mBuilder->mTargetWearData);
        // The callback is read from the builder at the tap, not when the window is shown.
        mView->mConfirmBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mConfirmBtnCb); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_accessory_improvement_check")

}  // namespace
}  // namespace Palvo::Scenes::Wear::Improve::Warning
