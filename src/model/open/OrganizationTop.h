#pragma once

#include "model/SceneMode.h"
#include "model/open/Page.h"

// The screen where a team is looked at and arranged.
namespace Palvo::Scenes::OrganizationTop {

enum class DisplayMode {
    OrgTop, MatchPlayer, MatchEnemy, OrgCopyDeck, SpNationalFirst, SpNational, SpNationalMatchPlayer, SpNationalEnemy, PvP, PvPEnemy,
    PvPCSQualify, PvPCSQualifyEnemy, PvPCSFinal, PvPCSFinalTournament, PvPCSFinalDeckPick, PvPCSSupportTournament, PvPCSSupport,
    PvPCSWatch, SwapWzReservePlayer, StarChallenge_MatchEnemy, StarChallenge_DuringCompanionSel, StarChallenge_CompanionSelConfirm,
    StarChallenge_DuringCardSel, StarChallenge_MatchPlayer, StarChallenge_National, StarChallenge_National_MatchPlayer,
    StarChallenge_National_MatchEnemy, PvPFriendEnemy, PvPRoomRegister, PvPRoomResult, PvPEventCCTPlayer, PvPEventCCTEnemy,
};

struct Builder : Page<"OrganizationTop"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    DisplayMode mMode = DisplayMode::OrgTop;
    int mActiveDeckChange = -1;                      // the deck to begin with
    // Opponents: a club, or a team of the computer's.
    int mTeamType = 0, mTeamId = 0, mNpcTeamId = 0;
    String mNbpTeamName;
};

}  // namespace Palvo::Scenes::OrganizationTop

namespace Palvo::Scenes::UniformNumberEditTop { struct Builder : Page<"UniformNumberEditTop"> { int mSelectDeckId = 0; }; }       // 0: the active one
