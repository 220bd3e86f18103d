#include "shell/scene/Screen.h"

#include "engine/ErrorCount.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/open/Page.h"
#include "shell/Context.h"
#include "shell/scene/Grouper.h"
#include "ui/PickUp.h"

namespace Palvo::Scene {

using RORUR::Scene::Manager;

namespace {

struct WayOut : Component {
    ELEMENT(Button, mWayOutBtn, text("common_back"));
};

bool isInSystemLayer(DaskExtensions::ViewBase* view) {
    auto* group = view ? view->node().GetComponent<RORUR::Ui::Group>() : nullptr;
    return group && group->layer == RORUR::Ui::Layer::System;
}

// Calls once something has thrown and no window lies over the scene. It stops waiting, too, when the scene has gone: `call` is bound
// to the scene, and does nothing then.
Routine afterException(Handle<Base> scene, Callback<> call) {
    co_await until([scene, before = engine::exceptionCount()] {
        return !scene || (engine::exceptionCount() != before && !Manager::IsCovered(*scene));
    });
    call();
}

}  // namespace

void ScreenBase::ReceiveArgument(const String&, const Box& arg) {
    auto builder = arg.get<Open::Builder>();
    mIsChild = builder && builder->isOverlay();
    take(builder);
}

void ScreenBase::OnInitScene() {
    Base::OnInitScene();
    Load();
}

void ScreenBase::_OnStartScene() {
    ScreenSettings settings = *static_cast<const ScreenSettings*>(sceneId->type->settings);
    bool hasHeader = !isChildScene() || settings.tab != Header::None;
    if (!hasHeader && settings.look == Look::Page) settings.look = Look::Dialog;

    Options(settings);

    // Messages are in the System layer. A window that opens over one has to be there, too, or it would lie behind the message.
    auto wayBack = isChildScene() ? Manager::Peek() : nullptr;
    auto below = wayBack ? wayBack->scene.as<ScreenBase>() : nullptr;
    if (below && isInSystemLayer(below->mainView())) settings.layer = RORUR::Ui::Layer::System;

    SetBackKeyType(settings.back ? Normal : Disable);
    mBackSound = settings.backSound;

    auto* view = makeView(settings);
    mMainView = view;
    SceneGrouper::inst().RegisterScene(*this, *view);

    // A window with a tab lies below the header, like a page. Any other lies over the header and over all earlier windows; in the
    // System layer, it does so by itself.
    if (hasHeader) prepareHeader(settings);
    else if (settings.layer == RORUR::Ui::Layer::UI) view->CanvasLayerReorder();
    mHidesHeader = settings.hidesHeader;
    if (mHidesHeader) view->onInitHeader = [] { Header::instance().Hide(Header::Exit::FadeBelowWindow); };
    view->SecureInit();  // runs its OnInit() and LateInit(), unless they have run

    // A page without a back button has only its own code to leave by, so after an exception it gets another way out: home. There is
    // none yet on the first pages, which have no header and don't know the club. Windows are left out, since some ask for consent.
    bool hasHome = settings.top != Header::NoTop || Context::GetClubInfo();
    if (!settings.back && !isChildScene() && hasHome)
        view->StartRoutine(afterException(this, bind(this, [this, settings] { offerWayOut(settings); })));

    if (!engine::guarded([&] { Show(); })) offerWayOut(settings);
    view->AnimIn();
}

void ScreenBase::prepareHeader(const ScreenSettings& settings) {
    bool menu = settings.menu && !Palvo::Base::Tutorial::Manager::IsTutorial();
    Header::Bars bars = {.top = settings.top,
        .footer = settings.footer,
        .tab = settings.tab,
        .menu = menu,
        .players = settings.players,
        .tabs = settings.tabs,
        .canTopUp = settings.canTopUp};
    bool leadsBack = settings.leadsHome || Manager::IsBackScene();
    if (settings.back && settings.backButton && leadsBack) bars.back = mMainView->mBack2PreviousSceneCb;
    mMainView->onInitHeader = unbound([bars] { Header::instance().Register(bars); });
    // A guide's full-screen button lies over the header, and so over this page: it has to let taps through.
    Util::UI::YieldFullScreenButtonsTo(*mMainView);
}

// After an exception, the screen's own buttons and back handling may be dead.
void ScreenBase::offerWayOut(const ScreenSettings& settings) {
    if (mWayOut) return;
    auto* sheet =
        RORUR::Ui::Manager::Create<WayOut>("Prefabs/Common/way_out", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
    mWayOut = &sheet->node();
    bool goesBack = isChildScene() || (settings.back && Manager::IsBackScene());
    sheet->mWayOutBtn->onClick = bind(this, [this, goesBack] {
        if (goesBack) Base::OnBack2PreviousScene();
        else if (!Manager::NextScene()) Context::GoHome();  // unless another screen is coming already
    });
}

void ScreenBase::CloseWith(const Box& result, const Callback<>& then) {
    Callback<> goBack = bind(this, [this, result, then] {
        if (mHidesHeader) mMainView->ReviveHeaderFromPreviousScene();

        // While the view played itself out, the way back may have gone, or a change may have begun that takes this scene away.
        if (!Manager::IsBackScene()) isLeaving = false;  // the screen stays after all
        else if (!Manager::IsBeingReplaced(*this)) Manager::BackScene(result);
        then();
    });

    // What lies below stays dark if something may follow: on this answer, or because the window below is about to leave as well.
    bool mayLeadOn = mLeadsOn && (result || then);
    auto below = Manager::Peek() ? Manager::Peek()->scene : nullptr;
    bool keepsGround = isChildScene() && (mayLeadOn || (below && below->isLeaving));

    auto* view = &*mMainView;  // throws when the view is gone, which ends a handler that comes too late
    BeginLeaving(bind(view, [view, goBack, keepsGround] {
        if (keepsGround) SceneGrouper::inst().KeepGround(*view);
        view->AnimOut(goBack);
    }));
}

void ScreenBase::OnDestroyScene() {
    Base::OnDestroyScene();
    if (mWayOut) mWayOut->Destroy();
    SceneGrouper::inst().UnregisterScene(*this);
    if (!mMainView) return;

    // A view that is playing itself out is destroyed at the end of that. AnimOut() doesn't begin anew, but takes the callback.
    if (mMainView->isAnimatingOut()) {
        const Callback<> noSceneChange = {};
        mMainView->AnimOut(noSceneChange, bind(mMainView.get(), [view = mMainView.get()] { view->node().Destroy(); }));
    } else mMainView->node().Destroy();
}

}  // namespace Palvo::Scene
