#include "shell/connection/Http.h"

#include "api/Http.h"
#include "common/Time.h"
#include "engine/Routine.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/open/Dialog.h"
#include "shell/connection/Busy.h"

#include <optional>

namespace Palvo::Connection::Http {
namespace {

using Scenes::Dialog::Index;
using Sent = Ref<RORUR::Http::Request>;

constexpr int kNetworkFailed = -5;
constexpr int kWarningCue = 4;
constexpr float kBeforeResend = 0.016f;

// What one request is accompanied by; it lives as long as the request's handlers.
struct Call : Object {
    Finished finished;
    bool retry = false;
    std::optional<Busy> busy;

    void succeeded(const Ref<RORUR::Http::Response>& reply);
    void refused(const Sent& request, int code, const String& msg);
    void failed(const Sent& request, const char* key);
};

void show(const Scenes::Dialog::ArgumentRef& dialog) {
    dialog->open_se = kWarningCue;
    dialog->AddScene();
}

void Call::succeeded(const Ref<RORUR::Http::Response>& reply) {
    RORUR::Http::Request::waitTime = reply->client_wait;
    finished(reply, 0, nullptr);
    Context::SetServerTm(reply->server_tm);
    RORUR::Common::Time::Manager::AddResponseTime(reply->server_time, reply->client_wait);
}

Routine resend(Sent request, Finished finished) {
    Busy busy;
    co_await unscaledSeconds(kBeforeResend);
    request->Clear();
    RORUR::Http::Queue(request);
    Request(request, finished, true);
}

void Call::refused(const Sent& request, int code, const String& msg) {
    show(Scenes::Dialog::ArgumentType4(msg, unbound([self = Ref<Call>(this), request, code, msg] {
        if (self->retry) resend(request, self->finished);
        else self->finished(nullptr, code, msg);
    })));
}

// The request pauses until the user has decided.
void Call::failed(const Sent& request, const char* key) {
    busy.reset();
    String text = T(key);
    show(Scenes::Dialog::ArgumentTypeNetError(text, unbound([self = Ref<Call>(this), request, text](Index index) {
        if (index == Index::Ok) {
            self->busy.emplace();
            return request->Retry();
        }
        self->finished(nullptr, kNetworkFailed, text);
        request->Exit();
    })));
}

}  // namespace

void Request(const Sent& request, const Finished& finished, bool retry) {
    auto call = New<Call>();
    call->finished = finished;
    call->retry = retry;
    call->busy.emplace();
    // The handlers hold the call, so it must not hold the request.
    RORUR::Http::Request* sent = request.get();
    request->onSuccess += unbound([call](Ref<RORUR::Http::Response> reply) { call->succeeded(reply); });
    request->onError += unbound([call, sent](int code, String msg) { call->refused(sent, code, msg); });
    request->onFinished += unbound([call] { call->busy.reset(); });
    request->onUnavailable += unbound([call](Sent r) { call->failed(r, "common_connect_unavailable"); });
    request->onClientError += unbound([call](Sent r) { call->failed(r, "common_connect_clienterror"); });
    request->onTimeout += unbound([call](Sent r) { call->failed(r, "common_connect_timeout"); });
    request->onAbort += unbound([call](Sent r) { call->failed(r, "common_connect_abort"); });
}

}  // namespace Palvo::Connection::Http
