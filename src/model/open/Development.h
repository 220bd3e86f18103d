#pragma once

#include "engine/Array.h"
#include "model/ClManagerData.h"
#include "model/UniformSetting.h"
#include "model/open/Page.h"

#include <optional>

namespace Palvo {
class AthleteDevModel;
class RorizIrodiModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvGameGuide;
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
namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureLearnData;
}

// Player development: the hub that a player's card opens, and the windows that explain what he can do.
namespace Palvo::Scenes {

namespace AthleteDevelopmentTop2pt2 {  // version 2.2 of the hub
using Player = Ref<HttpRequest::SSvPlayerDetail>;

enum class JoinedState { UnSet, Joined, NotJoined };
enum class DisplayState { Normal, OnlyPlayStyle };

// What the hub tells of a player whom the star challenge has just made.
struct StarChallengeFinalInfo {
    bool mIsPlayCompleteAnim = true;  // whether the animation is still to be played
    bool mIsObtainPlaystyle = false;  // whether he has got a better play style
    bool mIsCapacityOver = false;     // whether the club has no room for him
};
// The answers in the tutorial have led to this player. The user can answer once more, or go on with him.
struct TutorialQuestionRewindInfo {
    Callback<> mRewind_cb, mProceed_cb;
};

// Opens the hub to look at a player. The calling screen is gone meanwhile: its callbacks are `unbound` and change its builder.
struct Builder : Page<"AthleteDevelopmentTop2pt2"> {
    Player mPlayerDetail;
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayerDetailDisp;  // instead of mPlayerDetail: a card that no club owns
    Array<Player> mPlayerDetailList;  // the players that the hub leafs through; it keeps the list up to date
    Array<Ref<HttpRequest::SSvPlayerDetailDisplay>> mPlayerDetailDispList;
    UniformSettingGroup mUniformSettingGroup;
    bool mOwnPlayer = true;
    bool mDisableLockForce = false;              // he can't be locked here, though he is the user's
    bool mIsRentalToZIzav = false;               // lent to the second career: his gear can't be changed
    JoinedState mIsJoined = JoinedState::UnSet;  // whether he is in the squad of the calling screen
    int mSelectedTabIndex = 0;
    int mSceneFlag = 0;                    // for the server: 1 if the user has come from the line-up to train him
    int64_t mStarChallengePlayerUid = -1;  // the trainee of the star challenge, until Context2 knows him

    Callback<const Player&> mOwnPlayerDetailKeyLockCb;  // called when the server has stored whether he is locked
    Callback<const Player&> mOnSwitch;                  // called when the user has leafed to another player
    Callback<int> mOnSwitchDisp;                        // the same for mPlayerDetailDispList, with the place in it
    Callback<> mOnChanged;                              // called when lists of players that the caller keeps are out of date
    Callback<> mSetDirty4SkillInheritance;              // called when lists of skills that can be inherited are out of date

    // With one of these three the hub is a step of something else, and has a button of its own that leads on.
    Ref<RorizIrodiModel> mRorizIrodiModel;
    std::optional<StarChallengeFinalInfo> mStarChallengeFinalInfo;
    std::optional<TutorialQuestionRewindInfo> mTutorialQuestionInfo;

    // What the hub finds again when the user comes back to it.
    Array<Ref<HttpRequest::SSvGameGuide>> mTopGameGuides;  // one for each tab
    std::optional<int> mSentLock;                          // his f_lock as the server has it, once the user has changed it here
    Ref<ClManagerData> mReopenAbility_ManagerEvo;          // the head coach whose explanation opens again
    Ref<AthleteDevModel> mAthleteDevCache;                 // the player's model, while he is becoming a head coach
    bool mFlgManagerEvolAnim = false;                      // whether he is a head coach now, and the user is being shown so
    bool mReResponse = false;                              // whether the server is asked for him again
    bool mIsNicknameDecided = false;                       // whether he has a new nickname that was neither kept nor dropped
    bool mStartOpenSaveConferenceDialog = false;           // whether the window for keeping a photo player opens again

    void UpdateDetailList(const Player& player);  // mPlayerDetailList gets this record in place of his old one
    void RemoveDetailList(int64_t uniqId);
    Player ConvDetail() const;                    // the player; a card that no club owns is made into a full record
    bool isStarChallenge() const;                 // whether he was trained in the star challenge, or is still
    bool IsStarChanllengeTrainingPlayer() const;  // whether he is its present trainee
    bool canEqAccessory() const { return !IsStarChanllengeTrainingPlayer(); }
    bool isLockable() const { return mPlayerDetail && mOwnPlayer && !mDisableLockForce; }
    bool isSpecialEntry() const { return mRorizIrodiModel || mStarChallengeFinalInfo || mTutorialQuestionInfo; }
    virtual bool isShowSalary() const { return mOwnPlayer; }  // whether he has a salary that can be shown
};

// Opens the hub to train the player as well.
struct AthleteDevBuilder : Builder {
    int mPreScene = 0;  // the number by which the server knows the calling screen
    DisplayState mDisplayState = DisplayState::Normal;
    // Called when he has changed, with the player who was used up for it, if there is one.
    Callback<AthleteDevModel&, const Player&> mADev_PlayerDetailUpCb;
    Callback<> mADev_PlayerRemoveCb;  // called when he has left the club
    Ref<AthleteDevModel> mModel;      // there from the first reply on

    // From now on the player is as this model has him, also while another screen than the hub is open.
    void SetModel(const Ref<AthleteDevModel>& model);
    bool isEnabled() const { return !IsStarChanllengeTrainingPlayer(); }  // whether he can be trained here
};

// Names the player by his id alone. With -1 the server picks one.
struct NoDetailAthleteDevBuilder : AthleteDevBuilder {
    int64_t mUniqId = -1;
};

// Shows a card that no club owns, such as one in a shop.
struct DetailDisplayBuilder : Builder {
    bool mIsShowSalary = true;
    bool isShowSalary() const override { return mIsShowSalary; }
};
}  // namespace AthleteDevelopmentTop2pt2

// The hub in its older layout: status, play style and study abroad.
namespace AthleteDevelopmentTop {
struct Builder : AthleteDevelopmentTop2pt2::NoDetailAthleteDevBuilder {
    static constexpr const char* kSceneId = "AthleteDevelopmentTop";
    const char* sceneId() const override { return kSceneId; }
};
}  // namespace AthleteDevelopmentTop

// The skill and the abilities that a nickname brings.
namespace AthleteDevelopment::Nickname::DetailDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.DetailDialog"> {
    String mTitle;  // "<BR>" is a line break
    Ref<HttpRequest::Common::SSvPlayerAbilityBase> mAbility1Base, mAbility2Base;
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
};
}  // namespace AthleteDevelopment::Nickname::DetailDialog

// Explains the head coach whom a player can become, an ability of a manager or, without these two, an ability of a player.
namespace AthleteDevAbilityDetails {
struct Builder : Overlay<"AthleteDevAbilityDetails"> {
    Ref<ClManagerData> mManagerData;  // the head coach

    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mPolicyAbilityId = 0;  // explains this ability, which mManagerAbility gives as a policy

    int mAbilityId = 0;       // the player's ability
    int mNeedAwakeLevel = 0;  // the awakening that the ability needs; -1 when a policy gives it
    bool mIsUnlock = true;    // whether the player has it already
    int mPolCount = 0;        // the place of the ability in its policy, from 1
};
}  // namespace AthleteDevAbilityDetails

// A skill, or what a play style adds to a parameter.
namespace AthleteDevSkillDetails {
struct Builder : Overlay<"AthleteDevSkillDetails"> {
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
    // What holds the skill and knows its level: one of these three, or none.
    Ref<HttpRequest::SSvPlaystyleSkill> mSkill;
    Ref<HttpRequest::SSvPlaystyleSkillBreak> mSkillBreak;
    Ref<HttpRequest::EventNurture::SSvEventNurtureLearnData> mLearnData;
    PlayStyleBuffData mBuffData;  // what is explained when there is no mSkillBase
    bool mIsIhs = false;          // inherited from another player
    bool mShowRank = true;
    int mSetLayer = 0;  // the window's sorting order; 0 puts it over the last window
};
}  // namespace AthleteDevSkillDetails

// An ability of a manager that holds several others.
namespace AthleteDevEssenceAbilityDetails {
struct Builder : Overlay<"AthleteDevEssenceAbilityDetails"> {
    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mManagerId = 0;  // whose ability it is; what it holds depends on him
};
}  // namespace AthleteDevEssenceAbilityDetails

}  // namespace Palvo::Scenes
