#include "shell/connection/Busy.h"

#include "engine/ui.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Base.h"

namespace Palvo::Connection {
namespace {

int gHolders = 0;

struct BusySign : Component {
    ELEMENT(Image, mSpinImg);
    void OnFrame() override { mSpinImg->node().SetLocalEulerAngles({0, 0, -360 * float(Clock::unscaledTime())}); }
};

Handle<BusySign>& gSign = *new Handle<BusySign>;  // for requests that the end of the program finds under way

}  // namespace

Busy::Busy() {
    Scene::Base::DisableBackKey();
    if (gHolders++ == 0)
        gSign = RORUR::Ui::Manager::Create<BusySign>(
            "Prefabs/Loading/loading", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
}

Busy::~Busy() {
    Scene::Base::EnableBackKey();
    if (--gHolders == 0 && gSign) gSign->node().Destroy();
}

bool isBusy() { return gHolders > 0; }

}  // namespace Palvo::Connection
