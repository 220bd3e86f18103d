#pragma once

namespace Palvo::Scenes::Shared::Match {

// The mode of a match: the competition, event or challenge for which it is played.
// clang-format off
enum class SceneMode {
    None = -1, Normal, LoserLeague, SpClubLeague, SpClubFinalLeague, SpClubFinalCup, SpNationalLeague, SpNationalFinalLeague,
    SpNationalFinalCup, PvPArena, PvPCSQualifyPre, PvPCSQualifyLast, EventTower, DEvazad, DEvazadCrowns, DEvazadZevazaQualify,
    DEvazadZevazaFinalCup, NpcArenaDaily, NpcArenaEvent, PvPCSSupport, StarTrainingMatch, StarSpecialMatch, StarNationalMatch,
    StarChallengeMatch, PvPFriend, PvPRoom, PvPEventCCT, PvPCSWatch, PvPCSPlayoff, EventTrialTower, Max,
};
// clang-format on

// What kind of match a mode is. Ask these functions: the order of the modes means nothing.
bool IsSPSceneMode(SceneMode mode);  // a special match, which a season doesn't always have
bool IsSpClub(SceneMode mode);
bool IsSpNational(SceneMode mode);
bool IsStarChallenge(SceneMode mode);
bool IsSecondMode(SceneMode mode);  // of the second career
bool IsPvP(SceneMode mode);
bool IsWatched(SceneMode mode);         // whether the user only looks on, and can't change a team before it
bool ShowsFlags(SceneMode mode);        // shows the flags of countries in place of crests
bool HasInfo(SceneMode mode);           // whether there is a table or a bracket to look at
bool MayBeLeague(SceneMode mode);       // whether its matches can be of a league; those of Normal can be of a cup as well
bool HasAutoOrder(SceneMode mode);      // whether the server may repair the line-up
bool HasOwnBackground(SceneMode mode);  // whether the screens around a match show a picture of their own behind them
inline bool CanAutoPlay(SceneMode mode) { return !IsSecondMode(mode); }

bool operator<(SceneMode, SceneMode) = delete;
bool operator>(SceneMode, SceneMode) = delete;
bool operator<=(SceneMode, SceneMode) = delete;
bool operator>=(SceneMode, SceneMode) = delete;

}  // namespace Palvo::Scenes::Shared::Match

namespace Palvo::Scenes::MatchTop {

// What the screens around a match treat it as. The mode alone doesn't tell: a Normal match is one of a league or of a cup.
enum class GameEvent { None, League, Cup, Star };

}  // namespace Palvo::Scenes::MatchTop
