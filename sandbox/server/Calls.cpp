/*
 * Finds a call by its path, runs its answer on the world and turns the outcome into JSON text.
 * requestFor and replyTo look in the same path maps. Answers, scripts and refusals all pass
 * through textOf, which stamps them with the world's time.
 */
#include "sandbox/server/Calls.h"

#include "api/Http.h"
#include "api/http/Connection.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"

#include <map>

namespace sandbox {

using RORUR::Http::decodeField;

// Areas.inc is included twice: here an AREA line declares a collector, and in ByPath it calls it.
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
            // Where tables share a path, the one with the answer must win, because `run` casts the
            // request to that table's class.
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

static std::string textOf(RORUR::Http::Response& reply, const World& world) {
    // Milliseconds here, whole seconds below: a time of 12.5 gives 12500 and 12.
    reply.server_time = int64_t(world.now() * 1000);
    reply.server_tm = int(world.now());
    return wire::toJson(reply);
}

std::string replyTo(const Refusal& refusal, const World& world) {
    RORUR::Http::Response reply;
    reply.res_code = refusal.code;
    reply.msg = refusal.message;
    return textOf(reply, world);
}

// Later keys hold over earlier ones.
std::string replyTo(const std::string& script, const World& world) {
    RORUR::Http::Response reply;
    std::string text = textOf(reply, world);
    // Joins two objects: {"a":1} and {"b":2} give {"a":1,"b":2}. The script must begin with its
    // brace.
    return text.substr(0, text.size() - 1) + "," + script.substr(1);
}

std::string replyTo(const RORUR::Http::Request& request, World& world) {
    const RORUR::Http::Call& call = request.GetCall();
    auto answer = calls().answers.find(call.path);
    if (answer == calls().answers.end()) refuse("DATA_NOT_EXIST", String(call.path) + " はまだ用意されていません");
    Ref<wire::Record> reply = call.reply->make();
    // Copied before the answer runs, so that whatever it throws, its changes are undone before the
    // exception goes on.
    Ref<Account> before = world.copy();
    try {
        answer->second.run(world, request, *reply);
    } catch (...) {
        world.restore(before);
        throw;
    }
    return textOf(static_cast<RORUR::Http::Response&>(*reply), world);
}

Ref<RORUR::Http::Request> requestFor(std::string_view path) {
    auto table = calls().requests.find(path);
    if (table == calls().requests.end()) return nullptr;
    return static_cast<RORUR::Http::Request*>(table->second->make());
}

void readFields(std::string_view fields, wire::Record& request) {
    // Splitting comes before decoding, so an encoded separator stays in its value. Of a=1=2&=3&b
    // only a is set, to 1=2.
    for (auto& pair : String(fields).split("&")) {
        int equals = pair.indexOf("=");
        if (equals > 0) wire::setFormField(request, decodeField(pair.substr(0, equals)), decodeField(pair.substr(equals + 1)));
    }
}

}  // namespace sandbox
