#pragma once

#include "engine/Map.h"
#include "model/sort/SortSetting.h"

namespace Palvo {
class ClManagerData;
class ClWearData;
}  // namespace Palvo

namespace Palvo::HttpRequest {
struct SSvFollowUser;
struct SSvPlayerDetail;
struct SSvScoutPlayer;
namespace EventNurture {
struct SSvEventNurturePlayerPlayableInfo;
}
namespace Grow {
struct SSvPlayerSkillFilterWork;
}
namespace Tournament {
struct SSvPrivateTournament;
}
}  // namespace Palvo::HttpRequest

// The lists of the game as the user wants to see them: a new one each, filtered and sorted by the setting of the mode. Each kind
// of list is sorted in a file of its own: Players.cpp, Managers.cpp, Skills.cpp, Wears.cpp, and Users.cpp for friends and rooms.
namespace Palvo {

// What a screen knows of its players, for filters that ask for it.
struct PlayerListInfo {
    Array<int64_t> organizedUids;  // players who stand in a deck
    Ref<ClManagerData> assistant;  // the assistant whose pupils can be shown alone
    // How many matches each player has left in the star challenge. Those without any come last.
    Map<int64_t, Ref<HttpRequest::EventNurture::SSvEventNurturePlayerPlayableInfo>> playable;
    bool isPlayableLast = false;  // turns that round: players with matches left come last
};
Array<Ref<HttpRequest::SSvPlayerDetail>> GetSortList(
    const Array<Ref<HttpRequest::SSvPlayerDetail>>& players, SortFilter::Mode mode, const PlayerListInfo& info = {});
Array<Ref<HttpRequest::SSvScoutPlayer>> GetSortList(const Array<Ref<HttpRequest::SSvScoutPlayer>>& offers, SortFilter::Mode mode);
Array<Ref<ClManagerData>> GetSortList(const Array<Ref<ClManagerData>>& managers, SortFilterManager::Mode mode);
Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>> GetSortList(
    const Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>>& skills, SortFilterSkill::Mode mode);
Array<Ref<ClWearData>> GetSortList(const Array<Ref<ClWearData>>& wears, SortFilterWear::Mode mode);
Array<Ref<HttpRequest::SSvFollowUser>> GetSortList(
    const Array<Ref<HttpRequest::SSvFollowUser>>& users, SortFilterFriend::Mode mode);
Array<Ref<HttpRequest::Tournament::SSvPrivateTournament>> GetSortList(
    const Array<Ref<HttpRequest::Tournament::SSvPrivateTournament>>& rooms, SortFilterRoomMatch::Mode mode);

// Takes countries, clubs and abilities out of the stored filters if no player has them any more. Otherwise the user would see an
// empty list and not know why. It changes the filters of all screens that show the same players.
void ForgetFiltersNobodyFits(const Array<Ref<HttpRequest::SSvPlayerDetail>>& players, SortFilter::Mode mode);

// The players whom the server may choose by itself. All values are sets of bits; countries and clubs take several numbers.
struct AutoAssignRequest {
    int rarity = 0, tactics = 0;
    Array<int> country = Array<int>(0);
    Array<int> club = Array<int>(0);
};
AutoAssignRequest GetAutoAssignRequest(Scenes::Shared::Match::SceneMode mode);

// How the server shall sort and filter private rooms, since only the server knows all of them.
struct RoomListRequest {
    int sort_type = 0, is_desc = 0;
    Array<int> filter;
};
RoomListRequest GetRoomListRequest(SortFilterRoomMatch::Mode mode);

// The lowest and the highest rank among skills; the sort window offers no other.
std::pair<int, int> GetRankRange(const Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>>& skills);
// The ranks that a list of these skills shows: the chosen ones that the sort window offers, or all if there are none.
Array<int> GetRankChecked(const Array<int>& chosen, const Array<Ref<HttpRequest::Grow::SSvPlayerSkillFilterWork>>& skills);

}  // namespace Palvo
