#pragma once

#include "model/SceneMode.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSResultWatchInfo;
}

// Matches against other players.
namespace Palvo::Scenes {

// A result of the championship may wait to be watched; then it is skipped here.
template <Palvo::Open::Id id>
struct PvpPage : Page<id> {
    bool mSkipTROVEX = false;
    Ref<HttpRequest::SSvPvPCSResultWatchInfo> mWatchInfo;
};
namespace MatchPvP::Select {
using Builder = PvpPage<"MatchPvP.Select">;
}
namespace ArenaDivisionUpdate {
struct Builder : PvpPage<"ArenaDivisionUpdate"> {
    bool mIsForceToArena = false;
};
}  // namespace ArenaDivisionUpdate

namespace MatchPvP::Arena::Top {
struct Builder : Page<"MatchPvP.Arena.Top"> {};
}  // namespace MatchPvP::Arena::Top
namespace ArenaEventRankingInfo {
struct Builder : Page<"ArenaEventRankingInfo"> {
    int event_id = 0;
};
}  // namespace ArenaEventRankingInfo
namespace RoomMatch::Top {
struct Builder : Page<"RoomMatch.Top"> {};
}  // namespace RoomMatch::Top
namespace RoomMatch::Result {
struct Builder : Page<"RoomMatch.Result"> {};
}  // namespace RoomMatch::Result
namespace RoomMatch::Result::Tournament {
struct Builder : Page<"RoomMatch.Result.Tournament"> {
    int64_t mRoomId = 0;
};
}  // namespace RoomMatch::Result::Tournament

namespace PvPMatchTop {
struct Builder : Page<"PvPMatchTop"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::PvPArena;
    String mFriendCode = "";
    int mFriendTabIdx = 0;
};
}  // namespace PvPMatchTop

}  // namespace Palvo::Scenes
