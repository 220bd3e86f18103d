// Master data: five documents, kept as the server sent them. The version of a document is the digest of its file.
#include "model/BaseData.h"
#include "api/FwLogin.h"
#include "api/http/Connection.h"
#include "common/Digest.h"
#include "common/ThreadPool.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Prefs.h"
#include "shell/connection/Http.h"
#include "shell/login/Manager.h"

namespace RORUR::Login {

using namespace HttpRequest::Login;
using Palvo::Connection::Reply;
using RORUR::Thread::ThreadPool;

namespace {

// Names of settings.
constexpr const char* kTypeList = "rorur_basedata_type_list";
constexpr const char* kVersionOf = "rorur_basedata_version_";  // ends with the type of the document

constexpr int kUnreadable = -1;  // the result code for a document that came damaged
constexpr const char* kFailed = "ベースデータの取得に失敗しました";

Array<Ref<BaseDataVersion>> gVersions(0);

// Types become names of files and of settings, so only plain ones are taken.
bool isType(const String& type) {
    auto good = [](char c) { return isalnum(uint8_t(c)) || c == '_'; };
    return !type.empty() && std::all_of(type.view().begin(), type.view().end(), good);
}

std::string pathOf(std::string_view type) { return files::cacheFolder() + "/" + std::string(type) + ".d"; }
Array<String> knownTypes() { return Prefs::GetString(kTypeList).split(",").where(isType); }

// Runs in a worker. Returns "" when the document is damaged.
std::string readKept(const std::string& type, const std::string& version) {
    std::string bytes = files::read(pathOf(type)).value_or("");
    std::string hash = digest::toHex(digest::md5(bytes));
    logInfo("[BaseData] local binary hash compare -> ", type, " : hash -> local[", hash, "] : server[", version, "]");
    return hash == version ? Http::unpackGzip(bytes).value_or("") : "";
}

// Keeps a document on the disk and returns its text. If the disk doesn't take it, the next start fetches it again.
std::string keep(const std::string& type, const std::string& data) {
    std::string bytes = digest::fromBase64(data);
    std::string text = Http::unpackGzip(bytes).value_or("");
    if (!text.empty()) files::write(pathOf(type), bytes);
    return text;
}

struct Document : Object {
    String type, version;
    std::string text;     // empty until it is there, and when it came damaged
    int code = 0;         // how the download went: 0 when all is well
    String message = "";  // what the user is told about the code
};

// Lets a worker make the text of a document. `make` may only use std::strings, since a String belongs to this thread.
Routine makeText(Ref<Document> document, std::function<std::string()> make) {
    auto made = ThreadPool::Invoke(std::move(make));
    co_await until([made] { return made.isCompleted(); });
    document->text = made.result();
}

Routine download(Ref<Document> document) {
    struct Answer : Object {
        Ref<GetBaseDataResponse> reply;
        bool isThere = false;
    };

    auto answer = New<Answer>();
    auto answered = [document, answer](const Reply& reply, int code, const String& msg) {
        document->code = code;
        document->message = msg;
        answer->reply = reply.as<GetBaseDataResponse>();
        answer->isThere = true;
    };

    Palvo::Connection::Http::Request(
        GetBaseDataRequest::Create(document->type), answered, Palvo::Connection::Http::kRetryAfterRefusal);
    co_await until([answer] { return answer->isThere; });
    if (document->code != 0) co_return;

    std::string type(document->type);
    std::string data(answer->reply->data);
    co_await makeText(document, [type, data] { return keep(type, data); });
    if (!document->text.empty()) Prefs::SetString(kVersionOf + document->type, document->version);
}

}  // namespace

const Array<Ref<BaseDataVersion>>& Manager::BaseDataVersionList() { return gVersions; }

void Manager::TakeBaseDataVersions(const Array<Ref<BaseDataVersion>>& versions) {
    gVersions = versions.where([](auto& version) { return isType(version->type); });
    Array<String> types = knownTypes();  // also those that are no longer offered: RemoveBaseDataCaches() removes their files
    for (auto& version : gVersions)
        if (!types.contains(version->type)) types.add(version->type);
    Prefs::SetString(kTypeList, String::join(",", types));
}

Routine Manager::GetBaseDataStart(Ref<BaseDataVersion> version, BaseDataFinished finished) {
    auto document = New<Document>();
    document->type = version->type;
    document->version = version->version;
    String local = Prefs::GetString(kVersionOf + document->type);
    logInfo("[BaseData] type -> ", document->type, " : version -> local[", local, "] : server[", document->version, "]");
    if (local == document->version) {
        std::string type(document->type);
        std::string wanted(document->version);
        co_await makeText(document, [type, wanted] { return readKept(type, wanted); });
    }
    if (document->text.empty()) co_await download(document);

    bool isDamaged = document->code == 0 && document->text.empty();
    if (isDamaged) {
        document->code = kUnreadable;
        document->message = kFailed;
    }
    finished(document->type, document->text, document->code, document->message);
}

void Manager::LoadBaseData(const Callback<bool>& finished) {
    struct Progress : Object {
        int left = gVersions.size();
        bool isGood = true;
    };
    if (gVersions.empty()) return finished(true);

    Callback<bool> oneLoaded = unbound([finished, progress = New<Progress>()](bool isGood) {
        progress->isGood &= isGood;
        --progress->left;
        if (progress->left == 0) finished(progress->isGood);
    });

    BaseDataFinished oneFetched =
        unbound([oneLoaded](const String& type, const std::string& json, int code, const String& message) {
            if (code == 0) return Palvo::BaseData::Load(type, json, oneLoaded);
            logWarning(">>> GetBaseDataStart Error -> ", message);
            oneLoaded(false);
        });

    for (auto& version : gVersions) GetBaseDataStart(version, oneFetched);
}

void Manager::RemoveBaseDataCaches() {
    for (auto& type : knownTypes()) {
        Prefs::DeleteKey(kVersionOf + type);
        files::remove(pathOf(type));
    }
    Prefs::DeleteKey(kTypeList);
}

}  // namespace RORUR::Login
