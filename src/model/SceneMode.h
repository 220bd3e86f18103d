#pragma once

namespace Palvo::Scenes::Shared::Match {

// What is being played.
enum class SceneMode {
    None = -1, Normal, LoserLeague, SpClubLeague, SpClubFinalLeague, SpClubFinalCup, SpNationalLeague, SpNationalFinalLeague,
    SpNationalFinalCup, PvPArena, PvPCSQualifyPre, PvPCSQualifyLast, EventTower, DEvazad, DEvazadCrowns, DEvazadZevazaQualify,
    DEvazadZevazaFinalCup, NpcArenaDaily, NpcArenaEvent, PvPCSSupport, StarTrainingMatch, StarSpecialMatch, StarNationalMatch,
    StarChallengeMatch, PvPFriend, PvPRoom, PvPEventCCT, PvPCSWatch, PvPCSPlayoff, EventTrialTower, Max,
};

}  // namespace Palvo::Scenes::Shared::Match

namespace Palvo::Scenes::MatchTop {

// What it belongs to.
enum class GameEvent { None, League, Cup, Star };

}  // namespace Palvo::Scenes::MatchTop
