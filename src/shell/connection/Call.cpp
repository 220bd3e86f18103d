#include "shell/connection/Call.h"

#include "api/Http.h"
#include "common/Time.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/T.h"
#include "model/Context.h"

namespace Palvo::Connection {

constexpr int kWarningCue = 4;
constexpr float kBeforeSendingAgain = 0.016f;

void Call::Accompany(const Sent& request) {
    mBusy.emplace();
    // The handlers hold the call, so it must not hold the request.
    Ref<Call> call = this;
    RORUR::Http::Request* sent = request.get();
    request->onSuccess += unbound([call](Reply reply) { call->succeeded(reply); });
    request->onError += unbound([call, sent](int code, String msg) { call->refused(sent, code, msg); });
    request->onFinished += unbound([call] {
        logInfo(">>> Http onFinished !!!");
        call->mBusy.reset();
    });
    auto failure = [call](const char* key) {
        return unbound([call, key](Sent request) {
            call->mBusy.reset();
            call->failed(request, T(key));
        });
    };
    request->onUnavailable += failure("common_connect_unavailable");
    request->onClientError += failure("common_connect_clienterror");
    request->onTimeout += failure("common_connect_timeout");
    request->onAbort += failure("common_connect_abort");
}

void Call::succeeded(const Reply& reply) {
    RORUR::Http::Request::waitTime = reply->client_wait;
    engine::guarded([&] { finished(reply, 0, nullptr); });
    Context::SetServerTm(reply->server_tm);
    RORUR::Common::Time::Manager::AddResponseTime(reply->server_time, reply->client_wait);
}

void Call::warn(const Scenes::Dialog::ArgumentRef& dialog) {
    dialog->open_se = kWarningCue;
    dialog->AddScene();
}

void Call::retryNow(const Sent& request) {
    mBusy.emplace();
    request->Retry();
}

static Routine sendLater(Ref<Call> call, Call::Sent request) {
    Busy busy;
    co_await unscaledSeconds(kBeforeSendingAgain);
    request->Clear();
    RORUR::Http::Queue(request);
    call->Accompany(request);
}

void Call::sendAgain(const Sent& request) { sendLater(this, request); }

Scenes::Dialog::Closed Call::onRead(const Sent& request, int code, const String& msg) {
    return unbound([self = Ref<Call>(this), request, code, msg] {
        if (self->retry) self->sendAgain(request);
        else self->finished(nullptr, code, msg);
    });
}

}  // namespace Palvo::Connection
