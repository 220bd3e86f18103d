#pragma once

#include "common/Record.h"

namespace wire {
// A list of classes; each table has one of its requests.
template <class...>
struct Types {};
}

namespace RORUR::Http {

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
    const wire::Table* twin;   // the same call of the second mode
};

// `New<XRequest>(…)` is data; only `XRequest::Create(…)` queues it.
class Request : public wire::Record {
public:
    const Call& GetCall() const { return *GetTable().call; }

protected:
    template <class T>
    static Ref<T> Queued(Ref<T> request);
};

// Whatever is to be sent passes here.
void Queue(const Ref<Request>& request);
const Array<Ref<Request>>& QueuedRequests();

template <class T>
Ref<T> Request::Queued(Ref<T> request) {
    Queue(request);
    return request;
}

}  // namespace RORUR::Http
