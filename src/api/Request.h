#pragma once

#include "common/Record.h"
#include "engine/Callback.h"

namespace wire {
// A list of classes. The generator makes one for each table, with all its requests: `HomeCalls` for Home.api.
template <class...>
struct Types {};
}  // namespace wire

namespace RORUR::Http {

class Connection;
struct Response;

// What the table says of a call.
struct Call {
    enum Key { Account, Default, None };
    const char* path;
    const char* server;  // the name by which the manager knows its address
    Key key;             // the key that its fields are signed with
    float seconds;       // how long it may take
    bool post;           // sent by POST, not by GET
    bool session;        // belongs to the user's session
    bool binary;         // answered in MessagePack, not in JSON
    const wire::Table* reply;
    const wire::Table* twin;  // the same call of the second career
};

// One call and its way to the server and back. `New<XRequest>(…)` is data; `XRequest::Create(…)` or a job queues it, and
// the manager then steps it once a frame. Its handlers must be attached in the frame in which it is queued.
// Its functions are in http/Request.cpp.
class Request : public wire::Record {
public:
    // A request begins, checks whether there is a network, waits for `waitTime` and then for the reply, reads it, and exits.
    // After a fault it pauses.
    enum Phase { Begin, Check, Wait, ReqWait, ReqFinished, Pause, Exited };

    Callback<Ref<Response>> onSuccess;
    Callback<int, String> onError;      // refused: the result code and the server's message
    Callback<Ref<Request>> onFinished;  // called last, however the request has ended
    // After each of these, the request waits for Retry, Exit or Abort.
    Callback<Ref<Request>> onUnavailable, onClientError, onTimeout;
    Callback<Ref<Request>> onAbort;
    // Says what is wrong with a reply, or none if it is sound. After an unsound reply comes onClientError.
    Query<String, Ref<Response>> onCheck;

    static inline float waitTime = 0;  // seconds before each request connects, as the server asked

    const Call& GetCall() const { return *SentTable().call; }
    // Sends the second career's twin of this call, without the fields that the twin lacks. The class of the reply stays.
    void SendAsTwin() { mSentAs = GetTable().call->twin; }
    Phase phase() const { return mPhase; }
    bool IsAccessing() const { return mIsAccessing; }  // from the first connection until the end, also during a pause
    int Counter() const { return mAttempts; }          // how often it was sent since the last Clear, each Retry included
    int ResCode() const { return mResCode; }
    const String& ErrMsg() const { return mErrMsg; }
    const Ref<Response>& JsonResult() const { return mResult; }

    void Execute();  // the manager calls this
    void Retry();    // sends it again, with the same number
    void Exit();     // gives up after a fault; the manager then calls onFinished
    void Abort();    // breaks it off, wherever it is, and calls onAbort
    void Clear();    // makes it as new, without number and handlers; then it can be queued again

protected:
    template <class T>
    static Ref<T> Queued(Ref<T> request);  // queues a request, and returns it

private:
    const wire::Table& SentTable() const { return mSentAs ? *mSentAs : GetTable(); }
    void check();
    void start();
    void wait();
    void finish();
    void fail(const Callback<Ref<Request>>& handlers);
    void releaseConnection();

    Phase mPhase = Begin;
    bool mIsAccessing = false;
    bool mKeepAlive = true;  // whether the connection to the server may be shared; a Retry makes a new one
    float mAccessTimer = 0;  // seconds since the call was sent
    float mWaitTimer = 0;    // seconds of `waitTime` that have passed
    int mAttempts = 0, mResCode = 0;
    int64_t mNumber = 0;  // sent as "_tm_"; the same each time that the call is sent again
    String mErrMsg;
    Ref<Connection> mConnection;
    Ref<Response> mResult;
    const wire::Table* mSentAs = nullptr;
};

// Whatever is to be sent passes here.
void Queue(const Ref<Request>& request);  // in http/Manager.cpp

template <class T>
Ref<T> Request::Queued(Ref<T> request) {
    Queue(request);
    return request;
}

}  // namespace RORUR::Http
