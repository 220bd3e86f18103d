#pragma once

#include "api/Request.h"
#include "framework/scene/Base.h"
#include "ui/ViewBase.h"

#include <functional>

namespace Palvo::HttpRequest {
struct SSvPrize;
}

namespace Palvo::Scene {

// What a server job does besides its success. The job keeps its scene until the reply, so handlers capture [this]; when
// the screen has closed meanwhile, their first use of an element, or going back, ends them silently.
struct JobOptions {
    std::function<void()> onError;
    std::function<void(int code)> onLogicError;  // takes the server's refusals over
    Array<int> ignoreResCode;                    // refusals after which the user stays on the screen
    bool stays = false;                          // he does after each
    bool retry = false;                          // sends a refused request again once its message is closed
};

// A handler of any reply class: `[this](Ref<UserProfileViewResponse> reply) { … }`, or one without parameters.
class OnReply {
public:
    OnReply() = default;
    template <class F>
        requires(!std::is_same_v<std::decay_t<F>, OnReply>)
    OnReply(F handler) {
        if constexpr (std::is_invocable_v<F>)
            mCall = [handler = std::move(handler)](const Ref<RORUR::Http::Response>&) { handler(); };
        else bind(&F::operator(), std::move(handler));
    }
    void operator()(const Ref<RORUR::Http::Response>& reply) const {
        if (mCall) mCall(reply);
    }

private:
    template <class F, class A>
    void bind(void (F::*)(A) const, F handler) {
        using Reply = std::remove_reference_t<decltype(*std::declval<A>())>;
        mCall = [handler = std::move(handler)](const Ref<RORUR::Http::Response>& reply) { handler(reply.template as<Reply>()); };
    }
    std::function<void(const Ref<RORUR::Http::Response>&)> mCall;
};

// Base of the game's screens: server jobs, quick dialogs, the back key.
class Base : public RORUR::Scene::Base {
public:
    enum BackKeyType { Normal, Disable };
    using Request = Ref<RORUR::Http::Request>;

    bool isChildScene() const { return mIsChild; }  // lies over another, if only over one without a view

    // Before the screen opens: it waits for the reply.
    uint32_t AddJob(const Request& request, OnReply onSuccess, JobOptions options = {});
    // Of an open screen: nobody can tap until the reply has come.
    void AddIndependentJob(const Request& request, OnReply onSuccess, JobOptions options = {});
    // Beside everything; the caller judges refusals himself.
    void Send(const Request& request, OnReply onSuccess, std::function<void()> onError = {});
    uint32_t uniqueProgressId();
    void SetSceneBG(const String& name);  // a background of its own; the screen waits for it

    // Before the screen opens: it waits for these files, or for the news that they can't be had.
    using OnLoaded = std::function<void(String name)>;
    uint32_t AddJob(const String& abName, OnLoaded doneCb = {});
    uint32_t AddJobLoadSe(const String& abName, OnLoaded doneCb = {});    // a cue sheet
    void AddJobLoadBgmNPlay(const String& abName, OnLoaded doneCb = {});  // music, which then plays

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

    // Whoever holds the back key locked gives it free again.
    static void DisableBackKey();
    static void EnableBackKey();
    static bool IsEnableBackKey();
    void SetBackKeyType(BackKeyType type) { mBackKeyType = type; }
    void Back2PreviousScene();  // what a back button does
    // The user leaves by a facility of the header: `change` goes there, now or once he has answered.
    virtual void OnBeforeChangeScene(const Callback<>& change) { change(); }

    virtual bool AutoTapSet() { return false; }  // a message closes itself while the game goes on by itself

    // What the screen was opened with to which going back leads, if it is a B.
    template <class B>
    B* BuilderFromPreviousScene() const {
        return dynamic_cast<B*>(previousArgument());
    }

protected:
    // What a player would do here, while the game goes on by itself. See shell/auto/Flow.h.
    virtual Routine CoAutoScheduling() { co_return; }
    virtual bool OnPhysicalBackKeyPressed(BackKeyType) { return false; }
    virtual void OnBack2PreviousScene();
    virtual void _OnStartScene() {}
    virtual DaskExtensions::ViewBase* mainView() const { return nullptr; }

    void OnStartScene() final;
    void OnStartControl() override;
    void OnStopControl() override;
    void OnNextScene() override;
    void OnBackScene() final;
    void ShowBackDisable();

    bool mIsChild = false, mIsLeaving = false;  // it goes back; once

private:
    void judge(const Ref<RORUR::Http::Response>& reply, int code, const OnReply& onSuccess, const JobOptions& options);
    static Object* previousArgument();

    uint32_t mProgressId = 0;
    RunningRoutine mAutoStep;
    BackKeyType mBackKeyType = Normal;
    bool mBkKeyGotHit = false, mHasnetError = false;
};

}  // namespace Palvo::Scene
