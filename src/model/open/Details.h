#pragma once

#include "engine/Array.h"
#include "model/ClManagerData.h"
#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
}  // namespace Palvo

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
struct SSvSkitPickupPlayer;
struct SSvSkitRoll;
struct SSvTeamEditDispUniform;
namespace Common {
struct SSvFormationComboBase;
struct SSvHeadcoachAbilityBase;
struct SSvPlayerAbilityBase;
struct SSvPlayerSkillBase;
struct SSvPlayerSynonymLineupBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

// Screens and windows that tell all about one thing.
namespace Palvo::Scenes {

namespace AthleteDevelopmentTop2pt2 {
struct Builder : Page<"AthleteDevelopmentTop2pt2"> {
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayerDetailList;      // to leaf through, or none
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayerDetailDisp;      // instead, for one that is only shown
    int64_t mUniqId = -1;                                            // or of one of the squad; without any, the screen picks one
    bool mIsGrowth = false;                                          // begins with what makes him better
    Callback<> mProceed_cb, mRewind_cb;                              // asks whether he is the one, in the tutorial
};
}  // namespace AthleteDevelopmentTop2pt2

namespace ItemDetail {
struct Builder : Overlay<"ItemDetail"> {
    int mId = -1, mType = -1, mSetLayer = 0;
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayer;
};
}  // namespace ItemDetail

// A player is presented, in a skit.
namespace PickupPlayer {
struct Builder : Overlay<"PickupPlayer"> {
    Ref<HttpRequest::SSvSkitRoll> mSkitRoll;
    Ref<HttpRequest::SSvTeamEditDispUniform> mUniform;
    Ref<HttpRequest::SSvSkitPickupPlayer> mPickupPlayer;
    Callback<> mClosedCb;
};
}  // namespace PickupPlayer

namespace ManagerDetail {
struct Builder : Page<"ManagerDetail"> {
    Ref<ClManagerData> mManagerData;
    int mSelectedTabIdx = 0;                     // 1: as an assistant
};
}  // namespace ManagerDetail
namespace Wear::Detail { struct Builder : Overlay<"Wear.Detail"> { Ref<ClWearData> mWearData; }; }

namespace AthleteDevelopment::Nickname::DetailDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.DetailDialog"> {
    String mTitle;
    Ref<HttpRequest::Common::SSvPlayerAbilityBase> mAbility1Base, mAbility2Base;
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
};
}  // namespace AthleteDevelopment::Nickname::DetailDialog

namespace AthleteDevAbilityDetails {
struct Builder : Overlay<"AthleteDevAbilityDetails"> {
    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mPolicyAbilityId = 0;
    int mAbilityId = 0, mNeedAwakeLevel = 0;             // instead, of a player
    bool mIsUnlock = true;
};
}  // namespace AthleteDevAbilityDetails

// A skill, or what a play style adds to a parameter.
namespace AthleteDevSkillDetails {
struct Builder : Overlay<"AthleteDevSkillDetails"> {
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
    Ref<HttpRequest::SSvPlaystyleSkill> mSkill;          // its slot; or that of a limit break
    Ref<HttpRequest::SSvPlaystyleSkillBreak> mSkillBreak;
    PlayStyleBuffData mBuffData;                         // without mSkillBase
    bool mIsIhs = false;                                 // inherited from another player
    bool mShowRank = true;
};
}  // namespace AthleteDevSkillDetails

namespace AthleteDevEssenceAbilityDetails {
struct Builder : Overlay<"AthleteDevEssenceAbilityDetails"> {
    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mManagerId = 0;
};
}  // namespace AthleteDevEssenceAbilityDetails

namespace FormationComboDetail {
struct Builder : Overlay<"FormationComboDetail"> {
    int mHeadcoachId = 0, mCurrentFormationType = -1, mCurrentTacticsId = -1;
    Ref<HttpRequest::Common::SSvFormationComboBase> mFormationComboBase;
};
}  // namespace FormationComboDetail

}  // namespace Palvo::Scenes

// Opens them from what a card or icon shows, on a long press as a rule. None opens nothing.
namespace Palvo::Open {

extern Array<Ref<HttpRequest::SSvPlayerDetail>> playersShown;       // by the list on the screen, to leaf through

void Detail(const Ref<HttpRequest::SSvPlayerDetail>& player, bool isGrowth = false);
void Detail(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player);
void Detail(const Ref<ClManagerData>& manager, bool asAssistant = false);
void Detail(const Ref<ClWearData>& wear);
void Detail(const Ref<HttpRequest::Common::SSvPlayerSynonymLineupBase>& nickname);
void Detail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int managerId);
void PolicyDetail(const Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>& ability, int policyAbilityId);
void Detail(const Ref<HttpRequest::Common::SSvFormationComboBase>& combo, int managerId);

}  // namespace Palvo::Open
