#pragma once

#include "engine/Array.h"
#include "model/SceneMode.h"
#include "model/ext/Evaluation.h"
#include "model/open/Page.h"
#include "model/open/Players.h"

namespace Palvo {
class OrganizationModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvClubBuff;
struct SSvGameGuide;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Team {
struct UserPresetDeckReadResponse;
}  // namespace Palvo::HttpRequest::Team

namespace Palvo::Scenes::Organization {
struct DeckSelectionData;
}  // namespace Palvo::Scenes::Organization

// The screen where a team is looked at and arranged.
namespace Palvo::Scenes::OrganizationTop {

// What each mode loads, shows and allows is a row in model/squad/DisplayModes.cpp. In the names, Wz is "with", and Sel a choice that
// the star challenge asks for: of companions before it begins, then of cards.
// clang-format off
enum class DisplayMode {
    OrgTop, MatchPlayer, MatchEnemy, OrgCopyDeck, SpNationalFirst, SpNational, SpNationalMatchPlayer, SpNationalEnemy, PvP, PvPEnemy,
    PvPCSQualify, PvPCSQualifyEnemy, PvPCSFinal, PvPCSFinalTournament, PvPCSFinalDeckPick, PvPCSSupportTournament, PvPCSSupport,
    PvPCSWatch, SwapWzReservePlayer, StarChallenge_MatchEnemy, StarChallenge_DuringCompanionSel, StarChallenge_CompanionSelConfirm,
    StarChallenge_DuringCardSel, StarChallenge_MatchPlayer, StarChallenge_National, StarChallenge_National_MatchPlayer,
    StarChallenge_National_MatchEnemy, PvPFriendEnemy, PvPRoomRegister, PvPRoomResult, PvPEventCCTPlayer, PvPEventCCTEnemy,
};
// clang-format on

// A reserve player for whom a place in the deck is looked for.
struct ReservePlayerData : Object {
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;
    Ref<OrganizationModel> mModel;                      // the model of the screen that chose him
    DisplayMode mBaseOrgTopMode = DisplayMode::OrgTop;  // the mode of that screen
};

struct Builder : Page<"OrganizationTop"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    DisplayMode mMode = DisplayMode::OrgTop;
    int mActiveDeckChange = -1;  // the deck to begin with, one's own or the opponent's; -1: one's own active deck

    // Whether it was opened from the screen before a match.
    bool mEnterFromMatchTop = false;
    int mGraphType = -1;  // the scale of its radars; -1: the deck's own

    // Another team, as the call of the mode asks for it.
    int mTeamType = 0;   // what kind of team it is, as the server numbers them
    int mTeamId = 0;     // the opponent in a cup of the main career
    int mNpcTeamId = 0;  // any other team: one of the computer's, that of a user, or one in a vote
    bool mIsNpc = false;
    String mNbpTeamName;  // how the opponent is called

    // The championship.
    int mTrovexEventId = 0, mDivisionId = 0, mGroupIdx = 0, mTotalVoteNum = 0;
    bool mIsOwn = false;  // the team is the user's
    String mOpDeckInfo;   // what is said of a finalist's deck, unless it is one's own

    // The star challenge.
    int64_t mStarChallengePlayerUid = -1;  // the trainee, until Context2 knows him
    // StarChallenge_CompanionSelConfirm begins with a message that says what the user has to do.
    bool mStarChallenge_SelConfirmDialogFlag = true;  // whether this message has yet to be shown
    String mStarChallengeDeckMsg;                     // what the server adds to this message, in a second one

    // A private room.
    int64_t mRoomId = 0;
    Ref<Organization::DeckSelectionData> mDeckSelectionData;  // gets the deck that has been registered

    // The screen also opens once more over itself, with these: a reserve player whose place is looked for (SwapWzReservePlayer), or
    // a deck that is looked at before it is copied (OrgCopyDeck).
    Ref<ReservePlayerData> mReservePlayerData;
    Ref<HttpRequest::Team::UserPresetDeckReadResponse> mCopyDeckSelectReadResponse;
    int mCopyDeckPresetIdx = -1, mCopyDeckIdx = -1;

    // What is found again on the way back.
    Ref<HttpRequest::SSvPlayerDetail> mLastSelectPlayerDetail;
    bool mIsOpenedBenchWindow = false;
    bool mIsIconSigleClick = false;                            // mLastSelectPlayerDetail was tapped, so his menu opens again
    int mPlayerDispMode = 0;                                   // what the icons on the pitch show
    Ref<HttpRequest::SSvGameGuide> mCacheBacksceneDrama;       // a guide that plays once the user is back
    Array<Ref<HttpRequest::SSvGameGuide>> mInterruptedLesson;  // the rest of a lesson whose middle plays on another screen
};

}  // namespace Palvo::Scenes::OrganizationTop

// One of the user's players is chosen; the list then sends the change, or opens the screen that goes on with him.
namespace Palvo::Scenes::OrganizationPlayerList {
enum class Mode {
    StamenFrmRole,   // one of the eleven gets a role
    Reserve,         // a reserve player takes somebody's place, who is chosen next
    StamenFromPlan,  // one of the eleven is substituted in a game plan
    AddPlayer,       // a reserve player gets a free place
};
struct Builder : Page<"OrganizationPlayerList"> {
    Ref<OrganizationModel> mModel;
    Mode mMode = Mode::Reserve;
    Ref<OrganizationTop::Builder> mOrgTopBuilder;  // for the modes Reserve and AddPlayer
    int mRoleIdx = 0;                              // for StamenFrmRole: the role, from 1
    int mGamePlanType = 0;                         // for StamenFromPlan: the plan
    int mGamePlanIdx = 0;                          // for StamenFromPlan: the substitution of the plan, from 1
    int mPreSceneNum = 0;                          // where the team was opened from, as requests have it

    // What is found again on the way back.
    Ref<PlayersPlace> mSnapshot = New<PlayersPlace>();
    int mTab = 0;
    bool mIsStale = false;  // players have changed meanwhile
};
}  // namespace Palvo::Scenes::OrganizationPlayerList

// Who takes a player's place, in the deck or in a game plan.
namespace Palvo::Scenes::OrganizationReplacePlayerList {
// Each name says who is listed, and what for. The last one lists all, too, and begins with the reserve.
enum class DisplayMode {
    All_MemberChange,
    StamenBench_MemberChange,
    Bench_GamePlan,
    SpNational_BenchAndOther,
    SpNational_StamenAndOther,
    ReserveOnly,
    All_MemberChange_defaultReserve,
};
struct Builder : Page<"OrganizationReplacePlayerList"> {
    Ref<OrganizationModel> mModel;
    DisplayMode mMode = DisplayMode::All_MemberChange;
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;  // the player who leaves
    int mGamePlanType = 0;                            // for Bench_GamePlan: the plan
    int mGamePlanIdx = 0;                             // for Bench_GamePlan: the substitution of the plan, from 1
    int mPreSceneNum = 0;                             // where the team was opened from, as requests have it
    int mDefaultTab = -1;                             // -1: that of the mode
    Ref<PlayersPlace> mScrollerSnapshot = New<PlayersPlace>();
};
}  // namespace Palvo::Scenes::OrganizationReplacePlayerList

// The windows of the organisation screen.
namespace Palvo::Scenes::Organization {

// Explains what a team is worth.
namespace Evaluation {
struct Builder : Overlay<"Organization.Evaluation"> {
    EvaluateGraph mEvalGraph;
    int mGradeScore = 0;        // the strength that stands in the radar
    int mGraphType = 0;         // the scale of the radar
    String mEvalComment;        // how good the team is, in words
    int mFormaitonComboID = 0;  // the combo that is in force
    // The players whose club abilities count. Without players, mClubBuff counts instead.
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayersList;
    Ref<HttpRequest::SSvClubBuff> mClubBuff;
};
// Says how good the team is, who its best player is, and in which position it is weakest.
String CommentOn(const Ref<HttpRequest::SSvTeamDeckData>& deck);
}  // namespace Evaluation
// Shows the window with the same graph, strength and scale as the radar. `players` are those whose club abilities count.
void OpenEvaluation(const Ref<HttpRequest::SSvTeamDeckData>& deck, const Array<Ref<HttpRequest::SSvPlayerDetail>>& players,
    const EvaluateGraph& graph, int gradeScore, int graphType);
// The same for the active deck of the model.
void OpenEvaluation(const OrganizationModel& model, const EvaluateGraph& graph, int gradeScore, int graphType);

// Keeps all decks of the team in a preset, or takes them from there.
namespace Top::PresetSettingDialog {
struct Builder : Overlay<"Organization.Top.PresetSettingDialog"> {
    Ref<OrganizationModel> mModel;
    Callback<Callback<>> mCheckMemberChangeCb;  // sends what the user has changed, then calls what it is given
    Callback<> mExecConfirm;                    // called when the decks of a preset have replaced the team's
    int mPreScene = 1;                          // where the screen was opened from, as requests have it
};
}  // namespace Top::PresetSettingDialog

// One deck of a preset is chosen, to be looked at before it is copied.
namespace Top::DeckCopyDialog {
struct Choice {
    Ref<HttpRequest::Team::UserPresetDeckReadResponse> reply;  // lists the whole deck; a free place is a player with is_empty
    int presetIdx, deckIdx;                                    // from 1
};
struct Builder : Overlay<"Organization.Top.DeckCopyDialog"> {
    Ref<OrganizationModel> mModel;
    Callback<Choice> mOnChosen;
};
}  // namespace Top::DeckCopyDialog

// The user says how the server shall fill the deck. The opener of the window then sends this to the server: as order_type what
// mActCb is called with, as target what Target() says, and the filter from GetAutoAssignRequest() of GetSortList.h.
namespace AutoAssignDialog {
int Target();  // TEAM_ORDER_SET_AUTO_TARGET_…, as last chosen
struct Builder : Overlay<"Organization.AutoAssignDialog"> {
    Callback<int> mActCb;
    Array<Ref<HttpRequest::SSvPlayerDetail>> allPlayerDetails;  // whose countries and clubs can be chosen
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    // With either guide, the user needn't confirm his choice.
    Ref<HttpRequest::SSvGameGuide> mGuide;  // plays in this window
    bool mHasGuide = false;                 // another one has led the user here
    Callback<> mActCb_Before;  // called when the user has pressed a button that fills the deck, before he confirms it
};
// The window of the star challenge has no filter, but can also ask for the weakest players.
namespace StarChallenge {
struct Builder : Overlay<"Organization.AutoAssignDialog.StarChallenge"> {
    Callback<int> mActCb;
};
}  // namespace StarChallenge
}  // namespace AutoAssignDialog

}  // namespace Palvo::Scenes::Organization
