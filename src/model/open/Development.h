#pragma once

#include "engine/Array.h"
#include "model/ClManagerData.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvHeadcoachAbilityBase;
struct SSvPlayerAbilityBase;
struct SSvPlayerSkillBase;
}  // namespace Palvo::HttpRequest::Common

// Player development: the hub, its windows and transfer training.
namespace Palvo::Scenes {

namespace AthleteDevelopmentTop2pt2 {
struct Builder : Page<"AthleteDevelopmentTop2pt2"> {
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;
    Array<Ref<HttpRequest::SSvPlayerDetail>> mPlayerDetailList;  // to leaf through, or none
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayerDetailDisp;  // instead, for one that is only shown
    int64_t mUniqId = -1;                                        // or of one of the squad; without any, the screen picks one
    bool mIsGrowth = false;                                      // begins with what makes him better
    Callback<> mProceed_cb, mRewind_cb;                          // asks whether he is the one, in the tutorial
};
}  // namespace AthleteDevelopmentTop2pt2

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
    int mAbilityId = 0, mNeedAwakeLevel = 0;  // instead, of a player
    bool mIsUnlock = true;
    int mPolCount = 0;  // how many abilities the policy gives that this one comes from
};
}  // namespace AthleteDevAbilityDetails

// A skill, or what a play style adds to a parameter.
namespace AthleteDevSkillDetails {
struct Builder : Overlay<"AthleteDevSkillDetails"> {
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
    Ref<HttpRequest::SSvPlaystyleSkill> mSkill;  // its slot; or that of a limit break
    Ref<HttpRequest::SSvPlaystyleSkillBreak> mSkillBreak;
    PlayStyleBuffData mBuffData;  // without mSkillBase
    bool mIsIhs = false;          // inherited from another player
    bool mShowRank = true;
};
}  // namespace AthleteDevSkillDetails

namespace AthleteDevEssenceAbilityDetails {
struct Builder : Overlay<"AthleteDevEssenceAbilityDetails"> {
    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mManagerId = 0;
};
}  // namespace AthleteDevEssenceAbilityDetails

}  // namespace Palvo::Scenes
