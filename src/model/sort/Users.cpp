// How lists of followers and of private rooms are sorted and filtered.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Tournament.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Order.h"

namespace Palvo {

using namespace HttpRequest;

// ---- Friends

static bool isWanted(const SSvFollowUser& user, const SortSetting& setting, SortFilterFriend::Mode mode) {
    using SortFilterFriend::FriendFilter;
    bool isFollowed = user.flag_following == 1;
    bool isFollower = user.flag_follower == 1;
    // Which way counts depends on the list: among those the user follows, it is the ones who don't
    // follow back; among his followers, the ones he doesn't follow.
    bool isOneWay = mode == SortFilterFriend::Mode::FriendFollowList ? isFollowed && !isFollower : isFollower && !isFollowed;
    auto& chosen = setting[SortFilterFriend::Filter::Friend];
    // A value that isn't chosen demands nothing, so without a filter everybody passes.
    return (!chosen.contains(int(FriendFilter::friend_)) || (isFollowed && isFollower)) &&
           (!chosen.contains(int(FriendFilter::follow)) || isOneWay);
}

Array<Ref<SSvFollowUser>> GetSortList(const Array<Ref<SSvFollowUser>>& users, SortFilterFriend::Mode mode) {
    auto setting = SortSetting::Load(mode);
    auto wanted = users.where([&](auto& user) { return isWanted(*user, setting, mode); });
    return ordered(wanted, [&](const Ref<SSvFollowUser>& user, int i) {
        // One for each term. The first one turns the order of the server's list round, unless the direction is DESC.
        const int64_t values[] = {-i, -int64_t(user->last_access_ts), user->team_grade};
        // The last access is negated, so ASD starts with the latest: 200 and 100 become -200 and
        // -100. The grade isn't, so ASD starts with the lowest. The term is read from 32 stored
        // bits and can be up to 31; the clamp keeps it inside the array, so 7 would sort by grade.
        return Keys().then(setting.dir, {values[std::clamp(setting.term, 0, 2)]});
    });
}

// ---- Rooms

// Whether the filter leaves this room in the list.
static bool passes(const Tournament::SSvPrivateTournament& room, SortFilterRoomMatch::RoomMatchFilter filter) {
    using enum SortFilterRoomMatch::RoomMatchFilter;
    switch (filter) {
        case lock_off: return !room.is_set_pass;
        case lock_on: return room.is_set_pass;
        // A greatest strength of 0 stands for no upper limit.
        case totalrank_off: return room.max_team_score == 0;
        case totalrank_upper_on: return room.max_team_score > 0;
        case totalrank_lower_on: return room.min_team_score > 0;
        case match: return room.max_num == 2;
        case match_four: return room.max_num == 4;
        case match_eight: return room.max_num == 8;
        case match_sixteen: return room.max_num == 16;
        case make_room: return room.label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_CREATE;
    }
    // Stored bits can also name numbers beyond the last filter, 10 to 31. They end up here and
    // keep no room out.
    return true;
}

using Room = Ref<Tournament::SSvPrivateTournament>;

Array<Room> GetSortList(const Array<Room>& rooms, SortFilterRoomMatch::Mode mode) {
    using namespace SortFilterRoomMatch;
    auto setting = SortSetting::Load(mode);
    auto wanted = rooms.where([&](auto& room) {
        auto keepsOut = [&](int filter) { return !passes(*room, RoomMatchFilter(filter)); };
        // A room has to pass all chosen filters: lock_on together with match leaves only rooms for
        // two clubs that need a password. If none is chosen, every room stays.
        return !setting[Filter::RoomMatch].find(keepsOut);
    });
    return ordered(wanted, [&](const Room& room, int i) {
        // One for each term. The first one turns the order of the server's list round, unless the direction is DESC.
        const int64_t values[] = {-i, room->max_team_score, int64_t(room->out_time), room->min_team_score};
        // Only the first term is negated, so ASD puts the smallest strength or out_time first.
        return Keys().then(setting.dir, {values[std::clamp(setting.term, 0, 3)]});
    });
}

// Puts the saved setting into the server's own numbers. It is the same setting that GetSortList
// loads for this mode, so a change to the terms or filters concerns both.
RoomListRequest GetRoomListRequest(SortFilterRoomMatch::Mode mode) {
    // What the server calls each SortTerm and each RoomMatchFilter.
    constexpr int kTerms[] = {GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_CRATE_TIME, GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_SCORE_UPPER,
        GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_END_TIME, GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_SCORE_LOWER};
    // The number of a RoomMatchFilter is the index here, so the order has to be that of the enum.
    // A new filter needs its entry at the same place, and a higher limit in the clamp below.
    constexpr int kFilters[] = {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_UNLOCK, GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_LOCK,
        GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_UNLIMIT, GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_UPPER_LIMIT,
        GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_2, GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_4,
        GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_8, GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_16,
        GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_OWNED_ROOM, GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_LOWER_LIMIT};
    constexpr int kNoFilter = GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NONE;

    auto setting = SortSetting::Load(mode);
    auto& chosen = setting[SortFilterRoomMatch::Filter::RoomMatch];
    // For example, 1 and 9 become the server's filters for a lock and for a lower limit.
    auto filters = chosen.sorted().map([&](int filter) { return kFilters[std::clamp(filter, 0, 9)]; });
    // Without a chosen filter, the request holds kNoFilter as its single entry instead of an empty
    // list.
    return {
        kTerms[std::clamp(setting.term, 0, 3)], setting.dir == SortDir::DESC, filters.empty() ? Array<int>{kNoFilter} : filters};
}

}  // namespace Palvo
