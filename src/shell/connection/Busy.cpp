#include "shell/connection/Busy.h"

#include "engine/ui.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Base.h"

namespace Palvo::Connection {
namespace {

constexpr int kDots = 3, kDotsASecond = 3;
constexpr double kPatience = .3;  // seconds without the sign, in which most replies come
constexpr double kFadeTime = .1;  // seconds

int gHolders = 0;

struct BusySign : Component {
    ELEMENT(Image, mSpinImg, icon("refresh"));
    ELEMENT(Label, mLoading);
    double mBegins = Clock::unscaledTime() + kPatience;

    void OnStart() override {
        engine::kit::outline(mLoading);
        node().GetComponent<Animator>()->SetEnabled(false);  // it would fade in without any patience
        OnFrame();
    }
    void OnFrame() override {
        double share = (Clock::unscaledTime() - mBegins) / kFadeTime;
        node().GetComponent<GroupAlpha>()->SetAlpha(float(std::clamp(share, 0., 1.)));

        mSpinImg->node().SetLocalEulerAngles({0, 0, -360 * float(Clock::unscaledTime())});
        String words = T("common_loading");
        // The dots that are not seen keep their room, so that the sign keeps its width.
        int seen = int(Clock::unscaledTime() * kDotsASecond) % (kDots + 1);
        String dot = T("common_loading_dot");
        for (int i = 0; i < kDots; ++i) words = words + (i < seen ? dot : "<color=#00000000>" + dot + "</color>");
        mLoading->SetText(words);
    }
};

Handle<BusySign>& gSign = *new Handle<BusySign>;  // for requests that the end of the program finds under way

}  // namespace

Busy::Busy() {
    Scene::Base::DisableBackKey();
    ++gHolders;
    if (gSign) return;
    gSign =
        RORUR::Ui::Manager::Create<BusySign>("Prefabs/Loading/loading", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
    Node* blocker = Node::Create("blocker", &gSign->node());
    blocker->Fill();
    blocker->AddComponent<Image>()->SetColor({0, 0, 0, 0});
}

Busy::~Busy() {
    Scene::Base::EnableBackKey();
    --gHolders;
    if (gHolders == 0 && gSign) std::exchange(gSign, nullptr)->node().Destroy();
}

bool isBusy() { return gHolders > 0; }

}  // namespace Palvo::Connection
