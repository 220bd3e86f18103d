/*
 * Downloads a document over HTTP, parses JSON into a record, and keeps documents as files below
 * the data folder. The steps are separate: Execute() only delivers the bytes through its callback,
 * and the caller passes them on to Parse() or JsonStore::Save(). Failures are told by the result,
 * by false or by an empty string.
 */
#include "framework/Consent.h"

#include "api/http/Connection.h"
#include "api/http/Manager.h"
#include "common/RecordJson.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Routine.h"

namespace Palvo::Base::GDPR {

constexpr double kTimeoutTime = 15;  // seconds
constexpr bool kKeepsAlive = true;

// The address and the callback are copies, because the routine goes on after Execute() has
// returned.
static Routine fetch(String url, Callback<HttpRequest::Result> onFinish) {
    auto connection = New<RORUR::Http::Connection>();
    connection->UserAgent = RORUR::Http::Manager::UserAgent("sim");  // the same as for the game server
    connection->Request(url, !kKeepsAlive);                          // the connection is used only once
    double end = Clock::unscaledTime() + kTimeoutTime;
    co_await until([connection, end] { return !connection->IsBusy() || Clock::unscaledTime() >= end; });
    // Busy is tested first, since that is how a timeout shows: a request begun at 100 s is given
    // up at 115 s.
    if (connection->IsBusy()) onFinish({.mErrorMsg = "no answer in time"});
    else if (connection->IsError()) onFinish({.mErrorMsg = connection->Trouble()});
    else onFinish({.mResult = true, .mData = connection->Bytes()});
}

void HttpRequest::Execute(const String& url, const Callback<Result>& onFinish) { fetch(url, onFinish); }

bool Parse(const String& json, wire::Record& record) {
    try {
        wire::readJson(json, record);
        return true;
    } catch (const std::exception& e) {
        logWarning("a legal document can't be read: ", e.what());
        return false;
    }
}

static std::string pathOf(const String& fname) { return files::dataFolder() + "/GDPR/" + std::string(fname); }

bool JsonStore::Save(const String& fname, const String& json) {
    bool good = files::isPlainName(fname) && files::write(pathOf(fname), json);
    logInfo(good ? "WriteJSONSuccess:" : "WriteJSONFailed:", pathOf(fname));
    return good;
}

String JsonStore::Load(const String& fname) {
    // A refused name or a failed read gives the same empty string as an empty document.
    auto text = files::isPlainName(fname) ? files::read(pathOf(fname)) : std::nullopt;
    logInfo("Load:", text ? "Success" : "failed", " ", fname);
    return text ? String(*text) : String();
}

}  // namespace Palvo::Base::GDPR
