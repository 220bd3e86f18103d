#pragma once

namespace Palvo::Scenes::Shared::Match {

// What is being played.
// clang-format off
enum class SceneMode {
    None = -1, Normal, LoserLeague, SpClubLeague, SpClubFinalLeague, SpClubFinalCup, SpNationalLeague, SpNationalFinalLeague,
    SpNationalFinalCup, PvPArena, PvPCSQualifyPre, PvPCSQualifyLast, EventTower, DEvazad, DEvazadCrowns, DEvazadZevazaQualify,
    DEvazadZevazaFinalCup, NpcArenaDaily, NpcArenaEvent, PvPCSSupport, StarTrainingMatch, StarSpecialMatch, StarNationalMatch,
    StarChallengeMatch, PvPFriend, PvPRoom, PvPEventCCT, PvPCSWatch, PvPCSPlayoff, EventTrialTower, Max,
};
// clang-format on

// Special matches: those that a season doesn't always have.
constexpr bool IsSPSceneMode(SceneMode mode) { return mode >= SceneMode::LoserLeague && mode <= SceneMode::SpNationalFinalCup; }
constexpr bool IsSpClub(SceneMode mode) { return mode >= SceneMode::SpClubLeague && mode <= SceneMode::SpClubFinalCup; }
constexpr bool IsSpNational(SceneMode mode) {
    return mode >= SceneMode::SpNationalLeague && mode <= SceneMode::SpNationalFinalCup;
}

}  // namespace Palvo::Scenes::Shared::Match

namespace Palvo::Scenes::MatchTop {

// What it belongs to.
enum class GameEvent { None, League, Cup, Star };

}  // namespace Palvo::Scenes::MatchTop
