#include "sandbox/server/host/Calls.h"

#include "api/Http.h"
#include "api/http/Connection.h"
#include "common/RecordBinary.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "sandbox/server/host/Words.h"

#include <map>

namespace sandbox {

using RORUR::Http::decodeField;

#define AREA(Name) void collect##Name(std::vector<Answer>& answers);
#include "sandbox/server/calls/Areas.inc"
#undef AREA

namespace {

struct ByPath {
    std::map<std::string_view, const wire::Table*> requests;
    std::map<std::string_view, Answer> answers;

    ByPath() {
        std::vector<Answer> all;
#define AREA(Name) collect##Name(all);
#include "sandbox/server/calls/Areas.inc"
#undef AREA
        for (auto* table = wire::kTables; *table; ++table)
            if ((*table)->call) requests[(*table)->call->path] = *table;
        for (const Answer& answer : all) {
            const wire::Table& table = answer.request()->GetTable();
            requests[table.call->path] = &table;
            answers[table.call->path] = answer;
        }
    }
};

const ByPath& calls() {
    static const ByPath one;
    return one;
}

}  // namespace

void refuse(int code, const String& message) { throw Refusal{code, message}; }

void refuse(const char* code, const String& message) {
    auto known = CommonResCode::Find(code);
    if (!known) known = ResCode::Find(code);
    if (!known) throw std::invalid_argument(std::string("no result code is called ") + code);
    refuse(*known, message);
}

using RORUR::Http::Response;

// As text, or in the binary form that some calls expect.
static std::string encoded(Response& reply, bool isBinary, const World& world) {
    reply.server_time = int64_t(world.now() * 1000);
    reply.server_tm = int(world.now());
    Ref<wire::Record> said = translated(reply, world.language());
    return isBinary ? wire::toBinary(*said) : wire::toJson(*said);
}

static Ref<Response> emptyReply(const RORUR::Http::Request& request) {
    return static_cast<Response*>(request.GetCall().reply->make());
}

static const Answer& answerTo(const RORUR::Http::Request& request) {
    auto answer = calls().answers.find(request.GetCall().path);
    if (answer == calls().answers.end()) refuse("DATA_NOT_EXIST", String(request.GetCall().path) + " はまだ用意されていません");
    return answer->second;
}

void answerAs(World& world, const RORUR::Http::Request& other, const wire::Record& request, wire::Record& reply) {
    Ref<wire::Record> asked = other.GetTable().make(), told = other.GetCall().reply->make();
    copySameFields(request, *asked);
    answerTo(other).run(world, *asked, *told);
    copySameFields(*told, reply);
}

std::string reply(const RORUR::Http::Request& request, World& world) {
    const Answer& answer = answerTo(request);
    Ref<Response> reply = emptyReply(request);
    Ref<Account> before = world.copy();
    try {
        answer.run(world, request, *reply);
    } catch (...) {
        world.restore(before);
        throw;
    }
    return encoded(*reply, request.GetCall().binary, world);
}

// A text goes out as it stands, so that it may be wrong too; its keys hold over the common ones before them.
std::string scriptedReply(const RORUR::Http::Request& request, const std::string& script, const World& world) {
    if (!request.GetCall().binary) {
        Response common;
        std::string text = encoded(common, false, world);
        return text.substr(0, text.size() - 1) + "," + script.substr(1);
    }
    Ref<Response> reply = emptyReply(request);
    wire::readJson(script, *reply);
    return encoded(*reply, true, world);
}

std::string refusedReply(const RORUR::Http::Request* request, const Refusal& refusal, const World& world) {
    bool isBinary = request && request->GetCall().binary;
    Ref<Response> reply = isBinary ? emptyReply(*request) : New<Response>();
    reply->res_code = refusal.code;
    reply->msg = refusal.message;
    return encoded(*reply, isBinary, world);
}

Ref<RORUR::Http::Request> requestFor(std::string_view path) {
    auto table = calls().requests.find(path);
    if (table == calls().requests.end()) return nullptr;
    return static_cast<RORUR::Http::Request*>(table->second->make());
}

void readFields(std::string_view fields, wire::Record& request) {
    for (auto& pair : String(fields).split("&")) {
        int equals = pair.indexOf("=");
        if (equals > 0) wire::setFormField(request, decodeField(pair.substr(0, equals)), decodeField(pair.substr(equals + 1)));
    }
}

}  // namespace sandbox
