#include "shell/connection/Call.h"

#include "api/Http.h"
#include "api/ResCode.h"
#include "common/Time.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/T.h"
#include "model/Context.h"

namespace Palvo::Connection {

constexpr float kBeforeSendingAgain = 0.016f;

void Call::Accompany(const Sent& request) {
    RORUR::Http::Queue(request);
    mBusy.emplace();
    // The handlers hold the call, so it must not hold the request.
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
    if (!request->GetCall().binary) wire::removeNullRows(*reply);
    RORUR::Http::Request::waitTime = reply->client_wait;
    engine::guarded([&] { finished(reply, 0, nullptr); });
    Context::SetServerTm(reply->server_tm);
    RORUR::Common::Time::Manager::AddResponseTime(reply->server_time, reply->client_wait);
}

void Call::showRefusal(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request, int code, const String& msg) {
    Ref<Call> self = this;
    dialog->unanswered = unbound([self, code, msg] { self->finished(nullptr, code, msg); });
    dialog->closed = unbound([self, request, code, msg] {
        if (self->retry) self->sendAgain(request);
        else self->finished(nullptr, code, msg);
    });
    dialog->open_se = se_sys::SE_SYSTEM_ERROR;
    dialog->AddScene();
}

// The request is paused meanwhile: the busy sign stays, under the dialog, and the back key stays locked.
void Call::showFailure(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request) {
    Ref<Call> self = this;
    String text = dialog->msg;
    dialog->unanswered = unbound([self, request, text] { self->giveUp(request, text); });
    dialog->closed = unbound([self, request, text](Scenes::Dialog::Index index) {
        if (index == Scenes::Dialog::Index::Ok) request->Retry();
        else self->giveUp(request, text);
    });
    dialog->open_se = se_sys::SE_SYSTEM_ERROR;
    dialog->AddScene();
}

void Call::giveUp(const Sent& request, const String& text) {
    engine::guarded([&] { finished(nullptr, CommonResCode::CONNECTION_ERROR, text); });
    request->Exit();
}

static Routine sendLater(Ref<Call> call, Call::Sent request) {
    Busy busy;
    co_await unscaledSeconds(kBeforeSendingAgain);
    request->Clear();
    call->Accompany(request);
}

void Call::sendAgain(const Sent& request) { sendLater(this, request); }

}  // namespace Palvo::Connection
