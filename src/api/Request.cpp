#include "api/Request.h"

#include "api/Http.h"
#include "common/RecordJson.h"
#include "common/RecordPack.h"
#include "common/RecordValue.h"

namespace RORUR::Http {

using wire::Kind;

static std::string dataOf(Kind kind, const void* at) {
    return kind == Kind::Text ? std::string(*static_cast<const String*>(at)) : wire::textOf(kind, at);
}

std::vector<FormField> Request::GetFields() const {
    std::vector<FormField> fields;
    SentTable().each([&](const wire::Field& sent) {
        const wire::Field& field = *GetTable().find(sent.name);
        const void* at = field.in(*this);
        std::string name(field.name);
        if (!field.depth) fields.push_back({name, dataOf(field.kind, at)});
        else for (int i = 0; i < static_cast<const wire::List*>(at)->size(); ++i)
            fields.push_back({name, dataOf(field.kind, static_cast<const wire::List*>(at)->at(i))});
    });
    return fields;
}

void Request::SetFields(const std::vector<FormField>& fields) {
    for (const FormField& sent : fields) {
        const wire::Field* field = GetTable().find(sent.name);
        if (!field) continue;
        void* at = field->in(*this);
        if (field->depth) at = static_cast<wire::List*>(at)->add(*field, field->depth);
        Common::Json::Token token{Common::Json::Token::Type::String};
        token.stringValue = sent.data;
        wire::set(field->kind, at, token);
    }
}

Ref<Response> Request::Parse(std::string_view text) {
    Ref<wire::Record> reply = GetTable().call->reply->make();
    wire::readJson(text, *reply);
    return Done(reply);
}

Ref<Response> Request::ParseBinary(std::string_view bytes) {
    Ref<wire::Record> reply = GetTable().call->reply->make();
    wire::readPacked(bytes, *reply);
    return Done(reply);
}

Ref<Response> Request::Done(Ref<wire::Record> record) {
    Ref<Response> reply = static_cast<Response*>(record.get());
    ResCode = reply->res_code;
    ErrMsg = reply->msg;
    return reply;
}

static Array<Ref<Request>> gQueue;

void Queue(const Ref<Request>& request) {
    if (!gQueue.contains(request)) gQueue.add(request);
}

const Array<Ref<Request>>& QueuedRequests() { return gQueue; }

// How many of the call's single fields were sent, or -1 when one is missing: those are always sent.
static int fit(const wire::Table& table, const std::vector<FormField>& sent) {
    int count = 0;
    table.each([&](const wire::Field& field) {
        if (field.depth || count < 0) return;
        bool found = std::any_of(sent.begin(), sent.end(), [&](const FormField& f) { return f.name == field.name; });
        count = found ? count + 1 : -1;
    });
    return count;
}

Ref<Request> ReadRequest(std::string_view path, const std::vector<FormField>& fields) {
    const wire::Table* found = nullptr;
    int best = -1;
    for (const wire::Table* const* table = wire::kTables; *table; ++table) {
        if (!(*table)->call || path != (*table)->call->path) continue;
        if (int fits = fit(**table, fields); fits > best) found = *table, best = fits;
    }
    if (!found) return nullptr;
    Ref<Request> request = static_cast<Request*>(found->make());
    request->SetFields(fields);
    return request;
}

}  // namespace RORUR::Http
