#pragma once

#include "common/Record.h"
#include "engine/Callback.h"

namespace wire {
// A list of classes; each table has one of its requests.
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
    const char* server;
    Key key;
    float seconds;
    bool post, session, binary;
    const wire::Table* reply;
    const wire::Table* twin;  // the same call of the second mode
};

// One call and its way to the server and back. `New<XRequest>(…)` is data; `XRequest::Create(…)` or a job queues it, and
// the manager then steps it once a frame. Handlers are attached in the same frame.
class Request : public wire::Record {
public:
    enum Phase { Begin, Check, Wait, ReqWait, ReqFinished, Pause, Exited };

    Callback<Ref<Response>> onSuccess;
    Callback<int, String> onError;  // refused: the result code and the server's message
    Callback<Ref<Request>> onFinished;
    Callback<Ref<Request>> onUnavailable, onClientError, onTimeout;  // after each of these it waits for Retry, Exit or Abort
    Callback<Ref<Request>> onAbort;
    Query<String, Ref<Response>>
        onCheck;  // says what is wrong with a reply that could be read; none when nothing is, else it counts as a client error

    static inline float waitTime = 0;  // seconds before each request connects, as the server asked

    const Call& GetCall() const { return *SentTable().call; }
    // Goes out as the same call of the second mode, without the fields that it lacks. The reply class stays.
    void SendAsTwin() { mSentAs = GetTable().call->twin; }
    Phase phase() const { return mPhase; }
    bool IsAccessing() const { return mIsAccessing; }
    int Counter() const { return mCounter; }  // sends since the last Clear, each Retry included
    int ResCode() const { return mResCode; }
    const String& ErrMsg() const { return mErrMsg; }
    const Ref<Response>& JsonResult() const { return mResult; }

    void Execute();  // the manager calls this
    void Retry();    // sends it again, with the same number
    void Exit();
    void Abort();
    void Clear();  // ready for a fresh send: a new number, no handlers; Add it again

protected:
    template <class T>
    static Ref<T> Queued(Ref<T> request);

private:
    const wire::Table& SentTable() const { return mSentAs ? *mSentAs : GetTable(); }
    void check();
    void start();
    void wait();
    void finish();
    void fail(const Callback<Ref<Request>>& handlers);
    void release();

    Phase mPhase = Begin;
    bool mIsAccessing = false, mKeepAlive = true;
    float mAccessTimer = 0, mWaitTimer = 0;
    int mCounter = 0, mResCode = 0;
    int64_t mNumber = 0;  // "_tm_"
    String mErrMsg;
    Ref<Connection> mConnection;
    Ref<Response> mResult;
    const wire::Table* mSentAs = nullptr;
};

// Whatever is to be sent passes here.
void Queue(const Ref<Request>& request);

template <class T>
Ref<T> Request::Queued(Ref<T> request) {
    Queue(request);
    return request;
}

}  // namespace RORUR::Http
