#include "framework/scene/Manager.h"

#include "engine/Log.h"

#include <cstring>

namespace RORUR::Scene {
namespace {

Handle<Manager> instance_;
// The return stack, from the newest entry to the oldest. It is never destroyed: at exit, what the scenes' arguments hold could
// need things that are gone already.
Array<Ref<Attribute>>& stackList_ = *new Array<Ref<Attribute>>(0);
Handle<ITransition> defaultTransition_;
String sceneNameSpace_ = "";

constexpr bool kBackable = true, kNoReturn = false;
constexpr bool kForward = true, kBack = false;  // the halves of a transition: the old scene leaves, the new one comes

bool done(const Handle<ITransition>& transition) { return !transition || transition->IsDone(); }

// Whether this scene comes back because the window over it closes. If not, it is a new window.
bool isWayBack(const Base& scene) { return bool(scene.attr->scene); }

}  // namespace

// The ends of the table that SCENE_CLASS fills. The linker defines them, but not in a program without any screen.
extern "C" {
[[gnu::weak]] extern const SceneClass __start_scene_classes[];
[[gnu::weak]] extern const SceneClass __stop_scene_classes[];
}

const SceneClass* findClass(std::string_view id) {
    for (const SceneClass* c = __start_scene_classes; c != __stop_scene_classes; ++c)
        if (id == c->id) return c;
    return nullptr;
}

Ref<Attribute> Attribute::Backable() {
    auto made = New<Attribute>();
    made->backable = true;
    return made;
}

Ref<Attribute> Attribute::NoReturnNoAnim() {
    auto made = New<Attribute>();
    made->currentEndAnim = made->nextStartAnim = false;
    return made;
}

Ref<Attribute> Attribute::BackableNoAnim() {
    auto made = NoReturnNoAnim();
    made->backable = true;
    return made;
}

void Manager::Initialize(const String& sceneNameSpace, ITransition* defaultTransition) {
    sceneNameSpace_ = sceneNameSpace;
    defaultTransition_ = defaultTransition;
}

void Manager::Terminate() { instance_ = nullptr; }

void Manager::SetDefaultTransition(ITransition* defaultTransition) {
    // While the present one plays, it stays: the change that it belongs to waits for it.
    if (done(defaultTransition_)) defaultTransition_ = defaultTransition;
}

Manager* Manager::InstanceGet() { return instance_.get(); }
Base* Manager::CurrentScene() { return instance_ ? instance_->current_.get() : nullptr; }
Base* Manager::NextScene() { return instance_ ? instance_->next_.get() : nullptr; }
Base* Manager::NextAddScene() { return instance_ ? instance_->nextAdd_.get() : nullptr; }

bool Manager::IsCovered(const Base& scene) {
    return stackList_.find([&](auto& entry) { return entry->scene.get() == &scene; });
}

bool Manager::IsBeingReplaced(const Base& scene) {
    auto& mode = instance_->mode_;
    return &scene != NextScene() && (mode.isState(Init) || mode.isState(CurrentEndAnim) || mode.isState(Remove));
}

void Manager::OnCreate() {
    if (instance_) return Destroy();
    instance_ = this;
}

void Manager::OnDestroy() { BackKey::Unmount(this); }

// ---- The return stack

int Manager::BackSceneNum() { return stackList_.size(); }
const Array<Ref<Attribute>>& Manager::Stack() { return stackList_; }

void Manager::Push(const Ref<Attribute>& attr) {
    if (stackList_.size() == STACK_MAX) stackList_.removeAt(STACK_MAX - 1);
    stackList_.insert(0, attr);
}

Ref<Attribute> Manager::Pop() {
    Ref<Attribute> top = Peek();
    if (top) stackList_.removeAt(0);
    return top;
}

Ref<Attribute> Manager::Peek() { return stackList_.get(0); }
void Manager::ClearStack() { stackList_.clear(); }
void Manager::RemoveLastStack(int count) { stackList_.removeAt(0, count); }
void Manager::RemoveFirstStack(int count) { stackList_.removeAt(BackSceneNum() - count, count); }

void Manager::RemoveStack(const Array<Ref<Attribute>>& entries) {
    for (auto& entry : entries) stackList_.remove(entry);
}

// ---- Requests

void Manager::BootScene(const String& sceneId) {
    auto id = New<SceneID>();
    id->name = sceneId;
    Ref<Base> scene = instance_->make(id, Attribute::NoReturn());
    if (!scene) return;
    instance_->nextAdd_ = scene;  // like a window, since there is no scene that it could replace
    instance_->modeAdd_.set(AddInit);
    BackKey::Mount(instance_.get());
}

void Manager::request(const String& sceneId, const Box& arg, bool backable, ITransition* transition, const Finished& finished) {
    auto attr = New<Attribute>();
    attr->backable = backable;
    attr->arg = arg;
    attr->transition = transition;
    ChangeSceneAttribute(sceneId, attr, finished);
}

void Manager::ChangeScene(const String& sceneId, const Box& arg, const Finished& finished) {
    request(sceneId, arg, kBackable, nullptr, finished);
}

void Manager::ChangeSceneNoReturn(const String& sceneId, const Box& arg, const Finished& finished) {
    request(sceneId, arg, kNoReturn, nullptr, finished);
}

void Manager::ChangeSceneTransition(const String& sceneId, const Box& arg, ITransition* transition, const Finished& finished) {
    request(sceneId, arg, kBackable, transition, finished);
}

void Manager::ChangeSceneNoReturnTransition(
    const String& sceneId, const Box& arg, ITransition* transition, const Finished& finished) {
    request(sceneId, arg, kNoReturn, transition, finished);
}

// The manager that is to open this scene. The developers' galleries, which show controls without any scenes, have none.
static Manager* managerFor(const String& sceneId) {
    if (!instance_) logWarning("no scenes run here, so this one can't open: ", sceneId);
    return instance_.get();
}

void Manager::ChangeSceneAttribute(const String& sceneId, const Ref<Attribute>& attr, const Finished& finished) {
    if (Manager* manager = managerFor(sceneId)) manager->change(sceneId, attr, finished);
}

void Manager::AddScene(const String& sceneId, const Box& arg, const Finished& finished) {
    if (Manager* manager = managerFor(sceneId)) manager->add(sceneId, arg, finished);
}

void Manager::BackScene(const Box& result, const Finished& finished) { goBack(&result, finished); }
void Manager::BackSceneResultNothing(const Finished& finished) { goBack(nullptr, finished); }

void Manager::goBack(const Box* result, const Finished& finished) {
    Ref<Attribute> entry = Pop();
    if (!entry) return;
    // Kept in the entry, since a scene that is made anew gets all results that it has ever had.
    if (result && instance_->current_) entry->result[instance_->current_->sceneId] = *result;

    // A scene below a window is still there, and only comes back. Any other is made anew.
    if (entry->scene) instance_->closeWindow(entry, result ? *result : Box(), finished);
    else instance_->back(entry, finished);
}

Ref<Base> Manager::make(const Ref<SceneID>& id, const Ref<Attribute>& attr) {
    if (!id->type) id->type = findClass(id->name);
    if (!id->type) {
        logError("no such scene: ", sceneNameSpace_, ".", id->name, ".Scene");
        return nullptr;
    }
    Ref<Base> scene = id->type->make();
    engine::guarded([&] { scene->OnCreateScene(sceneNameSpace_, id->name, node()); });
    scene->parentTransform = &node();
    scene->sceneId = id;
    scene->attr = attr;
    return scene;
}

void Manager::tell(const Finished& finished, const Ref<Base>& scene) {
    engine::guarded([&] { finished(scene); });
}

Routine Manager::change(String sceneId, Ref<Attribute> attr, Finished finished) {
    while (!isIdle() || isCurrentLeaving()) co_await nextFrame();
    auto id = New<SceneID>();
    id->name = sceneId;
    Ref<Base> scene = make(id, attr);
    if (!scene) co_return;
    if (current_) {
        pushWayBack(*attr);
        scene->sendArgument(current_->sceneId, attr->arg);
    }
    tell(finished, scene);
    next_ = scene;
    mode_.init(Init);  // runs at once, up to the first state that waits
}

// Takes the entries of open windows off the stack, and adds one for the scene below them if the user may come back.
void Manager::pushWayBack(const Attribute& request) {
    Ref<Base> from = current_;

    while (stackList_.get(0) && stackList_[0]->scene) {
        Ref<Attribute> entry = Pop();
        from = entry->scene;
        removeList_.add(entry);
    }
    if (!request.backable) return;

    auto entry = New<Attribute>();
    entry->currentEndAnim = request.currentEndAnim;
    entry->nextStartAnim = request.nextStartAnim;
    entry->backID = from->sceneId;
    entry->arg = from->attr->arg;
    entry->result = from->attr->result;
    entry->transition = from->attr->transition;

    Push(entry);
}

Routine Manager::back(Ref<Attribute> entry, Finished finished) {
    while (!isIdle()) co_await nextFrame();
    Ref<Base> scene = make(entry->backID, entry);
    if (!scene) co_return;
    if (current_) {
        scene->sendArgument(current_->sceneId, entry->arg);
        for (auto& [from, result] : entry->result.copy())  // a copy, since the map may change while a result is received
            if (result) scene->sendResult(current_->sceneId, from, result);
    }
    next_ = scene;  // before tell(), unlike in change(): here, `finished` can already ask for NextScene()
    tell(finished, scene);
    mode_.init(Init);
}

// Goes back from the current window to the scene below it.
Routine Manager::closeWindow(Ref<Attribute> entry, Box result, Finished finished) {
    while (!modeAdd_.isState(AddNone)) co_await nextFrame();
    Ref<Base> scene = entry->scene;
    scene->attr = entry;  // from now on, isWayBack() is true for the scene

    // The window that closes is both the scene before and the one that sends the result.
    if (result && !scene->isGone()) scene->sendResult(current_->sceneId, current_->sceneId, result);

    tell(finished, scene);
    nextAdd_ = scene;
    modeAdd_.init(AddInit);
}

Routine Manager::add(String sceneId, Box arg, Finished finished) {
    while (!isAddable() || isCurrentLeaving()) co_await nextFrame();

    auto id = New<SceneID>();
    id->name = sceneId;
    Ref<Base> scene = make(id, Attribute::NoReturnNoAnim());
    if (!scene) co_return;

    auto entry = Attribute::NoReturnNoAnim();
    if (current_) {
        entry->scene = current_;
        entry->arg = current_->attr->arg;
        entry->result = current_->attr->result;
        scene->attr->arg = arg;
        scene->attr->result = entry->result;
        scene->sendArgument(current_->sceneId, arg);
    }

    Push(entry);
    tell(finished, scene);
    if (nextAdd_) addList_.add(nextAdd_);  // a window that isn't ready yet waits until this one has been closed
    nextAdd_ = scene;
    modeAdd_.init(AddInit);
}

bool Manager::isIdle() const { return mode_.isState(None) && modeAdd_.isState(AddNone); }

// A scene that leaves plays itself out, and then goes back by the newest entry of the stack. Until then, none may be added.
bool Manager::isCurrentLeaving() const { return current_ && current_->isLeaving && !current_->isGone(); }

// A scene that is being prepared may wait for an answer of the user, so a window can open meanwhile.
bool Manager::isAddable() const {
    bool pageWaits = mode_.isState(PrepareWait) && !next_->Ready();
    // Neither the first scene nor one that comes back because its window closes.
    bool isNewWindow = current_ && nextAdd_ && nextAdd_->mState == Base::Init;
    bool windowWaits = isNewWindow && modeAdd_.isState(AddPrepareWait) && !nextAdd_->Ready();
    return (mode_.isState(None) || pageWaits) && (modeAdd_.isState(AddNone) || windowWaits);
}

// ---- Every frame

void Manager::OnFrame() {
    mode_.proc();
    modeAdd_.proc();

    // As they are now: what runs below may open and close scenes.
    Ref<Base> current = current_;
    Ref<Base> next = next_;
    Ref<Base> added = nextAdd_;

    if (current && !current->isGone()) {
        current->UpdateCoroutine();
        auto& scene = *current;
        engine::guarded([&] {
            // A window that opens while the next page is being prepared gets no OnStartSceneWait().
            bool isPagePreparing = bool(next_);
            if (scene.Ready()) scene.Update();
            else if (!isPagePreparing && scene.mState == Base::Start) scene.OnStartSceneWait();
            else if (scene.mState == Base::PrepareEnd) scene.OnPrepareEndSceneWait();
        });
    }

    updateComing(next);
    updateComing(added);
}

void Manager::updateComing(const Ref<Base>& scene) {
    if (!scene || scene->isGone()) return;
    scene->UpdateCoroutine();
    if (!scene->Ready() && scene->mState == Base::Init) engine::guarded([&] { scene->OnInitSceneWait(); });
}

void Manager::OnBackKey() {
    if (current_ && !current_->isGone() && current_->enableBack) current_->OnBackScene();
}

// ---- The change machine

ITransition* Manager::transitionOf(const Base& scene) const {
    return scene.attr->transition ? scene.attr->transition.get() : defaultTransition_.get();
}

void Manager::Init_Init() {
    bool playing = current_ && current_->mState == Base::Play;
    if (playing) engine::guarded([&] { current_->OnNextScene(); });
    if (next_->mState == Base::None) next_->enter(Base::Init, &Base::OnInitScene);
    if (playing) {
        current_->enter(Base::Stop, &Base::OnStopControl);
        bool isNextAddScene = false;
        current_->prepareEnd(isNextAddScene);
    }
    mode_.set(CurrentEndAnim);
}

void Manager::CurrentEndAnim_Init() {
    ITransition* transition = transitionOf(*next_);
    if (next_->attr->currentEndAnim && transition) transition->Play(kForward);
    else if (!current_ || current_->Ready()) mode_.set(Remove);
}

void Manager::CurrentEndAnim_Proc() {
    if (done(transitionOf(*next_)) && (!current_ || current_->Ready())) mode_.set(Remove);
}

void Manager::Remove_Init() {
    if (!current_) return;
    if (current_->mState == Base::PrepareEnd) current_->enter(Base::End, &Base::OnEndScene);
    if (current_->mState == Base::End) current_->destroy();
    for (auto& entry : std::exchange(removeList_, {})) entry->scene->destroy();
    for (auto& scene : std::exchange(addList_, {})) scene->destroy();
}

// Not in Remove_Init, whose next state would begin at once. This one begins in the next frame, when the old scenes are gone.
void Manager::Remove_Proc() { mode_.set(PrepareWait); }

void Manager::PrepareWait_Init() {
    engine::guarded([&] { next_->OnDestroyedPrevScene(); });
    PrepareWait_Proc();  // asked at once, as in the other states that wait: so no frame is lost
}

// A window that has opened meanwhile is answered first. It is current then, while the old scene has been destroyed.
void Manager::PrepareWait_Proc() {
    bool isWindowOpening = !modeAdd_.isState(AddNone);
    bool isWindowOpen = current_ && !current_->isGone();
    if (next_->Ready() && !isWindowOpening && !isWindowOpen) mode_.set(Change);
}

void Manager::Change_Init() {
    current_ = std::exchange(next_, nullptr);
    logInfo("screen: ", current_->sceneId->name);
    if (current_->attr->clearStack) ClearStack();
    if (current_->mState == Base::Init) current_->enter(Base::Start, &Base::OnStartScene);
    mode_.set(PostWait);
}

void Manager::PostWait_Init() { PostWait_Proc(); }

void Manager::PostWait_Proc() {
    if (current_->Ready()) mode_.set(NextStartAnim);
}

void Manager::NextStartAnim_Init() {
    ITransition* transition = transitionOf(*current_);
    if (current_->attr->nextStartAnim && transition) transition->Play(kBack);
    mode_.set(Finish);
}

void Manager::Finish_Proc() {
    if (!done(transitionOf(*current_))) return;
    Handle<ITransition> own = current_->attr->transition;
    if (own && !own->IsStable()) {  // made for this change only
        own->gameObject().Destroy();
        current_->attr->transition = nullptr;
    }
    mode_.set(None);
}

void Manager::Finish_Term() {
    if (current_ && current_->mState == Base::Start) current_->enter(Base::Play, &Base::OnStartControl);
}

// ---- The add machine

// Opens a window that has waited for another one to close. For each window, the return stack has an entry with the scene
// below it. If the newest entry has the current scene, its window isn't open yet: it is the one that waits.
void Manager::AddNone_Init() {
    bool isItsTurn = !addList_.empty() && Peek() && Peek()->scene == current_;
    if (!isItsTurn) return;
    nextAdd_ = addList_.last();
    addList_.removeAt(addList_.size() - 1);
    modeAdd_.set(AddInit);
}

void Manager::AddInit_Init() {
    if (nextAdd_->mState == Base::None) nextAdd_->enter(Base::Init, &Base::OnInitScene);
    if (current_ && current_->mState == Base::Play) {
        current_->enter(Base::Stop, &Base::OnStopControl);
        current_->prepareEnd(!isWayBack(*nextAdd_));
    }
    modeAdd_.set(AddPrepareWait);
}

void Manager::AddPrepareWait_Init() { AddPrepareWait_Proc(); }

void Manager::AddPrepareWait_Proc() {
    if (nextAdd_->Ready() && (!current_ || current_->Ready())) modeAdd_.set(AddChange);
}

void Manager::AddChange_Init() {
    if (current_ && current_->mState == Base::PrepareEnd) current_->enter(Base::End, &Base::OnEndScene);
    if (current_ && isWayBack(*nextAdd_)) {
        if (current_->mState == Base::End) current_->destroy();
        if (!nextAdd_->isGone()) engine::guarded([&] { nextAdd_->OnDestroyedPrevScene(); });
    }

    current_ = std::exchange(nextAdd_, nullptr);
    logInfo("screen: ", current_->sceneId->name);
    current_->attr->scene = nullptr;  // after a way back, the scene would hold itself, and never be freed
    if (current_->mState == Base::Init || current_->mState == Base::End) current_->enter(Base::Start, &Base::OnStartScene);
    modeAdd_.set(AddPostWait);
}

void Manager::AddPostWait_Init() { AddPostWait_Proc(); }

void Manager::AddPostWait_Proc() {
    if (current_->Ready()) modeAdd_.set(AddFinish);
}

void Manager::AddFinish_Init() {
    if (current_->mState == Base::Start) current_->enter(Base::Play, &Base::OnStartControl);
    modeAdd_.set(AddNone);
}

}  // namespace RORUR::Scene

namespace Palvo::Util {

using RORUR::Scene::Manager;

// The oldest entry of that screen; -1 when there is none.
static int oldest(const String& name) {
    auto& stack = Manager::Stack();
    for (int i = stack.size() - 1; i >= 0; --i)
        if (stack[i]->backID && stack[i]->backID->name == name) return i;
    return -1;
}

void SceneStack::AggregationLoop(const String& sceneIdName) { Manager::RemoveLastStack(oldest(sceneIdName) + 1); }

void SceneStack::NextSceneStackDellAll(const String& sceneIdName1, const String& sceneIdName2) {
    int found = oldest(sceneIdName1);
    if (found < 0 && sceneIdName2) found = oldest(sceneIdName2);
    Manager::RemoveLastStack(found);  // the place of an entry is also how many lie above it; -1 takes off none
}

}  // namespace Palvo::Util
