#pragma once

#include "engine/Array.h"
#include "model/SceneMode.h"
#include "model/ext/Evaluation.h"
#include "model/open/Page.h"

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

// The screen where a team is looked at and arranged.
namespace Palvo::Scenes::OrganizationTop {

// clang-format off
enum class DisplayMode {
    OrgTop, MatchPlayer, MatchEnemy, OrgCopyDeck, SpNationalFirst, SpNational, SpNationalMatchPlayer, SpNationalEnemy, PvP, PvPEnemy,
    PvPCSQualify, PvPCSQualifyEnemy, PvPCSFinal, PvPCSFinalTournament, PvPCSFinalDeckPick, PvPCSSupportTournament, PvPCSSupport,
    PvPCSWatch, SwapWzReservePlayer, StarChallenge_MatchEnemy, StarChallenge_DuringCompanionSel, StarChallenge_CompanionSelConfirm,
    StarChallenge_DuringCardSel, StarChallenge_MatchPlayer, StarChallenge_National, StarChallenge_National_MatchPlayer,
    StarChallenge_National_MatchEnemy, PvPFriendEnemy, PvPRoomRegister, PvPRoomResult, PvPEventCCTPlayer, PvPEventCCTEnemy,
};
// clang-format on

struct Builder : Page<"OrganizationTop"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    DisplayMode mMode = DisplayMode::OrgTop;
    int mActiveDeckChange = -1;  // the deck to begin with
    // Opponents: a club, or a team of the computer's.
    int mTeamType = 0, mTeamId = 0, mNpcTeamId = 0;
    String mNbpTeamName;
};

}  // namespace Palvo::Scenes::OrganizationTop

// The windows of the organisation screen.
namespace Palvo::Scenes::Organization {

// What a team is worth, in words as well.
namespace Evaluation {
struct Builder : Overlay<"Organization.Evaluation"> {
    EvaluateGraph mEvalGraph;
    int mGradeScore = 0, mGraphType = 0;  // as the radar has them
    String mEvalComment;
    int mFormaitonComboID = 0;                              // in force
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayersList;  // whose club abilities count; or those of the buff
    Ref<HttpRequest::SSvClubBuff> mClubBuff;
};
String CommentOn(const Ref<HttpRequest::SSvTeamDeckData>& deck);
}  // namespace Evaluation

// All decks of the team are kept in a preset, or come from there.
namespace Top::PresetSettingDialog {
struct Builder : Overlay<"Organization.Top.PresetSettingDialog"> {
    Ref<OrganizationModel> mModel;
    Callback<Callback<>> mCheckMemberChangeCb;  // sends what has been changed, then calls
    Callback<> mExecConfirm;                    // other decks have come
    int mPreScene = 1;                          // where the screen was opened from, as requests have it
};
}  // namespace Top::PresetSettingDialog

// One deck of a preset is chosen, to be looked at before it is copied.
namespace Top::DeckCopyDialog {
struct Choice {
    Ref<HttpRequest::Team::UserPresetDeckReadResponse> reply;  // with all its places
    int presetIdx, deckIdx;                                    // from 1
};
struct Builder : Overlay<"Organization.Top.DeckCopyDialog"> {
    Ref<OrganizationModel> mModel;
    Callback<Choice> mOnChosen;
};
}  // namespace Top::DeckCopyDialog

// The server fills the deck. `order` gets the order_type of the request; GetAutoAssignRequest and Target() have the rest.
namespace AutoAssignDialog {
int Target();  // TEAM_ORDER_SET_AUTO_TARGET_…, as last chosen
struct Builder : Overlay<"Organization.AutoAssignDialog"> {
    Callback<int> mActCb;
    Array<Ref<HttpRequest::SSvPlayerDetail>> allPlayerDetails;  // whose countries and clubs can be chosen
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    Ref<HttpRequest::SSvGameGuide> mGuide;
    bool mHasGuide = false;    // the screen below is being explained: nothing is asked, as with a guide of its own
    Callback<> mActCb_Before;  // a rule has been pressed, and not yet confirmed
};
namespace StarChallenge {
struct Builder : Overlay<"Organization.AutoAssignDialog.StarChallenge"> {
    Callback<int> mActCb;
};
}  // namespace StarChallenge
}  // namespace AutoAssignDialog

}  // namespace Palvo::Scenes::Organization
