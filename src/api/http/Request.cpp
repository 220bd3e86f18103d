// One call on its way: waits for its turn, is sent, read and handed over, and asked again after a fault.
#include "api/Request.h"

#include "api/Http.h"
#include "api/http/Connection.h"
#include "api/http/Manager.h"
#include "common/RecordBinary.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Network.h"

namespace RORUR::Http {
namespace {

int64_t gNumber = 0;  // counts the calls; one that is sent again keeps its number

// Adds a path to a root, unless the path begins with "/": then it stands alone.
String join(const String& root, const char* path) {
    if (*path == '/') return path;
    return root.endsWith("/") ? root + path : root + "/" + path;
}

}  // namespace

void Request::Execute() {
    mAccessTimer += Clock::unscaledDeltaTime();

    switch (mPhase) {
        case Begin:
            mAttempts = 0;
            mKeepAlive = true;
            [[fallthrough]];
        case Check: return check();
        case Wait:
            mWaitTimer += Clock::unscaledDeltaTime();
            if (mWaitTimer >= waitTime) start();
            return;
        case ReqWait: return wait();
        case ReqFinished: return finish();
        case Exited: mIsAccessing = false; return onFinished(this);
        default: return;
    }
}

void Request::check() {
    ++mAttempts;
    if (!engine::networkReachable()) return fail(onUnavailable);
    mIsAccessing = true;
    if (waitTime <= 0) return start();
    mWaitTimer = 0;
    mPhase = Wait;
}

void Request::start() {
    const Call& call = GetCall();
    if (!mNumber) mNumber = ++gNumber;
    mConnection = New<Connection>();

    // The second career's twin of a call lacks some of its fields, so SentTable() tells which are sent.
    wire::eachFormField(
        *this, [&](std::string_view name, std::string_view value) { mConnection->AddField(name, value); }, &SentTable());
    mConnection->AddField("_tm_", Format::number(mNumber));  // by which the server knows a call that is sent again

    mConnection->UserAgent = Manager::UserAgent("sim");
    mConnection->EncryptKey = Manager::EncryptKey(call.key);
    mConnection->IsPostMethod = call.post;
    mConnection->Request(join(Manager::ServerRoot(call.server), call.path), mKeepAlive);
    mAccessTimer = 0;
    mPhase = ReqWait;
}

void Request::wait() {
    if (mAccessTimer >= GetCall().seconds) fail(onTimeout);
    else if (!engine::networkReachable()) fail(onUnavailable);
    else if (!mConnection->IsBusy()) mPhase = ReqFinished;
}

void Request::finish() {
    if (mConnection->IsError()) return fail(onClientError);

    // Not that of GetCall(), which may be the twin: the reply keeps the class that its handlers know.
    Ref<Response> reply = static_cast<Response*>(GetTable().call->reply->make());
    try {
        if (GetCall().binary) wire::readBinary(mConnection->Bytes(), *reply);
        else wire::readJson(mConnection->Bytes(), *reply);

        String fault;
        if (reply->res_code == 0) fault = onCheck(reply);
        if (fault) throw std::runtime_error(std::string(fault));
    } catch (const std::exception& e) {
        logWarning("the reply to ", GetCall().path, " can't be read: ", e.what());
        return fail(onClientError);
    }

    releaseConnection();
    mResult = reply;
    mResCode = reply->res_code;
    mErrMsg = reply->msg;
    logInfo(GetCall().path, ": result ", mResCode, " after ", int(mAccessTimer * 1000), " ms");

    // The outcome is settled before anybody hears of it: a handler that fails does not send it again.
    mPhase = Exited;
    Ref<Request> kept = this;  // while a handler may drop the last reference
    engine::guarded([&] {
        if (mResCode == 0) onSuccess(reply);
        else onError(mResCode, mErrMsg);
    });

    if (mPhase == Exited) Execute();  // unless a handler has sent it again
}

void Request::fail(const Callback<Ref<Request>>& handlers) {
    logInfo(GetCall().path, ": failed after ", int(mAccessTimer * 1000), " ms");
    releaseConnection();
    mPhase = Pause;
    handlers(this);
}

void Request::releaseConnection() {
    if (Ref<Connection> connection = std::exchange(mConnection, nullptr)) connection->Release();
}

void Request::Retry() {
    mPhase = Check;
    mKeepAlive = false;  // a new connection, since the shared one may have failed
    Queue(this);         // changes nothing while it is in the queue; after Abort() it isn't
}

void Request::Exit() { mPhase = Exited; }

void Request::Abort() {
    mIsAccessing = false;
    releaseConnection();
    mPhase = Exited;
    onAbort(this);
}

void Request::Clear() {
    releaseConnection();
    mPhase = Begin;
    mIsAccessing = false;
    mKeepAlive = true;
    mAccessTimer = mWaitTimer = 0;
    mNumber = 0;
    mResult = nullptr;
    onSuccess.clear();
    onError.clear();
    for (auto* handlers : {&onFinished, &onUnavailable, &onClientError, &onTimeout, &onAbort}) handlers->clear();
}

}  // namespace RORUR::Http
