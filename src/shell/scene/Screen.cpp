#include "shell/scene/Screen.h"

#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "model/open/Page.h"
#include "shell/scene/Grouper.h"

namespace Palvo::Scene {

void ScreenBase::ReceiveArgument(const String&, const Box& arg) {
    auto builder = arg.get<Open::Builder>();
    mIsChild = builder && builder->isOverlay();
    take(builder);
}

void ScreenBase::ReceiveArgumentNothing(const String&) { take(nullptr); }

void ScreenBase::OnInitScene() {
    Base::OnInitScene();
    Load();
}

void ScreenBase::_OnStartScene() {
    if (mMainView) return;  // a window above it has closed
    ScreenSettings settings = *static_cast<const ScreenSettings*>(sceneId->type->settings);
    bool framed = !isChildScene() || settings.tab != Header::None;
    if (!framed && settings.look == Look::Page) settings.look = Look::Dialog;
    Options(settings);
    SetBackKeyType(settings.back ? Normal : Disable);
    auto* view = makeView(settings);
    mMainView = view;
    SceneGrouper::inst().RegisterScene(*this, *view);
    if (framed) frame(settings);
    else if (settings.layer == RORUR::Ui::Layer::UI) view->CanvasLayerReorder();
    view->SecureInit();
    // If the screen's own code fails, it still opens and can be left.
    engine::guarded([&] { Show(); });
    view->AnimIn();
}

void ScreenBase::frame(const ScreenSettings& settings) {
    bool menu = settings.menu && !Palvo::Base::Tutorial::Manager::IsTutorial();
    Header::Bars bars{settings.top, settings.footer, settings.tab, menu, settings.players};
    if (settings.back && RORUR::Scene::Manager::IsBackScene()) bars.back = mMainView->mBack2PreviousSceneCb;
    mMainView->onInitHeader = unbound([bars] { Header::instance().Register(bars); });
}

void ScreenBase::CloseWith(const Box& result, const Callback<>& then) {
    if (std::exchange(mIsLeaving, true)) return;
    mMainView->AnimOut(bind(this, [result, then] {
        RORUR::Scene::Manager::BackScene(result);
        then();
    }));
}

void ScreenBase::OnDestroyScene() {
    SceneGrouper::inst().UnregisterScene(*this);
    if (!mMainView) return;
    // One that is on its way out goes when it has arrived.
    if (mMainView->isAnimatingOut())
        mMainView->AnimOut({}, bind(mMainView.get(), [view = mMainView.get()] { view->node().Destroy(); }));
    else mMainView->node().Destroy();
}

}  // namespace Palvo::Scene
