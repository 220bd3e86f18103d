#include "shell/scene/Base.h"

#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "shell/Context.h"
#include "shell/Header.h"
#include "shell/Toast.h"
#include "shell/auto/Flow.h"
#include "shell/connection/Busy.h"
#include "shell/connection/Http.h"
#include "shell/scene/Grouper.h"
#include "ui/Background.h"
#include "ui/Sound.h"

#include <optional>

namespace Palvo::Scene {

using RORUR::Scene::Manager;
using namespace Scenes::Dialog;

namespace {

int gPreventBackKey = 0;  // how many have switched the back key off and not on again

// For a dialog that closes: calls only if this button was tapped.
Closed onIndex(Index wanted, const Callback<>& call) {
    if (!call) return {};  // the dialog sees by this that nothing follows
    return unbound([wanted, call](Index index) {
        if (index == wanted) call();
    });
}

Array<Button> buttonsWith(std::initializer_list<String> texts) {
    Array<Button> made(0);
    for (auto& text : texts) made.add({text});
    return made;
}

}  // namespace

// ---- Server jobs

uint32_t Base::uniqueProgressId() {
    while (existsProgress(mProgressId)) ++mProgressId;
    return mProgressId;
}

void Base::callHandler(const Reply& reply, int code, const OnReply& onSuccess, const JobOptions& options) {
    if (!mHasStarted && code != 0) mHasnetError = true;  // also after a refusal that the options let pass
    bool leadsHome = !options.stays && !options.ignoreResCode.contains(code);
    try {
        // Both checks tell the user of a failure. They are true only after a success.
        if (options.onLogicError) {
            if (!Context::ValidateNetworkErrorWithErrorHandle(code, options.onError, options.onLogicError)) return;
        } else if (!Context::ValidateNetworkError(code, leadsHome)) {
            if (options.onError) options.onError();
            return;
        }
        onSuccess(reply);
    } catch (const NoneError&) {
        if (!isGone()) throw;  // the screen has closed meanwhile: its reply is nobody's business any more
    }
}

uint32_t Base::sendBeforeOpening(const Request& request, const OnReply& onSuccess, const JobOptions& options) {
    uint32_t id = uniqueProgressId();
    // An open screen doesn't wait for the reply. If it did, no window could open over it to say that the request has failed.
    if (state() >= Start) {
        send(request, onSuccess, options);
        return id;
    }

    addProgress(id);
    Connection::Http::Request(
        request,
        [self = Ref<Base>(this), id, onSuccess, options](auto& reply, int code, const String&) {
            self->setDoneProgress(id, true);
            self->callHandler(reply, code, onSuccess, options);
        },
        options.retry);
    return id;
}

void Base::send(const Request& request, const OnReply& onSuccess, const JobOptions& options) {
    Connection::Http::Request(
        request,
        [self = Ref<Base>(this), onSuccess, options](
            auto& reply, int code, const String&) { self->callHandler(reply, code, onSuccess, options); },
        options.retry);
}

engine::WaitForValue<Base::Reply> Base::awaitReply(const Request& request, JobOptions options) {
    struct Outcome {
        std::optional<Reply> reply;  // holds none after a failure
        void Fail() { reply.emplace(); }
        // The routine goes on a frame after the reply. If its window could be closed until then, nobody would take the reply.
        std::optional<Connection::Busy> busy;
    };
    auto outcome = std::make_shared<Outcome>();

    options.onError = [outcome, onError = options.onError] {
        outcome->Fail();
        if (onError) onError();
    };
    if (options.onLogicError)
        options.onLogicError = [outcome, onLogicError = options.onLogicError](int code) {
            outcome->Fail();
            onLogicError(code);
        };

    OnReply keep = [outcome](const Reply& reply) {
        outcome->reply = reply;
        outcome->busy.emplace();
    };
    send(request, keep, options);

    auto result = [outcome] {
        outcome->busy.reset();
        if (!*outcome->reply) throw engine::Cancelled();
        return *outcome->reply;
    };
    return {until([outcome] { return outcome->reply.has_value(); }), result};
}

void Base::SetSceneBG(const String& name) {
    mHasOwnBackground = !name.empty();
    uint32_t id = uniqueProgressId();
    addProgress(id);
    Palvo::Base::BG::Manager::Load(name, bind(this, [this, id] { setDoneProgress(id, true); }));
}

// ---- Quick dialogs

void Base::QuickDialog(const String& msg, const Callback<>& onOk) { ArgumentType4(msg, onIndex(Index::Ok, onOk))->AddScene(); }

void Base::QuickDialog(const String& msg, const String& okTxt, const Callback<>& onOk) {
    auto dialog = ArgumentType13(msg, onIndex(Index::Ok, onOk));
    dialog->buttons = buttonsWith({okTxt});
    dialog->AddScene();
}

void Base::QuickDialog2Btn(const String& msg, const Callback<>& onOk) {
    ArgumentType1(msg, onIndex(Index::Ok, onOk))->AddScene();
}

void Base::QuickDialog2Btn(
    const String& msg, const String& okTxt, const String& cancelTxt, const Callback<>& onOk, const Callback<>& onCancel) {
    Closed closed = onIndex(Index::Ok, onOk);
    closed += onIndex(Index::Cancel, onCancel);
    auto dialog = ArgumentType14(msg, closed);
    dialog->buttons = buttonsWith({okTxt, cancelTxt});
    dialog->AddScene();
}

void Base::QuickDialogCloseOnly(const String& msg) { ArgumentType20(msg)->AddScene(); }

engine::WaitForValue<bool> Base::Confirm(const String& msg) { return Confirm(ArgumentType1(msg)); }

engine::WaitForValue<bool> Base::Confirm(const ArgumentRef& dialog) {
    auto isOk = std::make_shared<std::optional<bool>>();
    dialog->closed += unbound([isOk](Index index) { *isOk = index == Index::Ok; });
    dialog->unanswered += unbound([isOk] { *isOk = false; });
    dialog->AddScene();
    return {until([isOk] { return isOk->has_value(); }), [isOk] { return **isOk; }};
}

// ---- The way back

void Base::DisableBackKey() { ++gPreventBackKey; }
void Base::EnableBackKey() { gPreventBackKey = std::max(gPreventBackKey - 1, 0); }
bool Base::IsEnableBackKey() { return gPreventBackKey < 1; }
void Base::ShowBackDisable() { Toast::Show(T("backkey_disable")); }

void Base::OnBackScene() {
    if (isLeaving) return;  // whoever presses the key twice goes back only once

    Sound::PalvoSound::PlaySe(mBackSound);
    if (IsEnableBackKey() && AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::DISABLE) {
        if (OnPhysicalBackKeyPressed(mBackKeyType)) return;
        if (mBackKeyType != Disable) return OnBack2PreviousScene();
    }
    ShowBackDisable();
}

void Base::Back2PreviousScene() {
    if (isGone()) engine::throwNone("this screen has closed");
    OnBack2PreviousScene();
}

void Base::OnBack2PreviousScene() {
    if (!Manager::IsBackScene()) return ShowBackDisable();
    BeginLeaving(bind(this, [this] {
        // Asked again: a window that lay over this scene counted as a way back, too.
        isLeaving = Manager::IsBackScene();
        if (!isLeaving || Manager::IsBeingReplaced(*this)) return;
        mBkKeyGotHit = true;
        if (isChildScene()) return Manager::BackSceneResultNothing();  // a window plays itself out in OnStopControl()
        SceneGrouper::inst().ExecuteAnimOuts([] { Manager::BackSceneResultNothing(); });
    }));
}

void Base::BeginLeaving(const Callback<>& goBack) {
    if (!std::exchange(isLeaving, true)) whenUncovered(goBack);
}

Routine Base::whenUncovered(Callback<> call) {
    auto isWindowLoading = [] { return Manager::NextAddScene() != nullptr; };
    while (Manager::IsCovered(*this) && isWindowLoading()) co_await nextFrame();

    // Another window has opened over this one, which is to leave. If this one stayed, it would be seen again when the other
    // closes, so it fades out now. It waits a frame, since the other is seen only from its second frame on.
    if (Manager::IsCovered(*this) && isChildScene() && mainView()) {
        co_await nextFrame();
        mainView()->AnimOut();
    }

    while (Manager::IsCovered(*this)) co_await nextFrame();
    call();
}

Base* Base::previousScene() {
    auto entry = Manager::Peek();
    return entry ? entry->scene.as<Base>().get() : nullptr;
}

Object* Base::previousArgument() {
    auto entry = Manager::Peek();
    return entry ? entry->arg.get<Object>().get() : nullptr;
}

// ---- Life

void Base::OnStartScene() {
    if (mHasnetError) return;
    if (std::exchange(mHasStarted, true)) OnResumeScene();
    else _OnStartScene();
}

void Base::OnDestroyScene() { releaseAssets(); }

void Base::OnStartControl() {
    enableBack = true;  // from now on, the device's back key calls OnBackScene()
    if (auto* view = mainView()) {
        bool setsHeader = bool(view->onInitHeader);                // as pages do, and few windows
        if (setsHeader) Header::instance().SetInteractable(true);  // a window over this scene may have switched it off
        view->SendBlock(false);
    }
    StartAutoStep();
}

void Base::StartAutoStep() {
    if (AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE && !mAutoStep)
        mAutoStep = AutoScheduling::Start(CoAutoScheduling());
}

void Base::OnStopControl() {
    enableBack = false;
    auto* view = mainView();
    if (!view) return;
    view->SendBlock(true);
    bool goesBack = std::exchange(mBkKeyGotHit, false);
    if (!goesBack) return;
    if (isChildScene()) view->AnimOut();
    view->ReviveHeaderFromPreviousScene();
}

}  // namespace Palvo::Scene
