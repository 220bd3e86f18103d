#pragma once

#include "engine/ui/ListPlace.h"
#include "model/open/Match.h"

namespace Palvo::HttpRequest {
namespace Match {
struct MatchCupListResponse;
}
namespace MatchSpClub {
struct SSvMatchSpClubCupInfo;
}
namespace ZIzavMatch {
struct ZIzavMatchLeagueListResponse;
}
}  // namespace Palvo::HttpRequest

// The ways into leagues, cups and special matches.
namespace Palvo::Scenes {

namespace LeagueAndCupSelect {
struct Builder : FixturePage<"LeagueAndCupSelect"> {
    // What is found again on the way back from a detail.
    Ref<HttpRequest::Match::MatchLeagueListResponse> mCachedLeagueResponse;
    Ref<HttpRequest::Match::MatchCupListResponse> mCachedCupResponse;
    Ref<HttpRequest::ZIzavMatch::ZIzavMatchLeagueListResponse> mCachedZIzavLeagueResponse;
    Ref<ListPlace> mScrollPosCache = New<ListPlace>();
};
}  // namespace LeagueAndCupSelect

namespace LeagueAndCupDetail {
struct Builder : FixturePage<"LeagueAndCupDetail"> {
    Ref<HttpRequest::Match::SSvLeagueInfo> mSelectedLeagueInfo;  // one of these three is set
    Ref<HttpRequest::Match::SSvCupInfo> mSelectedCupInfo;
    Ref<HttpRequest::ZIzavMatch::SSvZMLeagueInfo> mSelectedZMLeagueInfo;
    Ref<HttpRequest::Match::MatchLeagueListResponse> mCachedLeagueResponse;  // for the sponsors' guide
};
}  // namespace LeagueAndCupDetail

// The list of the club's special cups.
namespace SpMatchSelect {
using Builder = FixturePage<"SpMatchSelect">;
}

// One of these cups in detail, or the Challenge Cup.
namespace SpMatchSelectDetail {
struct Builder : FixturePage<"SpMatchSelectDetail"> {
    Ref<HttpRequest::MatchSpClub::SSvMatchSpClubCupInfo> mSpClubCupInfo;  // none for the Challenge Cup
};
}  // namespace SpMatchSelectDetail

// The cups for which a national team wants the user.
namespace IntlcTop {
struct Builder : Page<"IntlcTop"> {};
}  // namespace IntlcTop

// The national team, before it enters.
namespace SpMatchFinalConfirm {
struct Builder : Page<"SpMatchFinalConfirm"> {};
}  // namespace SpMatchFinalConfirm

// Cheers a win over a far stronger club, and goes by itself.
namespace GiantKilling {
struct Builder : Overlay<"GiantKilling"> {
    Callback<> mOnCloseClickedCb;
};
}  // namespace GiantKilling

}  // namespace Palvo::Scenes
