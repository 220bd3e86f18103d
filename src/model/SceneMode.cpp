/*
 * Answers every question about a match mode from one table, in which each mode has a row of trait
 * bits. The public functions each test one bit through has(), so what a mode does is changed in
 * its row and not in the functions.
 */
#include "model/SceneMode.h"

namespace Palvo::Scenes::Shared::Match {
namespace {

using enum SceneMode;

// One for each question of the header: HasInfo() asks for kInfo.
enum Trait {
    kInfo = 1 << 0,
    kLeague = 1 << 1,
    kSpecial = 1 << 2,
    kSpClub = 1 << 3,
    kSpNational = 1 << 4,
    kFlags = 1 << 5,
    kPvp = 1 << 6,
    kByHand = 1 << 7,  // only the user himself repairs the line-up
    kSecond = 1 << 8,
    kStar = 1 << 9,
    kOwnBg = 1 << 10,
    kWatched = 1 << 11,
};

// Rows are found by comparing the mode, so their order is free. Traits are independent of each
// other: PvPRoom is both kByHand and kWatched, while PvPCSWatch is only watched among those two.
constexpr std::pair<SceneMode, int> kModes[] = {
    {None, kInfo | kLeague},  // like Normal
    {Normal, kInfo | kLeague},
    {LoserLeague, kInfo | kLeague | kSpecial},
    {SpClubLeague, kInfo | kLeague | kSpecial | kSpClub},
    {SpClubFinalLeague, kInfo | kLeague | kSpecial | kSpClub},
    {SpClubFinalCup, kInfo | kSpecial | kSpClub},
    {SpNationalLeague, kInfo | kLeague | kSpecial | kSpNational | kFlags},
    {SpNationalFinalLeague, kInfo | kLeague | kSpecial | kSpNational | kFlags},
    {SpNationalFinalCup, kInfo | kSpecial | kSpNational | kFlags},
    {PvPArena, kPvp | kByHand},
    {PvPCSQualifyPre, kPvp | kByHand},
    {PvPCSQualifyLast, kPvp | kByHand},
    {EventTower, kByHand | kOwnBg},
    {DEvazad, kInfo | kSecond | kLeague},
    {DEvazadCrowns, kInfo | kSecond},
    {DEvazadZevazaQualify, kInfo | kSecond},
    {DEvazadZevazaFinalCup, kInfo | kSecond},
    {NpcArenaDaily, kByHand | kOwnBg},
    {NpcArenaEvent, kByHand | kOwnBg},
    {PvPCSSupport, kPvp | kWatched},
    {StarTrainingMatch, kStar | kOwnBg},
    {StarSpecialMatch, kStar | kOwnBg},
    {StarNationalMatch, kStar | kFlags | kOwnBg},
    {StarChallengeMatch, kStar | kOwnBg},
    {PvPFriend, kPvp | kByHand},
    {PvPRoom, kPvp | kByHand | kWatched},
    {PvPEventCCT, kPvp | kOwnBg},
    {PvPCSWatch, kPvp | kWatched},
    {PvPCSPlayoff, kPvp | kWatched},
    {EventTrialTower, kOwnBg},
};
// Compares numbers only: the 29 modes before Max and None make 30 rows. It doesn't look at which
// modes they are, so each must be entered just once.
static_assert(std::size(kModes) == size_t(int(Max) - int(None)), "every mode needs a row, and None as well");

bool has(SceneMode mode, Trait trait) {
    for (auto [own, traits] : kModes)
        if (own == mode) return traits & trait;
    // A value without a row, such as Max, has no traits.
    return false;
}

}  // namespace

bool IsSPSceneMode(SceneMode mode) { return has(mode, kSpecial); }
bool IsSpClub(SceneMode mode) { return has(mode, kSpClub); }
bool IsSpNational(SceneMode mode) { return has(mode, kSpNational); }
bool IsStarChallenge(SceneMode mode) { return has(mode, kStar); }
bool IsSecondMode(SceneMode mode) { return has(mode, kSecond); }
bool IsPvP(SceneMode mode) { return has(mode, kPvp); }
bool IsWatched(SceneMode mode) { return has(mode, kWatched); }
bool ShowsFlags(SceneMode mode) { return has(mode, kFlags); }
bool HasInfo(SceneMode mode) { return has(mode, kInfo); }
// A final played as a cup lacks the bit: SpClubFinalLeague gives true and SpClubFinalCup false.
bool MayBeLeague(SceneMode mode) { return has(mode, kLeague); }
bool HasOwnBackground(SceneMode mode) { return has(mode, kOwnBg); }
// The one answer that is turned round: a row without kByHand allows the repair, so EventTower
// gives false and EventTrialTower true. A new mode therefore allows it unless its row says
// otherwise.
bool HasAutoOrder(SceneMode mode) { return !has(mode, kByHand); }

}  // namespace Palvo::Scenes::Shared::Match
