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
constexpr float kFadeTime = .1f;  // seconds
constexpr double kPause = .1;     // seconds in which another request often follows

int gHolders = 0;

// Nobody can tap between Begin() and End(). The sign is seen only a while after Begin(), and fades out after End().
struct BusySign : Component {
    ELEMENT(Image, mSpinImg, icon("refresh"));
    ELEMENT(Label, mLoading);

    void Begin();
    void End();
    void OnStart() override;
    void OnFrame() override;
    bool isSeen() const { return mAlpha > 0; }

private:
    double mSeenFrom = 0, mEndTime = 0;
    float mAlpha = 0;
    bool mHasEnded = false;
};

Handle<BusySign>& gSign = *new Handle<BusySign>;  // never destroyed: requests may still be under way when the program ends

// Shows the sign, after a while without it. A sign that is still seen stays, or it would blink between two requests.
void BusySign::Begin() {
    mHasEnded = false;
    mSeenFrom = Clock::unscaledTime() + (mAlpha > 0 ? 0 : kPatience);
    node().GetComponent<GroupAlpha>()->SetBlocksRays(true);
}

// Lets the sign fade out. Called once more when it has, to destroy it.
void BusySign::End() {
    mHasEnded = true;
    mEndTime = Clock::unscaledTime();
    node().GetComponent<GroupAlpha>()->SetBlocksRays(false);
    if (mAlpha > 0) return;

    // A sign that is destroyed still has its last OnFrame, which comes here again. By then, gSign may be the next sign.
    if (gSign == this) gSign = nullptr;
    node().Destroy();
}

void BusySign::OnStart() {
    engine::kit::outline(mLoading);
    node().GetComponent<Animator>()->SetEnabled(false);  // it would fade in without any patience
    OnFrame();
}

void BusySign::OnFrame() {
    double now = Clock::unscaledTime();
    bool isSeen = !mHasEnded && now >= mSeenFrom;
    bool mayBeginAnew = mHasEnded && now < mEndTime + kPause;  // meanwhile, the sign stays as it is
    float step = Clock::unscaledDeltaTime() / kFadeTime;
    if (!mayBeginAnew) mAlpha = std::clamp(mAlpha + (isSeen ? step : -step), 0.f, 1.f);
    node().GetComponent<GroupAlpha>()->SetAlpha(mAlpha);
    if (mHasEnded && mAlpha == 0) return End();

    mSpinImg->node().SetLocalEulerAngles({0, 0, -360 * float(Clock::unscaledTime())});
    String words = T("common_loading");
    // The dots that are not seen keep their room, so that the sign keeps its width.
    int seen = int(Clock::unscaledTime() * kDotsASecond) % (kDots + 1);
    String dot = T("common_loading_dot");
    for (int i = 0; i < kDots; ++i) words = words + (i < seen ? dot : "<color=#00000000>" + dot + "</color>");
    mLoading->SetText(words);
}

BusySign* makeSign() {
    auto* sign =
        RORUR::Ui::Manager::Create<BusySign>("Prefabs/Loading/loading", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
    Node* blocker = Node::Create("blocker", &sign->node());
    blocker->Fill();
    blocker->AddComponent<Image>()->SetColor({0, 0, 0, 0});
    return sign;
}

}  // namespace

Busy::Busy() {
    Scene::Base::DisableBackKey();
    ++gHolders;
    if (gHolders > 1 && gSign) return;  // the sign may be missing: Ui::Manager::Clear() destroys it, too
    if (!gSign) gSign = makeSign();
    gSign->Begin();
}

Busy::~Busy() {
    Scene::Base::EnableBackKey();
    --gHolders;
    if (gHolders == 0 && gSign) gSign->End();
}

bool isBusy() { return gHolders > 0; }
bool isBusySeen() { return gSign && gSign->isSeen(); }

}  // namespace Palvo::Connection
