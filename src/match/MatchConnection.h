#pragma once

#include "engine/Array.h"
#include "shell/connection/Http.h"

namespace Palvo::HttpRequest {
struct SMpMatchFormCombo;
struct SMpMatchGamePlan;
struct SMpMatchHeader;
struct SMpMatchHistory;
struct SMpMatchHistoryDigest;
struct SMpMatchInterval;
struct SMpMatchUpdateParam;
struct SMpMatchZevoriPlay;
}  // namespace Palvo::HttpRequest

struct CommentaryData;

// What a match is played for.
// clang-format off
enum class MatchExecMode : int {
    WAIT_INIT, LEAGUE, CUP, TUTORIAL, LOSER_LEAGUE, SP_CLUB_LEAGUE, SP_CLUB_FINAL_LEAGUE, SP_CLUB_FINAL_CUP,
    SP_NATIONAL_LEAGUE, SP_NATIONAL_FINAL_LEAGUE, SP_NATIONAL_FINAL_CUP, PVP_ARENA, PVP_CS_QUALIFY_PRE, PVP_CS_QUALIFY_LAST,
    EVENT_TOWER, Z_LEAGUE, Z_LEAGUE_CROWNS, Z_LEAGUE_ZEVAZA_QUALIFY, Z_LEAGUE_ZEVAZA_FINAL_CUP, NPC_ARENA_DAILY,
    NPC_ARENA_EVENT, PVP_CS_SUPPORT, STAR_CHALLENGE_TRAINING, STAR_CHALLENGE_SPECIAL, STAR_CHALLENGE_NATIONAL,
    STAR_CHALLENGE_CHALLENGE, PVP_FRIEND, PVP_ROOM, PVP_EVENT_CCT, PVP_CS_WATCH, EVENT_TRIAL_TOWER, DEBUG, DEBUG_USER_DATA,
};
// clang-format on

// Brings the replay of a match. The last one is kept for all, also when the match is over: its result can show it again.
class MatchConnection : public Object {
public:
    enum STATE { IDLE, WAIT_RESPONSE, FINISH };

    // Calls back once, with a result code; does nothing while it waits for another reply. A replay that can't be played
    // to its end counts as a reply that was damaged on the way. `match_type`: a MatchRepeatPackage::Type, how it is watched.
    // `category` and `log_uid`: where the server keeps it. `clear_cache_on_finish`: the replay is kept only until `on_finish`
    // returns.
    void GetAnimRequest(int match_type, MatchExecMode mode, int category, int64_t log_uid, const Callback<int>& on_finish,
        bool clear_cache_on_finish = false);
    // Only fetches a replay, and keeps nothing.
    static void GetMatchAnimReq(
        int match_type, MatchExecMode mode, int category, int64_t log_uid, const Palvo::Connection::Finished& ReqCb);
    bool IsReqFinish() const { return m_state != WAIT_RESPONSE; }
    void ClearCache();  // forgets the replay, and whoever waits for one
    static void ClearCacheOnly();

    // These are none when no match is kept.
    static Ref<Palvo::HttpRequest::SMpMatchHeader> GetInitInfoFromCache();
    static Array<Ref<Palvo::HttpRequest::SMpMatchHistory>> GetHistoryFromCache();
    static Array<Ref<Palvo::HttpRequest::SMpMatchInterval>> GetIntervalInfoFromCache();
    static Array<Ref<Palvo::HttpRequest::SMpMatchGamePlan>> GetGamePlan();
    static Array<Ref<Palvo::HttpRequest::SMpMatchFormCombo>> GetFormationCombo();
    static Array<Ref<Palvo::HttpRequest::SMpMatchZevoriPlay>> GetZevoriPlay();
    static Array<Ref<Palvo::HttpRequest::SMpMatchHistoryDigest>> GetDigest();
    static Array<Ref<Palvo::HttpRequest::SMpMatchUpdateParam>> GetParam();  // what changes in a player during the match
    static int GetViewerSide();                                             // 1 is home, 2 is away; 0 when no match is kept

    // What the commentary said of the last match: the match leaves it here, its result shows it.
    static inline Array<Ref<CommentaryData>> s_commentaries;

private:
    void OnGetAnimResponse(const Palvo::Connection::Reply& reply, int code, int request);

    STATE m_state = IDLE;
    Callback<int> m_on_finish;
    bool m_clear_cache_on_finish = true;
    int mRequest = 0;  // counts the requests, so that a late reply is not taken for the one that is awaited
};
