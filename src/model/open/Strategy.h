#pragma once

#include "engine/Array.h"
#include "model/SceneMode.h"
#include "model/open/Page.h"

namespace Palvo {
class OrganizationModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvPlayerDetail;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvFormationComboBase;
}  // namespace Palvo::HttpRequest::Common
namespace Palvo::HttpRequest::Match {
struct SSvCupInfo;
}  // namespace Palvo::HttpRequest::Match

// How a team plays: formations, combos, tactics, game plans, places and roles.
namespace Palvo::Scenes {

// A screen that changes the active deck of a team. Each change goes to the server at once, and its reply into the model.
template <Open::Id id>
struct DeckPage : Page<id> {
    Ref<OrganizationModel> mModel;
    bool mEnableGlobalMenu = false;  // whether the page has the footer
    int mPreSceneNum = 0;            // before what kind of match the deck is changed: the "pre_scene" of requests
};

namespace Formation {
enum class FormationDisplayType { FormationSet, GamePlanSet };
struct Builder : DeckPage<"Formation"> {
    FormationDisplayType mType = FormationDisplayType::FormationSet;
    int mGamePlanType = 0;  // the plan whose formation is chosen, for GamePlanSet
};
}  // namespace Formation

namespace FormationCombo {
struct Builder : DeckPage<"FormationCombo"> {};
}  // namespace FormationCombo

namespace FormationComboDetail {
struct Builder : Overlay<"FormationComboDetail"> {
    int mHeadcoachId = 0, mCurrentFormationType = -1, mCurrentTacticsId = -1;
    Ref<HttpRequest::Common::SSvFormationComboBase> mFormationComboBase;
    Array<Ref<HttpRequest::SSvPlayerDetail>> mFieldPlayers;  // the deck's players by pos_idx: tells which conditions they meet
    bool mForceActiveAll = false;                            // shows every condition as met, for a team known to meet them
    Ref<HttpRequest::SSvGameGuide> mGuide;                   // tells the user about the window, once it is open
};
}  // namespace FormationComboDetail

namespace Tactics {
struct Builder : DeckPage<"Tactics"> {};
}  // namespace Tactics

// Each deck has two plans of where its players stand, A and B.
namespace PositionEdit {
struct Builder : DeckPage<"PositionEdit"> {
    int mPosArrayType = 0;  // the plan that is edited: 0 is A, 1 is B
};
}  // namespace PositionEdit

namespace PositionEditDialog {
enum class PosDialogType { Save, Dell, Reset };  // Dell: unsaved changes are dropped
struct Builder : Overlay<"PositionEditDialog"> {
    PosDialogType mDialogType = PosDialogType::Save;
    int mPosAB = 0;           // the plan that is asked about: 0 is A, 1 is B
    Callback<> mBackSceneCb;  // called after OK, once the window has closed
};
}  // namespace PositionEditDialog

namespace Role {
struct Builder : DeckPage<"Role"> {
    // The player whose details were opened last. He is selected again on the way back.
    Ref<HttpRequest::SSvPlayerDetail> mLastSelectPlayerDetail;
};
}  // namespace Role

namespace Keyman {
struct Builder : DeckPage<"Keyman"> {
    int mEventId = 0;  // the championship for which the deck is
};
}  // namespace Keyman

// ---- Game plans

// Whoever has edited a plan is led on to this page, which opens anew. The editor and the page as it was before are then taken off
// the way back, which would grow with every change.
namespace GamePlan {
struct Builder : DeckPage<"GamePlan"> {
    int mSelectPlanType = 0;     // 0 is the first
    float mScrollerNorPos = -1;  // where the list was left, from 0 to 1; -1 when it is new
};
}  // namespace GamePlan

// When a plan comes into force.
namespace GamePlanTimingSelect {
struct Builder : Overlay<"GamePlanTimingSelect"> {
    Ref<OrganizationModel> mModel;
    int mGamePlanType = 0;
    Callback<> mCloseCb;  // called when the plan has changed
};
}  // namespace GamePlanTimingSelect

// How a substitution of a plan is decided.
namespace GamePlanChangeTypeSelect {
struct Builder : Overlay<"GamePlanChangeTypeSelect"> {
    Ref<OrganizationModel> mModel;
    int mGamePlanType = 0;
    int mIdx = 1;          // the substitution of that plan, from 1
    int mPreSceneNum = 0;  // as in DeckPage
    Callback<> mCloseCb;   // called when the plan has changed
};
}  // namespace GamePlanChangeTypeSelect

// Who stands where in the formation that a plan changes to.
namespace GamePlanFormationPlayerSelect {
struct Builder : DeckPage<"GamePlanFormationPlayerSelect"> {
    int mGamePlanType = 0, mFomationId = 0;
};
}  // namespace GamePlanFormationPlayerSelect

// ---- While the game goes on by itself

namespace AutoSetting_Cup {
struct Builder : Overlay<"AutoSetting_Cup"> {
    Array<Ref<HttpRequest::Match::SSvCupInfo>> mCupInfoList;
    Callback<int> mButtonSetting;  // the id of the cup that was chosen; 0 for none
};
}  // namespace AutoSetting_Cup

// The user says what stops the tower, an arena or the cup event while it goes on by itself.
namespace TowerAutoSetting {
struct Builder : Overlay<"TowerAutoSetting"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::EventTower;
    bool mIsEnableFever = false;  // adds the question whether to stop at a special match
    Callback<> mButtonOk;
};
}  // namespace TowerAutoSetting

}  // namespace Palvo::Scenes
