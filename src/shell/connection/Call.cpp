#include "shell/connection/Call.h"

#include "api/Http.h"
#include "api/Prize.h"
#include "api/ResCode.h"
#include "api/Views.h"
#include "api/http/Manager.h"
#include "common/Time.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/T.h"
#include "model/Context.h"

#include <map>

namespace Palvo::Connection {

constexpr float kBeforeSendingAgain = 0.016f;  // seconds: a frame
constexpr float kLongestWait = 5;              // seconds before the next request, even if the server asks for more

void Call::Begin(const Sent& request, const Finished& finished, bool retry) {
    mFinished = finished;
    mRetries = retry;
    send(request);
}

void Call::send(const Sent& request) {
    RORUR::Http::Queue(request);
    mBusy.emplace();

    // The request keeps these handlers. If they kept the request in turn, it would never be deleted.
    Ref<Call> call = this;
    RORUR::Http::Request* sent = request.get();

    request->onSuccess += unbound([call, sent](Reply reply) { call->succeeded(sent, reply); });
    request->onError += unbound([call, sent](int code, String msg) { call->refused(sent, code, msg); });
    request->onFinished += unbound([call] {
        logInfo(">>> Http onFinished !!!");
        call->mBusy.reset();
    });

    auto failure = [call](const char* key) { return unbound([call, key](Sent request) { call->failed(request, T(key)); }); };
    request->onUnavailable += failure("common_connect_unavailable");
    request->onClientError += failure("common_connect_clienterror");
    request->onTimeout += failure("common_connect_timeout");
    request->onAbort += failure("common_connect_abort");
}

void Call::succeeded(const Sent& request, const Reply& reply) {
    bool isReplay = request->GetCall().binary;  // the rows of a match's replay are found by their positions, so null rows stay
    if (!isReplay) wire::removeNullRows(*reply);
    float wait = std::min(kLongestWait, reply->client_wait);
    RORUR::Http::Request::waitTime = wait;
    int64_t now = RORUR::Http::serverSeconds(*reply);
    Context::SetServerTm(now);  // before the handler, which counts down from it

    // Energy comes back from now on, even if the handler keeps the resources until a window closes.
    HttpRequest::SSvGameChanges changes;
    copySameFields(*reply, changes);
    if (changes.resource) changes.resource->told_tm = now;

    engine::guarded([&] { mFinished(reply, CommonResCode::SUCCESS, nullptr); });
    RORUR::Common::Time::Manager::AddResponseTime(reply->server_time, wait);
}

// Tells the user that a request was refused. Others that are refused in the same words, before he has read them, share this
// dialog and end with it.
void Call::showRefusal(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request, int code, const String& msg) {
    struct Refused {
        Ref<Call> call;
        Sent request;
        int code;
    };
    static std::map<std::string, std::vector<Refused>> gRefused;  // by the message that is open
    std::string text(dialog->msg);
    auto& refused = gRefused[text];
    refused.push_back({this, request, code});
    if (refused.size() > 1) return;

    auto end = [text, msg](bool isAnswered) {
        for (auto& one : std::exchange(gRefused[text], {})) {
            if (isAnswered && one.call->mRetries) one.call->sendAgain(one.request);
            else engine::guarded([&] { one.call->mFinished(nullptr, one.code, msg); });
        }
    };
    dialog->unanswered = unbound([end] { end(false); });
    dialog->closed = unbound([end] { end(true); });
    dialog->open_se = se_sys::SE_SYSTEM_ERROR;
    dialog->AddScene();
}

// Asks the user whether to try a failed request again. The request is paused meanwhile: the busy sign stays, under the dialog,
// and the back key stays locked. Whatever else fails before he has answered waits for the same answer.
void Call::showFailure(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request) {
    struct Failed {
        Ref<Call> call;
        Sent request;
        String text;
    };
    static std::vector<Failed> gFailed;
    gFailed.push_back({this, request, dialog->msg});
    if (gFailed.size() > 1) return;

    auto giveUpAll = [] {
        for (auto& one : std::exchange(gFailed, {})) one.call->giveUp(one.request, one.text);
    };
    dialog->unanswered = unbound(giveUpAll);
    dialog->closed = unbound([giveUpAll](Scenes::Dialog::Index index) {
        if (index != Scenes::Dialog::Index::Ok) return giveUpAll();
        for (auto& one : std::exchange(gFailed, {})) one.request->Retry();
    });
    dialog->open_se = se_sys::SE_SYSTEM_ERROR;
    dialog->AddScene();
}

void Call::giveUp(const Sent& request, const String& text) {
    engine::guarded([&] { mFinished(nullptr, CommonResCode::CONNECTION_ERROR, text); });
    request->Exit();
}

static Routine sendLater(Ref<Call> call, Call::Sent request, Finished finished) {
    Busy busy;
    co_await unscaledSeconds(kBeforeSendingAgain);
    request->Clear();  // makes it a new call for the server, and takes off the handlers, which Begin() adds again
    call->Begin(request, finished, Http::kRetryAfterRefusal);
}

void Call::sendAgain(const Sent& request) { sendLater(this, request, mFinished); }

}  // namespace Palvo::Connection
