#include "sandbox/server/host/Calls.h"

#include "api/Http.h"
#include "api/http/Connection.h"
#include "common/RecordBinary.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "engine/Log.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/SideSquad.h"

#include <algorithm>
#include <map>

namespace sandbox {

using RORUR::Http::decodeField;

namespace {

using RORUR::Http::Call;

std::vector<Answer>& allAnswers() {
    static std::vector<Answer> all;
    return all;
}

// All calls, and who answers them. A twin is the second career's name for a call that the main career has too.
struct ByPath {
    std::map<std::string_view, const wire::Table*> requests;
    std::map<std::string_view, const wire::Table*> mainCalls;  // by the path of their twins
    std::map<std::string_view, Answer> answers;

    ByPath() {
        for (auto* table = wire::kTables; *table; ++table) {
            const Call* call = (*table)->call;
            if (call) requests[call->path] = *table;
            if (call && call->twin) mainCalls[call->twin->call->path] = *table;
        }
        for (const Answer& answer : allAnswers()) {
            const wire::Table& table = answer.request()->GetTable();
            requests[table.call->path] = &table;  // two calls may have the same path: the one that is answered counts
            if (!answers.emplace(table.call->path, answer).second) logError("two files in calls/ answer ", table.call->path);
        }
    }
};

const ByPath& calls() {
    static const ByPath one;
    return one;
}

}  // namespace

using RORUR::Http::Response;

enum class Form { Json, Binary };

// Few calls expect a binary reply. A call that nobody knows gets its refusal as JSON.
static Form formOf(const RORUR::Http::Request* request) {
    return request && request->GetCall().binary ? Form::Binary : Form::Json;
}

static std::string encoded(Response& reply, Form form, const World& world) {
    reply.server_time = int64_t(world.now() * 1000);
    reply.server_tm = int(int64_t(world.now()));  // no longer right from 2038 on; clients read server_time
    Ref<wire::Record> said = translated(reply, world.language());
    return form == Form::Binary ? wire::toBinary(*said) : wire::toJson(*said);
}

static Ref<Response> emptyReply(const RORUR::Http::Request& request) {
    return static_cast<Response*>(request.GetCall().reply->make());
}

void addAnswer(const Answer& answer) { allAnswers().push_back(answer); }

// A twin without an answer of its own gets that of its main call.
static void run(World& world, const wire::Record& request, wire::Record& reply) {
    std::string_view path = request.GetTable().call->path;
    if (auto own = calls().answers.find(path); own != calls().answers.end()) return own->second.run(world, request, reply);
    auto main = calls().mainCalls.find(path);
    if (main != calls().mainCalls.end()) {
        Ref<wire::Record> mainRequest = main->second->make();  // empty: it only tells which call is meant
        return answerAs(world, *mainRequest, request, reply);
    }
    if (answerForSquad(world, request, reply)) return;  // about a squad beside the club's, such as a national team
    refuse("DATA_NOT_EXIST", world.sentence("この機能はまだ用意されていません。", String(path)));
}

void answerAs(World& world, const wire::Record& other, const wire::Record& request, wire::Record& reply) {
    Ref<wire::Record> asked = other.GetTable().make();
    Ref<wire::Record> told = other.GetTable().call->reply->make();
    copySameFields(request, *asked);
    run(world, *asked, *told);
    copySameFields(*told, reply);
}

// Calls that have the same path in both careers. They are about the career at whose home the user is, which the shop remembers.
constexpr std::string_view kOfBothCareers[] = {
    "MarketBuyExec.do",
    "MarketList.do",
    "ShopCp.do",
    "ShopPremiumPass.do",
    "ShopTop.do",
    "TeamAssistantcoachChange.do",
    "TeamAssistantcoachRemove.do",
    "TeamHeadcoachList.do",
};
constexpr std::string_view kPurchase = "iap/Complete";  // begins the paths of the calls that hand over what was bought

static Mode modeOf(const RORUR::Http::Request& request, World& world) {
    std::string_view path = request.GetCall().path;
    if (std::ranges::count(kOfBothCareers, path) || path.starts_with(kPurchase))
        return shopOf(world).is_second ? Mode::Second : Mode::Main;
    bool isOfSecond = request.GetTable().name.find(".ZIzav") != std::string_view::npos;  // its table stands in a file ZIzav….api
    return isOfSecond ? Mode::Second : Mode::Main;
}

// Whether a call comes from a user who is logged in: such calls are signed with his account's key.
static bool isFromAccount(const RORUR::Http::Request& request) { return request.GetCall().key == Call::Account; }

// A call may tell the client's language. If it doesn't, a call of an account is answered in the account's language, and a call
// before a login in the language of the previous call.
static void takeLanguage(World& world, const RORUR::Http::Request& request) {
    const wire::Field* told = request.GetTable().find("lang");
    if (!told) told = request.GetTable().find("language");
    bool tellsNumber = told && told->kind == wire::Kind::Int;
    if (tellsNumber) world.setLanguage(*static_cast<const int*>(told->in(request)));
    else if (isFromAccount(request)) world.setLanguage(world->language);
}

std::string reply(const RORUR::Http::Request& request, World& world) {
    Ref<Response> reply = emptyReply(request);
    takeLanguage(world, request);
    world.transact(modeOf(request, world), [&] {
        if (isFromAccount(request)) world.catchUp();
        run(world, request, *reply);
        if (isFromAccount(request)) Feature::each(&Feature::addToReply, world, *reply);
    });
    return encoded(*reply, formOf(&request), world);
}

// A script in JSON is sent as it stands, so that tests can also send broken ones. Its keys come after the common ones, and so
// hold over them.
std::string scriptedReply(const RORUR::Http::Request& request, const std::string& script, const World& world) {
    if (formOf(&request) == Form::Json) {
        // One object of two: the first loses its closing brace, and the second its opening one.
        Response common;
        std::string text = encoded(common, Form::Json, world);
        return text.substr(0, text.size() - 1) + "," + script.substr(1);
    }
    Ref<Response> reply = emptyReply(request);
    wire::readJson(script, *reply);
    return encoded(*reply, Form::Binary, world);
}

std::string refusedReply(const RORUR::Http::Request* request, const Refusal& refusal, const World& world) {
    Form form = formOf(request);
    // In binary form, a reply is a list of all fields that the call's own class of replies has.
    Ref<Response> reply = form == Form::Binary ? emptyReply(*request) : New<Response>();
    reply->res_code = refusal.code;
    reply->msg = refusal.message;
    return encoded(*reply, form, world);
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
