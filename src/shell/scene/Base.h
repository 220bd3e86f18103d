#pragma once

#include "api/Request.h"
#include "framework/scene/Base.h"
#include "framework/sound/se_sys.h"
#include "ui/ViewBase.h"

#include <functional>
#include <typeinfo>

namespace Palvo::HttpRequest {
struct SSvPrize;
}
namespace Palvo::Scenes::Dialog {
struct Argument;
}
namespace Palvo::Base::Sim3D {
class Sim3DChara;
enum class Motion : int;
}  // namespace Palvo::Base::Sim3D

namespace Palvo::Scene {

// What follows when a server job fails. The handlers of a job may capture [this], since it keeps its scene until the reply.
// If the screen has closed meanwhile, a handler ends silently as soon as it uses an element or goes back.
struct JobOptions {
    std::function<void()> onError;  // called after a failure of the network, and after a refusal unless onLogicError is set
    // Called in place of going home after a refusal, once its message has been closed.
    std::function<void(int code)> onLogicError;
    Array<int> ignoreResCode;  // refusals after which the user stays on the screen
    bool stays = false;        // the user stays after any refusal
    bool retry = false;        // sends a refused request again once its message is closed
};

// The reply class of a request; the base class where the request is chosen at run time.
template <class R>
struct ReplyClass {
    using Type = typename R::Response;
};
template <>
struct ReplyClass<RORUR::Http::Request> {
    using Type = RORUR::Http::Response;
};
template <class R>
using ReplyTo = Ref<typename ReplyClass<R>::Type>;

// `[this](auto reply) { … }`, or a handler without parameters.
template <class F, class R>
concept HandlerOf = std::is_invocable_v<F> || std::is_invocable_v<F, ReplyTo<R>>;

// Base of the game's screens: server jobs, quick dialogs, the back key. Assets.cpp has what loads files, sounds and 3D figures,
// CanPay.cpp the functions that begin with HasEnuf.
class Base : public RORUR::Scene::Base {
public:
    // What the back key does on this screen. With Disable, it only says that nobody can go back from here.
    enum BackKeyType { Normal, Disable };

    bool isChildScene() const { return mIsChild; }  // whether it was added over another scene

    // Sends a request before the screen opens. The screen waits for the reply. Each AddJob returns the id by which its progress
    // can be asked for.
    template <class R, HandlerOf<R> F>
    uint32_t AddJob(const Ref<R>& request, F onSuccess, const JobOptions& options = {}) {
        return sendBeforeOpening(request, handler<R>(std::move(onSuccess)), options);
    }
    // Sends a request from an open screen. Nobody can tap until the reply has come.
    template <class R, HandlerOf<R> F>
    void AddIndependentJob(const Ref<R>& request, F onSuccess, const JobOptions& options = {}) {
        send(request, handler<R>(std::move(onSuccess)), options);
    }
    // Sends a request from a routine: `auto reply = co_await Job(request);`. A refusal ends the routine and those that await it.
    template <class R>
    engine::WaitForValue<ReplyTo<R>> Job(const Ref<R>& request, const JobOptions& options = {}) {
        auto job = awaitReply(request, options);
        return {std::move(job.wait), [result = std::move(job.result)] { return replyTo<R>(result()); }};
    }
    uint32_t uniqueProgressId();          // a free id for addProgress(), by which the screen waits for something
    void SetSceneBG(const String& name);  // gives the screen a background of its own, and waits for it
    bool hasOwnBackground() const { return mHasOwnBackground; }

    // Loads a file before the screen opens. The screen waits until the file is there or can't be had.
    using OnLoaded = std::function<void(String name)>;
    uint32_t AddJob(const String& abName, OnLoaded doneCb = {});
    // Loads a cue sheet, which can be played until the scene ends.
    uint32_t AddJobLoadSe(const String& abName, OnLoaded doneCb = {});
    void AddJobLoadBgmNPlay(const String& abName, OnLoaded doneCb = {});  // loads music, and then plays it
    // Begins music on an open screen after so many seconds, or when the screen is left before. If it plays already, it goes on.
    void PlayBgmAfter(float delay, const String& name);
    using Add3DManagerJobDlg = Callback<Palvo::Base::Sim3D::Sim3DChara&>;
    // A head coach in 3D, for the callback to attach; destroyed with the scene at the latest.
    uint32_t Add3DManagerJob(int headcoachId, Palvo::Base::Sim3D::Motion motion, const Add3DManagerJobDlg& cb = {});

    // A view under the whole UI. It outlives the scene unless it is removed.
    template <class View>
    View* SetBottommostBg(const String& path) {
        return static_cast<View*>(setBottommostBg(path, engine::kComponentType<View>));
    }
    void RemoveBottommostBg(float delay = 0);

    // For routines: `if (!co_await Confirm(T("…"))) co_return;`. True when the user answers OK.
    static engine::WaitForValue<bool> Confirm(const String& msg);
    static engine::WaitForValue<bool> Confirm(const Ref<Scenes::Dialog::Argument>& dialog);

    static void QuickDialog(const String& msg, const Callback<>& onOk = {});
    static void QuickDialog(const String& msg, const String& okTxt, const Callback<>& onOk = {});
    static void QuickDialog2Btn(const String& msg, const Callback<>& onOk = {});
    static void QuickDialog2Btn(const String& msg, const String& okTxt, const String& cancelTxt, const Callback<>& onOk = {},
        const Callback<>& onCancel = {});
    static void QuickDialogCloseOnly(const String& msg);

    // Whether the player owns enough; if not, he is told, and can be led to the shop.
    static bool HasEnufCoin(int needed, bool needDialog = true, bool showGoToShopDialog = false);
    static bool HasEnufCp(int needed, bool needDialog = true, bool showGoToShopDialog = true);
    static bool HasEnufFanServicePt(int needed);
    using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
    static bool HasEnufResources(
        const Prizes& owned, const Ref<HttpRequest::SSvPrize>& cost, bool needDialog = true, bool showGoToShopDialog = true);

    // The back key of all screens. Who disables it must enable it again.
    static void DisableBackKey();
    static void EnableBackKey();
    static bool IsEnableBackKey();
    void SetBackKeyType(BackKeyType type) { mBackKeyType = type; }  // what the key does on this screen
    void Back2PreviousScene();                                      // does what a back button does
    // Called when the user goes elsewhere by the footer or the menu. `change` goes there; a screen may ask him something first.
    virtual void OnBeforeChangeScene(const Callback<>& change) { change(); }

    // Called on the open window while the game goes on by itself. A window that only tells something closes itself and returns
    // true, and so does the common dialog, as if OK were tapped. Any other stays and returns false.
    virtual bool AutoTapSet() { return false; }

    // The builder of the screen that going back leads to, if it is a B.
    template <class B>
    B* BuilderFromPreviousScene() const {
        return dynamic_cast<B*>(previousArgument());
    }
    // The scene under this window, or its view, if it is exactly a T.
    template <class T>
    T* SceneFromPreviousScene() const {
        return exactly<T>(previousScene());
    }
    template <class T>
    T* ViewFromPreviousScene() const {
        Base* below = previousScene();
        return exactly<T>(below ? below->mainView() : nullptr);
    }

protected:
    // What a player would do here, while the game goes on by itself. See shell/auto/Flow.h.
    virtual Routine CoAutoScheduling() { co_return; }
    void StartAutoStep();  // called by the screen that begins a run; other screens do it when they get control
    virtual bool OnPhysicalBackKeyPressed(BackKeyType) { return false; }  // true: the screen has done what the key does here
    virtual void OnBack2PreviousScene();
    virtual void _OnStartScene() {}  // called once
    virtual void OnResumeScene() {}  // called when a window above it has closed
    virtual DaskExtensions::ViewBase* mainView() const { return nullptr; }

    void OnStartScene() final;
    void OnStartControl() override;
    void OnStopControl() override;
    void OnNextScene() override;
    void OnBackScene() final;  // the back key of the device was pressed
    void OnDestroyScene() override;
    void ShowBackDisable();
    // Calls `goBack` once no window lies over this scene. From now on no new window opens. Only the first call counts.
    void BeginLeaving(const Callback<>& goBack);

    bool mIsChild = false;
    se_sys mBackSound = se_sys::SE_SYSTEM_CANCEL;

private:
    using Request = Ref<RORUR::Http::Request>;
    using Reply = Ref<RORUR::Http::Response>;
    using OnReply = std::function<void(const Reply&)>;

    template <class R>
    static ReplyTo<R> replyTo(const Reply& reply) {
        return reply.template as<typename ReplyClass<R>::Type>();
    }
    template <class R, class F>
    static OnReply handler(F f) {
        if constexpr (std::is_invocable_v<F>) return [f = std::move(f)](const Reply&) { f(); };
        else return [f = std::move(f)](const Reply& reply) { f(replyTo<R>(reply)); };
    }
    template <class T, class Any>
    static T* exactly(Any* object) {
        return object && typeid(*object) == typeid(T) ? static_cast<T*>(object) : nullptr;
    }

    uint32_t sendBeforeOpening(const Request& request, const OnReply& onSuccess, const JobOptions& options);
    void send(const Request& request, const OnReply& onSuccess, const JobOptions& options);
    engine::WaitForValue<Reply> awaitReply(const Request& request, JobOptions options);
    // Calls the one that fits the reply and its code: `onSuccess`, or a handler of the options.
    void callHandler(const Reply& reply, int code, const OnReply& onSuccess, const JobOptions& options);
    Routine whenUncovered(Callback<> call);  // calls once no window lies over this scene
    Component* setBottommostBg(const String& path, const engine::ComponentType& type);
    void playBgmToCome();
    void releaseAssets();
    static Object* previousArgument();
    static Base* previousScene();

    Array<String> mCueSheets;      // loaded for this screen, and released with it
    Array<Handle<Node>> mFigures;  // the head coaches in 3D
    Handle<Node> mCacheBgGo;       // the view that SetBottommostBg has made
    String mBgmToCome;             // the music that PlayBgmAfter hasn't begun yet
    uint32_t mProgressId = 0;      // the last id that uniqueProgressId() has given
    RunningRoutine mAutoStep;
    BackKeyType mBackKeyType = Normal;
    bool mBkKeyGotHit = false;  // the user has left; true until the scene loses control
    bool mHasnetError = false;  // a request before the opening has failed, so the screen never starts
    bool mHasStarted = false;
    bool mHasOwnBackground = false;
};

}  // namespace Palvo::Scene
