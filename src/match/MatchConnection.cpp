/*
 * Fetches the replay of a match, checks it, and hands out its parts. GetAnimRequest() empties the
 * cache and sends through GetMatchAnimReq(); OnGetAnimResponse() then stores the reply and calls
 * back. The reply lives in one static reference, so every MatchConnection shares it, and a new
 * request by one of them takes it from all readers.
 */
#include "match/MatchConnection.h"

#include "api/Match.h"
#include "api/Replay.h"
#include "engine/Log.h"
#include "matchcore/Check.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

namespace {

Ref<MatchExecResponseBase> s_cached_response;

// `category` counts only in the default case, and the tutorial uses none of the other arguments.
// Whatever is created here must be answered with a MatchExecResponseBase, because onCheck casts to
// it unchecked.
Ref<RORUR::Http::Request> requestFor(int match_type, MatchExecMode mode, int category, int64_t log_uid) {
    switch (mode) {
        case MatchExecMode::TUTORIAL: return TutorialV3MatchLeagueMatchExecRequest::Create();
        case MatchExecMode::DEBUG:
        case MatchExecMode::DEBUG_USER_DATA:
            return DebugMatchGetAnimRequest::Create({.log_uid = log_uid, .exec_type = match_type});
        default: return MatchGetAnimRequest::Create({.category = category, .exec_type = match_type, .match_log_uid = log_uid});
    }
}

template <class T>
Array<T> kept(Array<T> SMpMatchWork::*list) {
    // `list` picks the member to read, so one function serves all the getters of lists below.
    return s_cached_response ? s_cached_response->work.get()->*list : Array<T>();
}

}  // namespace

void MatchConnection::GetMatchAnimReq(
    int match_type, MatchExecMode mode, int category, int64_t log_uid, const Palvo::Connection::Finished& ReqCb) {
    auto request = requestFor(match_type, mode, category, log_uid);
    request->onCheck = [](Ref<RORUR::Http::Response> reply) {
        auto& replay = static_cast<const MatchExecResponseBase&>(*reply);  // what all these calls answer with
        return CheckReplay(replay.header.get(), replay.work.get());
    };
    Palvo::Connection::Http::Request(request, ReqCb);
}

void MatchConnection::GetAnimRequest(int match_type, MatchExecMode mode, int category, int64_t log_uid,
    const Callback<int>& on_finish, bool clear_cache_on_finish) {
    if (!IsReqFinish()) return;
    m_state = WAIT_RESPONSE;
    // From here until the reply, the getters find nothing, rather than the match before.
    ClearCacheOnly();
    m_on_finish = on_finish;
    m_clear_cache_on_finish = clear_cache_on_finish;
    Handle<MatchConnection> self = this;
    // The number is captured by value. If request 1 is given up by ClearCache() and request 2 is
    // sent, a late reply to 1 no longer equals mRequest and is dropped. The handle covers a
    // connection that is gone by then.
    GetMatchAnimReq(match_type, mode, category, log_uid, [self, request = ++mRequest](auto& reply, int code, auto&) {
        if (self) self->OnGetAnimResponse(reply, code, request);
    });
}

void MatchConnection::OnGetAnimResponse(const Palvo::Connection::Reply& reply, int code, int request) {
    if (IsReqFinish() || request != mRequest) return logWarning("MatchConnection::OnMatchInfoResponse : State Changed !");
    s_cached_response = reply.as<MatchExecResponseBase>();
    m_state = FINISH;  // so that the caller may ask for the next one at once
    // The member is emptied before the call, so a callback set by a new GetAnimRequest() from
    // inside this one is kept.
    std::exchange(m_on_finish, {})(code);
    bool hasAskedAgain = m_state == WAIT_RESPONSE;
    // Clearing after a new request would forget its callback and set IDLE, and its reply would
    // then be thrown away.
    if (!hasAskedAgain && m_clear_cache_on_finish) ClearCache();
}

void MatchConnection::ClearCache() {
    ClearCacheOnly();
    m_on_finish = {};
    // With IDLE, OnGetAnimResponse() ignores a reply that is still on its way.
    m_state = IDLE;
}

void MatchConnection::ClearCacheOnly() { s_cached_response = nullptr; }

Ref<SMpMatchHeader> MatchConnection::GetInitInfoFromCache() { return s_cached_response ? s_cached_response->header : nullptr; }
int MatchConnection::GetViewerSide() { return s_cached_response ? s_cached_response->viewer_side : 0; }
Array<Ref<SMpMatchHistory>> MatchConnection::GetHistoryFromCache() { return kept(&SMpMatchWork::history); }
Array<Ref<SMpMatchInterval>> MatchConnection::GetIntervalInfoFromCache() { return kept(&SMpMatchWork::interval); }
Array<Ref<SMpMatchGamePlan>> MatchConnection::GetGamePlan() { return kept(&SMpMatchWork::plan); }
Array<Ref<SMpMatchFormCombo>> MatchConnection::GetFormationCombo() { return kept(&SMpMatchWork::f_combo); }
Array<Ref<SMpMatchZevoriPlay>> MatchConnection::GetZevoriPlay() { return kept(&SMpMatchWork::zevori); }
Array<Ref<SMpMatchHistoryDigest>> MatchConnection::GetDigest() { return kept(&SMpMatchWork::digest); }
Array<Ref<SMpMatchUpdateParam>> MatchConnection::GetParam() { return kept(&SMpMatchWork::param); }
