#pragma once

#include "engine/Array.h"
#include "model/SceneMode.h"

#include <array>

// How the user wants to see a list: by what it is sorted, and what is left in it. Each kind of list has its terms and filters,
// and a mode for each screen that shows one.
namespace Palvo {

enum class SortDir { ASD, DESC };

namespace SortFilter {  // of players
// clang-format off
enum class Mode {
    PlayerList, RorizIrodi, TransferTraining, Org_Reserve, Org_StamenFromPlan, Org_SpNational_StamenFromPlan, Org_SpNationalReserve,
    Org_AllMemberChange, Org_StamenBench_MemberChange, Org_SpNational_StamenBench_MemberChange, Org_Bench_GamePlan,
    Org_SpNational_Bench_GamePlan, Org_StamenBench_GamePlan, Org_SpNational_BenchAndOther, Org_SpNational_StamenAndOther,
    SkillInheritance, LimitBreak, UniformNumber, SpNational_UniformNumber, ZIzavPlayerScout, ZIzavYearEndPlayerRelease, ZIzavJinji,
    KLDJinji, StarChallenge_PlayerList, Org_StarChallenge_Reserve, Org_StarChallenge_AllMemberChange, Org_StarChallenge_StamenFromPlan,
    Org_StarChallenge_Bench_GamePlan, PlayerListStorage1, PlayerListStorage2, PlayerListStorage3, SkillInheritanceStorage1,
    SkillInheritanceStorage2, SkillInheritanceStorage3,
};
// clang-format on
enum class SortTerm { ObtainedTime, Rarity, Lv, Ability, Position, Injured, PlayStyle, Tactics, Name, LimitBreak, FilterAbility };
enum class Filter {
    Rarity,
    Pos,  // detailed positions
    Country,
    ClubTeam,
    Level,
    Tactics,
    PlayStyle,  // groups of play styles
    Ability,    // view attributes of abilities
    State,      // FilterState
    Children,   // 1: only the pupils of the assistant coach
};
enum class FilterState { Organized, Locked };  // leaves out players who stand in a deck, or who are locked
bool IsSkillInheritance(Mode mode);            // in these lists, SortTerm::Injured sorts by the level of the first skill
bool IsSpNational(Mode mode);                  // for players of a national team
}  // namespace SortFilter

namespace SortFilterManager {
enum class Mode { PlayerList, Org_Default, ManagerContract, SpNationalFirst, StarChallenge, ManagerChange, Assist };
enum class SortTerm { ObtainedTime, Rarity, Formation, Tactic, Country, ACLv };
enum class Filter { Rarity, Ability, Tactics, Buff };  // Ability has groups of abilities, Buff types of parameters
}  // namespace SortFilterManager

namespace SortFilterSkill {
enum class Mode { PlayerList, Storage1, Storage2, Storage3 };
enum class SortTerm { SkillRank, SkillLv };
enum class Filter {
    Slot,
    Rank,
    Lv,
    Chain,         // 1: only skills that can begin a chain
    Sys,           // kinds of skills
    PlayerRarity,  // of the players who have the skill
    PlayerState,   // FilterState, of the same players
    RankChecked,   // the chosen ranks that the sort window still offers, or else all
};
}  // namespace SortFilterSkill

namespace SortFilterWear {
enum class Mode { WearList, WearMake, WearSet };
enum class SortTerm { ObtainedTime, Rarity, StatusUp, Position, PlayingStyle, Improve };
enum class Filter { Rarity, Position, PlayingStyle };
}  // namespace SortFilterWear

namespace SortFilterFriend {
enum class Mode { FriendFollowList, FriendFollowerList };
enum class SortTerm { follow, login, rank };
enum class Filter { Friend };
enum class FriendFilter { friend_, follow };  // friend_: both follow each other; follow: only one does
}  // namespace SortFilterFriend

namespace SortFilterRoomMatch {
enum class Mode { RoomTop, RoomResult };
enum class SortTerm { time, rank_upper, endtime, rank_lower };  // rank_…: the greatest and the least strength that a room admits
enum class Filter { RoomMatch };
enum class RoomMatchFilter {
    lock_off,
    lock_on,             // needs a password
    totalrank_off,       // for teams of any strength
    totalrank_upper_on,  // only up to a strength
    match,               // for two clubs
    match_four,
    match_eight,
    match_sixteen,
    make_room,           // made by the user
    totalrank_lower_on,  // only from a strength on
};
}  // namespace SortFilterRoomMatch

// One of all these lists. The automatic line-up of a match has filters like players.
struct SortedList {
    enum Kind { Players, Managers, Skills, Wears, Friends, Rooms, AutoAssign } kind;
    int mode;

    SortedList(SortFilter::Mode m) : kind(Players), mode(int(m)) {}
    SortedList(SortFilterManager::Mode m) : kind(Managers), mode(int(m)) {}
    SortedList(SortFilterSkill::Mode m) : kind(Skills), mode(int(m)) {}
    SortedList(SortFilterWear::Mode m) : kind(Wears), mode(int(m)) {}
    SortedList(SortFilterFriend::Mode m) : kind(Friends), mode(int(m)) {}
    SortedList(SortFilterRoomMatch::Mode m) : kind(Rooms), mode(int(m)) {}
    SortedList(Scenes::Shared::Match::SceneMode m) : kind(AutoAssign), mode(int(m)) {}
};

struct SortSetting {
    static SortSetting Load(SortedList list);  // as it was last saved in this career
    void Save(SortedList list) const;

    // `setting[SortFilter::Filter::Pos] = {1, 4}`; a filter without values leaves everything in.
    template <class Filter>
    Array<int>& operator[](Filter filter) {
        return filters[size_t(filter)];
    }
    template <class Filter>
    const Array<int>& operator[](Filter filter) const {
        return filters[size_t(filter)];
    }
    template <class Filter>
    bool allows(Filter filter, int value) const {
        return (*this)[filter].empty() || (*this)[filter].contains(value);
    }

    int term = 0;  // a SortTerm
    SortDir dir = SortDir::ASD;
    std::array<Array<int>, 10> filters;  // by Filter; players have the most, ten
};

// Whether any filter is set, for the button that opens the sort window. Pupils count only while there is an assistant coach.
bool WasSetFilter(SortedList list, bool isAssistantUse = false);

void OnDeleteSortFilter();  // forgets the settings of all lists of players and managers, in both careers

}  // namespace Palvo
