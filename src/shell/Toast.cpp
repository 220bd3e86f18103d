/*
 * Shows one message at a time: a new one destroys the one before it, and each destroys itself
 * after its time.
 */
#include "shell/Toast.h"

#include "engine/ui.h"
#include "framework/ui/Manager.h"

namespace Palvo::Toast {
namespace {

constexpr float kDuration = 2;  // seconds that the words stay

struct ToastView : Component {
    ELEMENT(Label, mMessageTxt);

    Routine EndLater() {
        // Unscaled, so a paused or slowed game doesn't keep the words on the screen longer.
        co_await unscaledSeconds(kDuration);
        node().Destroy();
    }
};

Handle<ToastView> gShown;

}  // namespace

void Show(const String& message) {
    if (gShown) gShown->node().Destroy();
    gShown =
        RORUR::Ui::Manager::Create<ToastView>("Prefabs/Common/toast", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
    gShown->mMessageTxt->SetText(message);
    gShown->node().GetOrAddComponent<GroupAlpha>()->SetBlocksRays(false);
    gShown->EndLater();
}

}  // namespace Palvo::Toast
