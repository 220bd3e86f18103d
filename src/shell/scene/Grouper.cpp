#include "shell/scene/Grouper.h"

#include "engine/ui/Canvas.h"
#include "framework/scene/Manager.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Screen.h"
#include "ui/Background.h"
#include "ui/Tween.h"

using DaskExtensions::ViewBase;

namespace Palvo::Scene {

constexpr float kGroundFade = .1f;    // seconds, like that of a window
constexpr double kLoadPatience = .4;  // seconds; the busy sign itself is seen .3 seconds later
constexpr int kPatience = 2;          // frames that the answer to a window may take to open the next one

SceneGrouper& SceneGrouper::inst() {
    static Handle<SceneGrouper> one;
    if (!one) one = Node::Create("SceneGrouper", Node::KeptRoot())->AddComponent<SceneGrouper>();
    return *one;
}

void SceneGrouper::RegisterScene(Base& scene, ViewBase& view) {
    LiftGround();
    if (scene.isChildScene()) {
        mChildren.push_back({&scene, &view});
    } else {
        mBase = {&scene, &view};
        mChildren.clear();
    }
    view.mBack2PreviousSceneCb = bind(&scene, &Base::Back2PreviousScene);
}

void SceneGrouper::UnregisterScene(Base& scene) {
    std::erase_if(mChildren, [&](const Entry& child) { return child.scene.get() == &scene; });
}

static bool hasBars(const RORUR::Scene::Base* screen) {
    auto* settings = screen ? static_cast<const ScreenSettings*>(screen->sceneId->type->settings) : nullptr;
    return !settings || settings->top != Header::NoTop;
}

// Keeps the picture behind the pages from lighting up between two of them.
void SceneGrouper::KeepPictureDark() {
    // Most pages have bars, or a veil over the picture. The others show it as their scenery, unless they have a dark ground like a
    // window, which they leave behind.
    bool hasBarsOrVeil = !page() || hasBars(baseScene()) || page()->Find("Veil");
    bool isLikeWindow = !hasBarsOrVeil && page()->GetComponent<Image>();
    if (isLikeWindow) return KeepGround(*mBase.view);

    // Scenery stays bright until the next page comes, unless that has bars. On the way back, the next page isn't known yet and
    // counts as one with bars.
    bool staysBright = !hasBarsOrVeil && !hasBars(RORUR::Scene::Manager::NextScene());
    if (!staysBright) Palvo::Base::BG::Manager::Veil(page());
}

void SceneGrouper::ExecuteAnimOuts(const Callback<>& done) {
    mCb += done;
    if (std::exchange(mLeaving, true)) return;  // whoever asks meanwhile is answered with the others
    KeepPictureDark();
    auto leaving = mChildren;
    if (mBase.view) leaving.insert(leaving.begin(), mBase);

    // One more than there are views, for the last call below: nobody is told before every view has been asked to leave.
    nofScene2Remove = int(leaving.size()) + 1;
    for (auto& entry : leaving)
        if (entry.view) entry.view->AnimOut(bind(this, &SceneGrouper::CountLeftView));
        else CountLeftView();
    CountLeftView();
}

void SceneGrouper::KeepGround(const ViewBase& answered) {
    Node& window = answered.node();
    auto* dark = window.GetComponent<Image>();
    bool hasFaded = answered.alpha() == 0;  // another window lay over it
    if (!dark || hasFaded) return;

    LiftGround();
    mGround = Node::Create("Ground", window.parent());
    mGround->Fill();
    mGround->SetSiblingIndex(window.siblingIndex());
    mGround->AddComponent<Canvas>()->SetSortingOrder(window.GetComponent<Canvas>()->sortingOrder());
    auto* ground = mGround->AddComponent<Image>();
    ground->CopyFrom(*dark);
    ground->SetCatchesRays(false);
    dark->SetColor({0, 0, 0, 0});
}

// Lets the dark ground fade that an answered window has left. It fades slowly at first: together with the ground of the window
// that comes, it is as dark as before.
void SceneGrouper::LiftGround() {
    if (!mGround) return;
    Node* ground = std::exchange(mGround, nullptr).get();
    TweenAlpha& fade = TweenAlpha::Get(*ground, "Fade", 1, 0);
    fade.SetEndCb(bind(ground, [ground] { ground->Destroy(); }));
    fade.To(0, kGroundFade, {}, CustomEase::EaseType::QuadIn);
}

void SceneGrouper::OnLateFrame() {
    ShowBusyWhileLoading();

    // Lifts the dark ground when no other window follows. That is so once the scene below has had control for a few frames.
    auto* scene = RORUR::Scene::Manager::CurrentScene();
    bool hasControl = scene && scene->state() == Base::Play && !scene->isLeaving;
    mQuietFrames = hasControl && !Connection::isBusy() ? mQuietFrames + 1 : 0;
    if (mQuietFrames > kPatience) LiftGround();
}

// Tells the user when a screen takes long to open, as one does whose files come from a distant server.
void SceneGrouper::ShowBusyWhileLoading() {
    using RORUR::Scene::Manager;
    auto isLoading = [](auto* scene) { return scene && !scene->Ready(); };
    bool isAnyLoading = isLoading(Manager::NextScene()) || isLoading(Manager::NextAddScene());
    // A window may open meanwhile, as after a refused call. The sign must not keep anybody from answering it.
    auto* current = Manager::CurrentScene();
    bool isWindowOpen = current && current->state() == Base::Play;

    double now = Clock::unscaledTime();
    if (!isAnyLoading || isWindowOpen) {
        mLoadsSince = now;
        mBusy.reset();
        return;
    }

    // A sign that is still seen after a slow call stays, or it would soon come again.
    bool isLong = now >= mLoadsSince + kLoadPatience || Connection::isBusySeen();
    if (isLong && !mBusy) mBusy.emplace();
}

void SceneGrouper::CountLeftView() {
    --nofScene2Remove;
    if (nofScene2Remove > 0) return;
    mBase = {};
    mChildren.clear();
    mLeaving = false;

    Callback<> done = std::exchange(mCb, {});  // taken out first, since it may lead to the next call of ExecuteAnimOuts()
    done();
}

ViewBase* SceneGrouper::GetPreviousView(const ViewBase& view) const {
    if (mBase.view == &view) return nullptr;
    for (size_t i = 1; i < mChildren.size(); ++i)
        if (mChildren[i].view == &view) return mChildren[i - 1].view.get();
    return mBase.view.get();
}

bool SceneGrouper::IsInTheGroup(const ViewBase& view) const {
    return mBase.view == &view || std::ranges::any_of(mChildren, [&](const Entry& child) { return child.view == &view; });
}

bool SceneGrouper::IsInTheChildGroup(const Base& scene) const {
    return std::ranges::any_of(mChildren, [&](const Entry& child) { return child.scene.get() == &scene; });
}

Base* SceneGrouper::FindChildScene(const String& sceneId) const {
    for (auto& child : mChildren)
        if (child.scene && child.scene->sceneId->name == sceneId) return child.scene.get();
    return nullptr;
}

}  // namespace Palvo::Scene

DaskExtensions::ViewBase* DaskExtensions::viewBelow(const ViewBase& view) {
    return Palvo::Scene::SceneGrouper::inst().GetPreviousView(view);
}
