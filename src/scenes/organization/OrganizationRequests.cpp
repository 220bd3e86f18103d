// Which call brings the team of each mode.
#include "api/ByMode.h"
#include "api/EventNurture.h"
#include "api/EventPvpCup.h"
#include "api/Follow.h"
#include "api/Match.h"
#include "api/MatchSpNational.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/Team.h"
#include "api/Tournament.h"
#include "api/Tutorial.h"
#include "model/Tutorial.h"
#include "model/squad/DeckCall.h"
#include "scenes/organization/OrganizationTop.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace PvPChampionship;
using Team::TeamTopRequest;
using Request = Ref<RORUR::Http::Request>;

// In the builder, mNpcTeamId is the number of any other team, also that of a user.
static Request opponentOf(const Builder& b) {
    int opponentDeck = b.mActiveDeckChange;

    switch (b.mMode) {
        using enum DisplayMode;
        case SpNationalEnemy: return MatchSpNational::MatchSpNationalOpponentTeamInfoRequest::Create(b.mNpcTeamId);
        case PvPEnemy: return PvPArena::PvPArenaOpponentTeamInfoRequest::Create(opponentDeck);
        case PvPCSQualifyEnemy: return PvPCSQualifyOpponentTeamInfoRequest::Create(opponentDeck);
        case PvPCSFinalTournament:
        case PvPCSSupportTournament: return PvPCSFinalTeamCopyViewRequest::Create(b.mNpcTeamId, b.mIsNpc);
        case PvPCSSupport:
        case PvPCSWatch:
            return PvPCSFinalVoteTeamInfoRequest::Create(
                {.event_id = b.mTrovexEventId, .team_info = b.mNpcTeamId, .division = b.mDivisionId, .group_idx = b.mGroupIdx});
        case StarChallenge_MatchEnemy:
        case StarChallenge_National_MatchEnemy: return EventNurture::EventNurtureOpponentTeamInfoRequest::Create();
        case PvPFriendEnemy: return Follow::FollowOpponentTeamInfoRequest::Create(opponentDeck);
        case PvPEventCCTEnemy: return EventPvpCup::EventPvpCupMatchOpponentTeamInfoRequest::Create(opponentDeck);
        default:
            return ByMode<Match::MatchOpponentTeamInfoRequest>::Create(
                {.npc_team_id = b.mNpcTeamId, .deck_idx = opponentDeck, .team_type = b.mTeamType, .team_id = b.mTeamId});
    }
}

// With `reqShortList`, the reply has only the members of the decks, and not all players.
Request OrgTopRequests(Builder& b, bool reqShortList) {
    if (RulesOf(b.mMode).has(Opponent)) return opponentOf(b);

    // The builder asks for a deck only once: after that, the user's own choice holds.
    constexpr int kNoDeck = -1;
    int asked = std::exchange(b.mActiveDeckChange, kNoDeck);
    constexpr int kActiveDeck = 0;  // for the server: the deck that is active stays so
    int deck = asked < 0 ? kActiveDeck : asked;
    int preScene = GetPreSceneNum(b.mSceneMode);
    bool isMain = GameMode::isMainCareer();

    switch (b.mMode) {
        using enum DisplayMode;
        case OrgTop:
            if (isMain && Base::Tutorial::Manager::IsTutorial()) return Tutorial::TutorialTeamTopRequest::Create();
            // The second career always begins with its active deck.
            return ByMode<TeamTopRequest>::Create({.idx = isMain ? deck : kActiveDeck});
        case OrgCopyDeck:
        case PvPCSFinalDeckPick: return TeamTopRequest::Create();
        case StarChallenge_DuringCompanionSel: return TeamTopRequest::Create({.is_deck_only = reqShortList});
        case StarChallenge_National:
        case StarChallenge_National_MatchPlayer: return EventNurture::EventNurtureCellNationalTeamInfoRequest::Create();
        case PvPRoomRegister: return TeamTopRequest::Create({.pre_scene = preScene});
        case PvPRoomResult:
            return Tournament::PrivateTournamentRoomTeamInfoRequest::Create(
                {.room_id = b.mRoomId, .team_info = b.mNpcTeamId, .is_npc = b.mIsNpc});
        // Of all calls, the server expects -1 in this one when no deck is asked for.
        case PvPEventCCTPlayer: return TeamTopRequest::Create({.idx = asked, .pre_scene = preScene});
        default: return DeckCall<TeamTopRequest>(b.mMode, {.idx = deck, .pre_scene = preScene}, b.mTrovexEventId);
    }
}

}  // namespace Palvo::Scenes::OrganizationTop
