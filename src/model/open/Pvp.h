#pragma once

#include "engine/Array.h"
#include "engine/ui/ListPlace.h"
#include "model/SceneMode.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvFollowUser;
struct SSvPvPCSDivisionInfo;
struct SSvPvPCSResultWatchInfo;
namespace Follow {
struct FollowAddMultiResponse;
}
namespace PvPArena {
struct SSvPvpArenaDivision;
}
namespace Tournament {
struct PrivateTournamentListResponse;
struct SSvPrivateTournament;
struct SSvPrivateTournamentPresetInfo;
}  // namespace Tournament
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Organization {
struct DeckSelectionData;
}

// Matches against other users.
namespace Palvo::Scenes {

// A page that can lie on the way to a match of a championship, which the user watches before he is told its result.
template <Palvo::Open::Id id>
struct PvpPage : Page<id> {
    bool mSkipTROVEX = false;  // the page leads on to the match in mWatchInfo
    Ref<HttpRequest::SSvPvPCSResultWatchInfo> mWatchInfo;
};
namespace MatchPvP::Select {
enum class TabType { TROVEX, Event, Arena };  // Event: the second championship
struct Builder : PvpPage<"MatchPvP.Select"> {
    TabType mSelectTab = TabType::TROVEX;
    bool mIsTabInited = false;  // mSelectTab is the user's own choice
};
}  // namespace MatchPvP::Select
namespace ArenaDivisionUpdate {
struct Builder : PvpPage<"ArenaDivisionUpdate"> {
    bool mIsForceToArena = false;  // the way back leads to the arena, and not to the choice between arena and championship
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
namespace ArenaDivisionList {
struct Builder : Page<"ArenaDivisionList"> {
    int mDivisionId = 0;  // the division of the user
    Array<Ref<HttpRequest::PvPArena::SSvPvpArenaDivision>> mDivisions;
};
}  // namespace ArenaDivisionList

// Before any match against another user, or between two others.
namespace PvPMatchTop {
struct Builder : Page<"PvPMatchTop"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::PvPArena;
    int mSelectedInstructionID = -1;  // what the team is told before the match; -1: as the server has it

    // For a match of a championship.
    int mEventId = -1, mFinalTournamentEventId = -1, mDivisionId = -1, mGroupIdx = -1;
    Ref<HttpRequest::SSvPvPCSDivisionInfo> mDivisionInfo;
    bool mIsTrovexExtend = false;     // it belongs to the second championship
    bool mIsPlayoffInFinalT = false;  // it is a playoff for places in the final
    String mWatchTournamentName = "";
    int mRound = -1, mMatchIdx = -1;  // its place in a bracket

    // For a match against a friend.
    String mFriendCode = "";
    int mFriendTabIdx = 0;  // the tab of the friend list from which he was challenged

    // For a match of a private room.
    int64_t mRoomId = -1;
    int mRoomMaxNum = -1;
};
}  // namespace PvPMatchTop

// Tournaments that users hold themselves.
namespace RoomMatch {

using Room = Ref<HttpRequest::Tournament::SSvPrivateTournament>;

namespace Top {
struct Builder : Page<"RoomMatch.Top"> {
    bool mBackSceneFlg = false;  // the list is shown again as it was, without asking the server
    Ref<ListPlace> mScrollPosSnapshot = New<ListPlace>();
    int mPageIndex = 0;
    Ref<HttpRequest::Tournament::PrivateTournamentListResponse> mResponce;
    Array<Array<Room>> mRoomList;  // the rooms of each page
};
}  // namespace Top

namespace Create {
struct Builder : Page<"RoomMatch.Create"> {
    Ref<HttpRequest::Tournament::PrivateTournamentListResponse> mResponse;
    Callback<> mRoomTopReflesh;  // called when the list of rooms is out of date
    // Kept while the deck is chosen.
    int64_t mRoomId = 0;
    Ref<HttpRequest::Tournament::SSvPrivateTournamentPresetInfo> mSettings;
    Ref<Organization::DeckSelectionData> mDeckSelectionData;
};
namespace CompleteDialog {
struct Builder : Overlay<"RoomMatch.Create.CompleteDialog"> {
    int64_t mRoomId = 0;
    Callback<> mOnClose;
};
}  // namespace CompleteDialog
}  // namespace Create

namespace Confirmation {
struct Builder : Page<"RoomMatch.Confirmation"> {
    Room mTournament;
    bool mResume = false;  // the user has reserved a place there before, and goes on with his entry
    Callback<> mRoomTopReflesh;
    // Kept while the deck is chosen.
    String mKeyCode = "";
    bool mIsReserved = false;  // a place is reserved now, and must be given up if the user leaves
    Ref<Organization::DeckSelectionData> mDeckSelectionData;
};
namespace RoomKeyInput {
struct Builder : Overlay<"RoomMatch.Confirmation.RoomKeyInput"> {
    Callback<String> mOnOK;
    Callback<> mOnCancel;
};
}  // namespace RoomKeyInput
}  // namespace Confirmation

namespace Result {
enum TAB_INDEX { GAME_RESULTS, COMPETITION_RECORDS };
struct Builder : Page<"RoomMatch.Result"> {
    int mSelectedTabIndex = GAME_RESULTS, mScrollPageIndex_Result = 0;
    Ref<ListPlace> mScrollPosSnapshot_Result = New<ListPlace>();
    Ref<ListPlace> mScrollPosSnapshot_Record = New<ListPlace>();
};
}  // namespace Result

namespace Result::Tournament {
using Users = Array<Ref<HttpRequest::SSvFollowUser>>;
struct Builder : Page<"RoomMatch.Result.Tournament"> {
    int64_t mRoomId = -1;
};
namespace Participants {
struct Builder : Overlay<"RoomMatch.Result.Tournament.Participants"> {
    Users mUsers;
    Callback<Users> mFollowAllCb;  // called with these users, once all are followed
};
}  // namespace Participants
namespace FollowResult {
struct Builder : Overlay<"RoomMatch.Result.Tournament.FollowResult"> {
    Ref<HttpRequest::Follow::FollowAddMultiResponse> mResponseCache;
    Callback<Users> mFollowAllCb;
};
}  // namespace FollowResult
}  // namespace Result::Tournament

}  // namespace RoomMatch
}  // namespace Palvo::Scenes
