#include "ui/ViewBase.h"

#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"

namespace DaskExtensions {
namespace {

constexpr int kFirstOrder = 11;  // the header's canvas has 10

// The canvases that have been raised, the lowest first. The list is never deleted: views may still end while the program exits.
std::vector<Handle<Canvas>>& gRaised = *new std::vector<Handle<Canvas>>;

void forgetRaised(const Canvas* canvas) {
    std::erase_if(gRaised, [canvas](auto& raised) { return !raised || raised == canvas; });
}

}  // namespace

void raiseOverWindows(Node& node) {
    auto* canvas = node.GetComponent<Canvas>();
    if (!canvas) return;
    forgetRaised(canvas);
    canvas->SetSortingOrder(gRaised.empty() ? kFirstOrder : gRaised.back()->sortingOrder() + 1);
    gRaised.push_back(canvas);
}

void ViewBase::OnCreate() {
    mCanvasGroup = node().GetComponent<GroupAlpha>();
    if (enabled()) Init();  // a view that is switched off waits for SecureInit()
    CreateBlocker();
}

// The view stands at the beginning of its animation until it plays in.
void ViewBase::OnStart() {
    mAnimator = node().GetComponent<Animator>();
    if (!mAnimator) return;
    mAnimator->Update(0);
    mAnimator->SetEnabled(false);
}

bool ViewBase::OnMessage(const String& method, const String&) {
    if (method == "AnimInEnd") AnimInEnd();
    else if (method == "AnimOutEnd") AnimOutEnd();
    else return method == "AnimNext" || method == "AnimNextEnd" || method == "OnAnimationEvent";  // known, but nothing to do
    return true;
}

void ViewBase::Init() {
    if (mStateMachine != JustCreated) return;
    mStateMachine = Inited;
    OnInit();
}

void ViewBase::SecureInit() {
    Init();
    if (mStateMachine != Inited) return;
    mStateMachine = LateInited;
    LateInit();
}

void ViewBase::Uninit() {
    if (mStateMachine == Uninited) return;
    if (mStateMachine > Inited) UnLateInit();
    // These two run even if OnInit() never has, since somebody may wait for the view to be gone.
    UnOnInit();
    Destructor();
    CanvasLayerRevert();
    mStateMachine = Uninited;
}

void ViewBase::AnimIn() {
    mBlockAnimIn = true;
    applyBlocker();
    onInitHeader();
    CoAnimIn();
}

Routine ViewBase::CoAnimIn() {
    co_await endOfFrame();  // OnStart() has run by then, which finds the animator and switches it off
    if (mAnimator) mAnimator->SetEnabled(true);
    if (!canMove()) skipAnimIn();
}

bool ViewBase::canMove() const { return mAnimator && mAnimator->speed() != 0 && node().activeInHierarchy(); }

// A view that has left already can't play out again, so nobody may wait for it to do so.
bool ViewBase::hasLeft() const { return mAnimator->state().name == "Out"; }

// A view that can't move is at once where the movement would have led.
void ViewBase::skipAnimIn() {
    constexpr float kAtEnd = 1;
    if (mAnimator) {
        mAnimator->Play(mAnimator->state().name, kAtEnd);
        mAnimator->Update(0);
    }
    if (mBlockAnimIn) AnimInEnd();
}

// Somebody waits for the end, even of a view that was switched off on its way.
void ViewBase::OnDisable() {
    if (mBlockAnimIn) skipAnimIn();
    if (mBlockAnimOut) AnimOutEnd();
}

void ViewBase::AnimInEnd() {
    mBlockAnimIn = false;
    applyBlocker();
}

void ViewBase::AnimOut(Callback<> changeSceneCb, Callback<> hideSceneCb) {
    mAnimEndChangeSceneCb += changeSceneCb;
    mAnimEndHideSceneCb += hideSceneCb;
    if (std::exchange(mBlockAnimOut, true)) return;
    headerTransitionBegins();
    applyBlocker();
    if (!canMove() || hasLeft()) return AnimOutEnd();
    mAnimator->SetEnabled(true);
    mAnimator->SetBool("MenuOut", true);
}

void ViewBase::AnimOutEnd() {
    mBlockAnimOut = false;
    applyBlocker();
    if (mAnimator) mAnimator->SetBool("MenuOut", false);
    std::exchange(mAnimEndChangeSceneCb, {})();
    std::exchange(mAnimEndHideSceneCb, {})();
}

Node* ViewBase::makeBlocker() {
    Node* blocker = Node::Create("blocker", &node(), Node::kInactive);
    blocker->Fill();
    blocker->AddComponent<Image>()->SetColor({0, 0, 0, 0});
    return blocker;
}

void ViewBase::CreateBlocker() {
    mBlockerGo = makeBlocker();
    applyBlocker();
}

Node* ViewBase::CloneBlockerGo() {
    if (!mBlockerGo) CreateBlocker();
    Node* blocker = makeBlocker();
    applyBlocker();  // lays the view's own blocker on top again
    return blocker;
}

void ViewBase::applyBlocker() {
    if (!mBlockerGo) return;
    mBlockerGo->SetSiblingIndex(mBlockerGo->parent()->childCount() - 1);
    mBlockerGo->SetActive(isBlockerActive());
}

void ViewBase::SendBlock(bool block) {
    mBlockScene = block;
    applyBlocker();
}

float ViewBase::alpha() const { return mCanvasGroup ? mCanvasGroup->alpha() : 1; }

void ViewBase::CanvasLayerReorder() { raiseOverWindows(node()); }
void ViewBase::CanvasLayerRevert() { forgetRaised(node().GetComponent<Canvas>()); }

void ViewBase::ReviveHeaderFromPreviousScene() {
    headerForgetsView();
    if (ViewBase* below = viewBelow(*this)) below->onInitHeader();
}

}  // namespace DaskExtensions
