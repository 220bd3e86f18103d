#pragma once

#include "common/Record.h"

#include <string>
#include <vector>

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

struct FormField {
    std::string name, data;
};

// `New<XRequest>(…)` is data; only `XRequest::Create(…)` queues it.
class Request : public wire::Record {
public:
    const Call& GetCall() const { return *SentTable().call; }
    // In the order in which they are sent; a list gives a field for each element.
    std::vector<FormField> GetFields() const;
    void SetFields(const std::vector<FormField>& fields);
    // Goes out as the same call of the second mode, without the fields that it lacks. The reply class stays.
    void SendAsTwin() { mSentAs = GetTable().call->twin; }

    // The reply, with its result in ResCode and ErrMsg. What can't be read throws.
    Ref<Response> Parse(std::string_view text);
    Ref<Response> ParseBinary(std::string_view bytes);

    int ResCode = 0;
    String ErrMsg;

protected:
    template <class T>
    static Ref<T> Queued(Ref<T> request);

private:
    const wire::Table& SentTable() const { return mSentAs ? *mSentAs : GetTable(); }
    Ref<Response> Done(Ref<wire::Record> reply);

    const wire::Table* mSentAs = nullptr;
};

// Whatever is to be sent passes here.
void Queue(const Ref<Request>& request);
const Array<Ref<Request>>& QueuedRequests();

// What was sent, for the other side; none when there is no such call. Calls that share a path are told apart by their fields.
Ref<Request> ReadRequest(std::string_view path, const std::vector<FormField>& fields);

template <class T>
Ref<T> Request::Queued(Ref<T> request) {
    Queue(request);
    return request;
}

}  // namespace RORUR::Http
