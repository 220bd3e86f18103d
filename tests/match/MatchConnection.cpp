/*
 * Fetches match replays through MatchConnection from the tests' server and checks what the caller
 * hears, what is left in the static cache and when the user is asked. Each test starts with
 * begin() and files a league match with playMatch(); fetch() then asks for its replay, and
 * settle() lets the answer arrive. The callback writes to gHeard, which heard() reads and empties.
 */
#include "match/MatchConnection.h"

#include "api/GameDef.h"
#include "api/Match.h"
#include "api/MatchTeam.h"
#include "api/Replay.h"
#include "framework/ab/Manager.h"
#include "match/ResultMatchCalculator.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

namespace {

// The callback writes to the local got, so settle() has to run before the return. Without a reply
// the result stays null, and the callers use it unchecked.
template <class Request, class... A>
Ref<typename Request::Response> send(A... fields) {
    Ref<typename Request::Response> got;
    Palvo::Connection::Http::Request(Request::Create(fields...), [&](auto& reply, int code, const String& msg) {
        EXPECT_EQ(code, 0) << msg.c_str();
        got = reply.template as<typename Request::Response>();
    });
    settle();
    return got;
}

void begin() {
    boot();
    logIn();
}

Ref<MatchLeagueMatchExecResponse> playMatch() {
    return send<MatchLeagueMatchExecRequest>(MatchLeagueMatchExecRequest::Fields{.idx = 1});
}

std::string gHeard;  // by the callers
// Emptying it on each read means that a comparison covers just the answers since the last one. An
// exact "0 replay " therefore also proves that there was a single answer.
std::string heard() { return std::exchange(gHeard, ""); }

void fetch(MatchConnection& connection, const MatchLeagueMatchExecResponse& filed, bool clear = false) {
    connection.GetAnimRequest(
        GameDef::MATCH_EXEC_TYPE_RESULT_PLAY, MatchExecMode::LEAGUE, filed.match_category, filed.match_log_uid,
        [](int code) { gHeard += std::to_string(code) + (MatchConnection::GetInitInfoFromCache() ? " replay " : " "); }, clear);
}

}  // namespace

TEST(MatchConnection, bringsTheReplayOfALeagueMatchWhoseResultItShows) {
    begin();
    auto menu = send<MatchLeagueMenuRequest>(0);
    auto filed = playMatch();
    MatchConnection connection;
    fetch(connection, *filed);
    settle();
    ASSERT_EQ(heard(), "0 replay ");
    EXPECT_EQ(lastSent(), "MatchGetAnim.do category=1 exec_type=3 match_log_uid=" + std::to_string(filed->match_log_uid));

    RORUR::Ab::Manager::LoadInitializeData(false, false, {}, {});
    settle();
    auto calculator = New<ResultMatchCalculator>();
    auto work = New<SMpMatchWork>();
    work->history = MatchConnection::GetHistoryFromCache();
    work->plan = MatchConnection::GetGamePlan();
    calculator->InitMatchLoad(MatchConnection::GetInitInfoFromCache(), work, {});
    bool hadTables = false;
    for (int frames = 0; !calculator->m_palvo_match_end && frames < 5000; ++frames) {
        // Steps one at a time because the tables need not be there at the end; hadTables remembers
        // that they were seen once. The limit of 5000 keeps a stuck calculator from hanging the
        // test.
        settle(1);
        hadTables |= HistoryDataLoader::PlaysetDataTbl(0) != nullptr;
    }

    auto result = send<MatchLeagueMatchResultRequest>(menu->league_year, menu->league_sche_idx);
    // The score worked out from the replay has to agree with the one the server reports for the
    // same match.
    EXPECT_EQ(calculator->GetNonPkScores()[0], result->team_stats_home->goal);
    EXPECT_EQ(calculator->GetNonPkScores()[1], result->team_stats_away->goal);
    EXPECT_TRUE(hadTables) << "the tables come from the host of the content";
    EXPECT_EQ(calculator->GetTeamData(MTC_TEAM_SIDE_HOME)->team_name, result->team_info_home->name);
}

TEST(MatchConnection, refusesWhatCannotBePlayedAndAnswersOnce) {
    begin();
    auto filed = playMatch();
    MatchConnection connection;

    // An empty object, a match without history and text that isn't JSON. Each leaves the request
    // open until the prompt is answered, and cancelling gives code -5 with no replay in the cache.
    for (const char* reply : {"{}", R"({"header":{"stadium_id":1},"work":{"history":[]}})", "cut"}) {
        SCOPED_TRACE(reply);
        answer("MatchGetAnim", reply);
        fetch(connection, *filed);
        settle();
        EXPECT_FALSE(connection.IsReqFinish()) << "the user is asked";
        press("キャンセル");
        EXPECT_EQ(heard(), "-5 ");
    }

    answer("MatchGetAnim", "{}");
    fetch(connection, *filed);
    settle();
    press("OK");
    EXPECT_EQ(heard(), "0 replay ") << "it can be tried again";
}

TEST(MatchConnection, forgetsWhenTold) {
    begin();
    auto filed = playMatch();
    MatchConnection connection;
    fetch(connection, *filed, true);
    EXPECT_FALSE(connection.IsReqFinish());
    fetch(connection, *filed);  // does nothing: it still waits
    settle();
    // The callback still found the replay although clear was set, so the cache is emptied after it
    // has run. One answer also shows that the second fetch was dropped.
    EXPECT_EQ(heard(), "0 replay ");
    EXPECT_TRUE(connection.IsReqFinish());
    EXPECT_TRUE(MatchConnection::GetHistoryFromCache().isNone());

    // The end of a request that was given up is not taken for that of the next one.
    answer("MatchGetAnim", R"({"res_code":600007,"msg":"No."})");
    fetch(connection, *filed);
    settle();
    // Gives up the request whose prompt is still open. The next fetch succeeds, and pressing OK on
    // the old prompt must then neither call back nor touch the new history.
    connection.ClearCache();
    fetch(connection, *filed);
    settle();
    EXPECT_EQ(heard(), "0 replay ");
    press("OK");
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(MatchConnection::GetHistoryFromCache().isNone());
}
