#include "sandbox/server/host/Server.h"

#include "api/http/Connection.h"
#include "common/Digest.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Settings.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/host/Assets.h"
#include "sandbox/server/host/Calls.h"
#include "sandbox/server/host/FolderLock.h"
#include "sandbox/server/host/Gzip.h"
#include "sandbox/server/host/Https.h"
#include "sandbox/server/host/Pages.h"

#include <openssl/rand.h>

#include <algorithm>
#include <deque>
#include <map>
#include <mutex>

namespace sandbox {
namespace {

using RORUR::Http::Call;
using RORUR::Http::Connection;

constexpr std::string_view kAssets = "assets/";
constexpr size_t kWorthPacking = 16 << 10;  // bytes from which on a reply is sent as gzip
constexpr size_t kRepliesKept = 20, kCallsKept = 1000;
const std::string kSettings = tablePath("settings");
constexpr std::string_view kRegistration = "RegistAccount.do", kLogin = "Login.do";

// What a call can get in place of its reply, for tests and by the file "faults". Only with "lost" the call is carried out.
const std::map<std::string, Outgoing, std::less<>> kFaults = {
    {"cut", {.body = R"({"res_code":0,"msg":"This is not the whole reply, only its first half."})", .end = Outgoing::Cut}},
    {"dead", {.end = Outgoing::Closed}},
    {"error", {.body = "<html><body>Service Unavailable</body></html>", .status = 503}},
    {"gzip", {"\x1F\x8B, and then no gzip data"}},
    {"lost", {.body = R"({"res_code":0,"msg":"The call was answered, but its reply broke off."})", .end = Outgoing::Cut}},
    {"maintenance", {R"({"res_code":-4,"msg":"ただいまメンテナンス中です。"})"}},
    {"page", {"<html><body>It works!</body></html>"}},
    {"stall", {.end = Outgoing::Silence}},
    {"update", {R"({"res_code":-8,"msg":"新しいバージョンがあります。"})"}},
};

// Whether a fault that was ordered for `wanted` hits the call with this path. "*" is any call.
bool isMeant(std::string_view wanted, std::string_view path) {
    return wanted == path || (wanted == "*" && path.ends_with(".do"));
}

// Another reply, "{…}", or the name of a fault.
bool isKnown(const std::string& what) { return what.starts_with("{") || kFaults.contains(what); }

struct Fault {
    std::string what;
    size_t every = 1;  // with 13, only every thirteenth call gets it
};

// Reads "stall every 13". An "every" before a closing brace is part of a reply.
Fault faultOf(const std::string& line) {
    constexpr std::string_view kEvery = " every ";
    size_t end = line.rfind(kEvery);
    if (end == line.npos || line.find('}', end) != line.npos) return {line};
    int64_t number = Format::toWhole(line.substr(end + kEvery.size())).value_or(1);
    return {line.substr(0, end), size_t(std::max<int64_t>(number, 1))};
}

// What a call has sent, with its fields decrypted; none when they weren't signed with this key.
std::optional<std::string> verified(std::string_view sent, std::string_view key) {
    constexpr std::string_view kParam = "param=";
    if (!sent.starts_with(kParam)) return {};
    std::string_view encrypted = sent.substr(kParam.size());
    std::string fields = Connection::Decrypt(encrypted);
    // The encrypted text ends with the signature. The same fields and key always give the same text.
    if (Connection::Encrypt(fields, key) != encrypted) return {};
    return fields;
}

// "UserProfileTitleSet.do title_id=2", without "_tm_", the number of the call.
std::string readable(std::string_view path, std::string_view fields) {
    std::string text(path);
    for (auto& field : String(fields).split("&"))
        if (field.startsWith("pass=")) text += " pass=***";  // the key of a private room
        else if (!field.empty() && !field.startsWith("_tm_=")) text += " " + RORUR::Http::decodeField(field);
    return text;
}

// "2d 3h 10m" in seconds.
double durationOf(const String& text) {
    const std::map<char, int> kUnits = {{'d', kDay}, {'h', kHour}, {'m', kMinute}, {'s', 1}};
    double seconds = 0;
    for (auto& word : text.replace("\n", " ").split(" ")) {
        if (word.empty()) continue;
        auto unit = kUnits.find(word.view().back());
        auto count = Format::toWhole(word.substr(0, word.size() - 1));
        if (count && unit != kUnits.end()) seconds += double(*count) * unit->second;
        else logWarning("the clock takes times like 2d 3h 10m 5s, not ", word);
    }
    return seconds;
}

// A name with which the path of each call begins. Only the game is told it, so that no other program on this computer can make
// any call.
std::string secretFolder() {
    uint8_t bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random bytes");
    return digest::toHex(bytes, sizeof bytes) + "/";
}

}  // namespace

// Where calls are answered, one after the other.
struct Server::Desk {
    // A reply that is kept, in case its call is sent again.
    struct Reply {
        String account;
        std::string call, text;
    };

    // What Server::next() has ordered: the next call of the path gets a fault or another reply.
    struct Order {
        std::string path, what;
    };

    explicit Desk(const std::string& folder)
        : folder(folder),
          folderLock(folder),
          certificate(certificateIn(folder)),
          world(folder + "/accounts"),
          https(certificate, [this](const Incoming& in) { return answer(in); }) {
        std::lock_guard guard(lock);  // https answers on its own thread already
        std::string place = "://127.0.0.1:" + std::to_string(https.port()) + "/";
        world.root = "https" + place + secret;
        world.pages = "http" + place + "pages/";
        world.master();  // a mistake in its tables shows now, and not in the middle of the game
    }

    Outgoing answer(Incoming in) {
        std::lock_guard guard(lock);
        bool isFromGame = in.path.starts_with(secret);
        if (isFromGame) in.path.erase(0, secret.size());
        if (auto page = pageFor(in, world.pages)) return {.body = *page, .isPublic = true};

        // No such page exists, and everything else is only for the game, by HTTPS.
        if (!isFromGame || in.isPlain || in.path.starts_with("pages/")) return {.status = 404, .isPublic = true};
        if (in.path.starts_with(kAssets)) return asset(in);

        readClock();
        auto request = requestFor(in.path);
        try {
            if (!request) refuse("DATA_NOT_EXIST", world.sentence("このアドレスはありません。", in.path));  // with the path below
            receive(in, *request);

            // What this call is to get in place of its reply: the name of a fault, another reply, or nothing.
            std::string instead = takeNext(in);
            if (instead == "lost") replyOnce(in, *request);  // the call is done, and only its reply is lost
            if (auto fault = kFaults.find(instead); fault != kFaults.end()) return fault->second;

            Outgoing out{instead.empty() ? replyOnce(in, *request) : scriptedReply(*request, instead, world)};
            out.session = std::exchange(world.cookie, "");
            if (out.body.size() > kWorthPacking) out.body = packGzip(out.body);
            return out;
        } catch (const Refusal& refusal) {
            return {refusedReply(request.get(), refusal, world)};
        }
    }

    // A client that got no reply sends the call again with the same number, maybe after others. It gets the same reply, and
    // pays only once.
    std::string replyOnce(const Incoming& in, const RORUR::Http::Request& request) {
        std::string call = in.session + " " + in.path + " " + in.fields;
        auto known = std::ranges::find(replies, call, &Reply::call);
        if (known != replies.end()) return known->text;

        std::string text = reply(request, world);
        if (in.path == kLogin) forgetReplies(world->account_id);

        // Only these calls would change something again if they were carried out twice.
        bool runsOnce = request.GetCall().key == Call::Account || in.path == kRegistration;
        if (!runsOnce) return text;

        replies.push_back({world->account_id, call, text});
        if (replies.size() > kRepliesKept) replies.pop_front();
        return text;
    }

    // Whoever logs in waits for no earlier reply any more. The reply to his registration must not be kept: registrations have no
    // session, so the next newcomer's may look the same, and he would get this club.
    void forgetReplies(const String& account) {
        std::erase_if(replies, [&](const Reply& one) { return one.account == account; });
    }

    // Faults of files are asked for by the name of the file, without its folders.
    Outgoing asset(const Incoming& in) {
        std::string file = assetFor(in.path.substr(kAssets.size()));
        std::string name = in.path.substr(in.path.rfind('/') + 1);
        auto fault = kFaults.find(takeNext({.path = name, .isFirst = in.isFirst}));
        if (fault == kFaults.end()) return {.status = file.empty() ? 404 : 200, .file = file};
        Outgoing out = fault->second;
        if (out.end == Outgoing::Cut) out.body = files::read(file).value_or("");  // of which half is sent
        return out;
    }

    // Reads the fields, once it is known who sent them. Calls of an account are signed with its id, those before a login with a
    // key that all clients have, and a few not at all.
    void receive(const Incoming& in, RORUR::Http::Request& request) {
        std::string fields = in.fields;
        Call::Key key = request.GetCall().key;
        if (key == Call::Account && !world.resume(in.session)) refuse("SESSION_TIMEOUT", "もう一度ログインしてください");
        if (key != Call::None) {
            auto known = verified(fields, key == Call::Account ? world->account_id : Settings::Get("http.default_key"));
            if (!known) refuse("ACCESS_RESTRICTION", "署名が正しくありません");
            fields = *known;
        }
        ++callCount;
        calls.push_back(readable(in.path, fields));
        if (calls.size() > kCallsKept) calls.pop_front();
        readFields(fields, request);
    }

    // What was ordered for this call by Server::next(), or else by the file "faults"; "" when it is to get its own reply.
    std::string takeNext(const Incoming& in) {
        for (size_t i = 0; i < orders.size(); ++i) {
            if (!isMeant(orders[i].path, in.path)) continue;
            std::string what = orders[i].what;
            // On a connection that was used before, the client sends a dead call again by itself. It must be dead then, too.
            if (what != "dead" || in.isFirst) orders.erase(orders.begin() + long(i));
            return what;
        }
        for (auto& line : String(files::read(folder + "/faults").value_or("")).split("\n")) {
            int blank = line.indexOf(" ");
            if (blank < 0 || !isMeant(line.substr(0, blank), in.path)) continue;
            auto [what, every] = faultOf(std::string(line.substr(blank).trim()));
            if (!isKnown(what)) logWarning("no fault is called ", what);
            else if (callCount % every == 0) return what;
        }
        return "";
    }

    // Moves the clock by what has changed in the file "clock" since the last call.
    void readClock() {
        double ahead = durationOf(files::read(folder + "/clock").value_or(""));
        world.advance(ahead - aheadByFile);
        aheadByFile = ahead;
    }

    std::string folder;
    std::string secret = secretFolder();  // the path of each call begins with it
    FolderLock folderLock;
    Certificate certificate;
    mutable std::mutex lock;
    World world;
    double aheadByFile = 0;     // seconds by which the file "clock" has moved the time
    std::deque<Reply> replies;  // the latest last
    std::deque<std::string> calls;
    size_t callCount = 0;       // for faults that hit only every thirteenth call, or the like
    std::vector<Order> orders;  // the oldest first
    Https https;                // last, so that all else is there while it runs
};

Server::Server(const std::string& folder) {
    checkTables();
    checkAssets();
    Settings::Read(kSettings);
    mDesk = std::make_unique<Desk>(folder);
}

Server::~Server() = default;

std::string Server::defaultFolder() { return files::dataFolder() + "/server"; }
const std::string& Server::root() const { return mDesk->world.root; }
const std::string& Server::pages() const { return mDesk->world.pages; }
const std::string& Server::authority() const { return mDesk->certificate.authority; }

void Server::tellClient() const {
    Settings::Set("server.root", root());
    Settings::Set("consent.root", root() + "consent");
    Settings::Set("http.authority", authority());
}

void Server::next(const std::string& path, const std::string& what) {
    if (!isKnown(what)) throw std::invalid_argument("no fault is called " + what);
    std::lock_guard guard(mDesk->lock);
    mDesk->orders.push_back({path, what});
}

std::vector<std::string> Server::calls() const {
    std::lock_guard guard(mDesk->lock);
    return {mDesk->calls.begin(), mDesk->calls.end()};
}

void Server::visit(const std::function<void(World&)>& visitor) {
    std::lock_guard guard(mDesk->lock);
    mDesk->world.transact(Mode::Main, [&] { visitor(mDesk->world); });  // between calls, the mode is always Main
}

}  // namespace sandbox
