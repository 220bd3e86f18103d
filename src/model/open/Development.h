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

struct StarChallengeFinalInfo {
    bool mIsPlayCompleteAnim = true, mIsObtainPlaystyle = false, mIsCapacityOver = false;
};
struct TutorialQuestionRewindInfo {
    Callback<> mRewind_cb, mProceed_cb;
};

// Opens the hub to look at a player. The calling screen is gone meanwhile: its callbacks are `unbound` and change its builder.
struct Builder : Page<"AthleteDevelopmentTop2pt2"> {
    Player mPlayerDetail;
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayerDetailDisp;  // instead of mPlayerDetail: a card of nobody's player
    Array<Player> mPlayerDetailList;  // the players that the hub leafs through; it keeps the list up to date
    Array<Ref<HttpRequest::SSvPlayerDetailDisplay>> mPlayerDetailDispList;
    UniformSettingGroup mUniformSettingGroup;
    bool mOwnPlayer = true;
    bool mDisableLockForce = false;              // he can't be locked here, though he is the user's
    bool mIsRentalToZIzav = false;               // lent to the second career: his gear can't be changed
    JoinedState mIsJoined = JoinedState::UnSet;  // whether he is in the squad of the calling screen
    int mSelectedTabIndex = 0;
    int mSceneFlag = 0;                    // 1 from the training entry of the organisation screen
    int64_t mStarChallengePlayerUid = -1;  // the trainee of the star challenge, while its header is not there to name him

    Callback<const Player&> mOwnPlayerDetailKeyLockCb;  // called when the server has stored whether he is locked
    Callback<const Player&> mOnSwitch;                  // called when the user has leafed to another player
    Callback<int> mOnSwitchDisp;                        // the same for mPlayerDetailDispList, with the place in it
    Callback<> mOnChanged;                              // called when lists of players that the caller keeps are out of date
    Callback<> mSetDirty4SkillInheritance;              // called with it, for the screens of skills that are passed on

    // With one of these three the hub is a step of something else, and has a button of its own that leads on.
    Ref<RorizIrodiModel> mRorizIrodiModel;
    std::optional<StarChallengeFinalInfo> mStarChallengeFinalInfo;
    std::optional<TutorialQuestionRewindInfo> mTutorialQuestionInfo;

    // What the hub finds again when the user comes back to it.
    Array<Ref<HttpRequest::SSvGameGuide>> mTopGameGuides;  // one for each tab
    std::optional<int> mSentLock;                          // what the server knows, once the user has touched the lock
    Ref<ClManagerData> mReopenAbility_ManagerEvo;          // the head coach whose ability was being explained
    Ref<AthleteDevModel> mAthleteDevCache;                 // about a player who is to become a head coach
    bool mFlgManagerEvolAnim = false;                      // whether he has become a head coach, which is still to be shown
    bool mReResponse = false;                              // whether another screen may have changed him
    bool mIsNicknameDecided = false;                       // whether a new nickname waits to be collected
    bool mStartOpenSaveConferenceDialog = false;           // whether the user was asked if he keeps a player made from a photo

    void UpdateDetailList(const Player& player);
    void RemoveDetailList(int64_t uniqId);
    Player ConvDetail() const;  // as a full record, whichever the hub has
    bool isStarChallenge() const;
    bool IsStarChanllengeTrainingPlayer() const;
    bool canEqAccessory() const { return !IsStarChanllengeTrainingPlayer(); }
    bool isLockable() const { return mPlayerDetail && mOwnPlayer && !mDisableLockForce; }
    bool isSpecialEntry() const { return mRorizIrodiModel || mStarChallengeFinalInfo || mTutorialQuestionInfo; }
    virtual bool isShowSalary() const { return mOwnPlayer; }  // whether he has a salary that can be shown
};

// Opens the hub to train the player as well.
struct AthleteDevBuilder : Builder {
    int mPreScene = 0;  // the calling screen, as requests have it
    DisplayState mDisplayState = DisplayState::Normal;
    // Called when he has changed, with the player who was used up for it, if there is one.
    Callback<AthleteDevModel&, const Player&> mADev_PlayerDetailUpCb;
    Callback<> mADev_PlayerRemoveCb;  // called when he has left the club
    Ref<AthleteDevModel> mModel;      // there from the first reply on

    void SetModel(const Ref<AthleteDevModel>& model);  // takes the model, and its changes also while the hub is gone
    bool isEnabled() const { return canEqAccessory(); }
};

// Names the player by his id alone. With -1 the server picks one.
struct NoDetailAthleteDevBuilder : AthleteDevBuilder {
    int64_t mUniqId = -1;
};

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

namespace AthleteDevelopment::Nickname::DetailDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.DetailDialog"> {
    String mTitle;  // "<BR>" is a line break
    Ref<HttpRequest::Common::SSvPlayerAbilityBase> mAbility1Base, mAbility2Base;
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
};
}  // namespace AthleteDevelopment::Nickname::DetailDialog

// Explains an ability: of the manager's data, the manager's ability and the player's ability, the first that is given.
namespace AthleteDevAbilityDetails {
struct Builder : Overlay<"AthleteDevAbilityDetails"> {
    Ref<ClManagerData> mManagerData;  // the head coach that a player can become

    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mPolicyAbilityId = 0;

    int mAbilityId = 0;       // of a player
    int mNeedAwakeLevel = 0;  // the awakening that the ability needs; -1 when a policy gives it
    bool mIsUnlock = true;
    int mPolCount = 0;  // the place of the ability in its policy, from 1
};
}  // namespace AthleteDevAbilityDetails

// A skill, or what a play style adds to a parameter.
namespace AthleteDevSkillDetails {
struct Builder : Overlay<"AthleteDevSkillDetails"> {
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
    Ref<HttpRequest::SSvPlaystyleSkill> mSkill;  // the slot that holds it: one of these three
    Ref<HttpRequest::SSvPlaystyleSkillBreak> mSkillBreak;
    Ref<HttpRequest::EventNurture::SSvEventNurtureLearnData> mLearnData;
    PlayStyleBuffData mBuffData;  // what is explained when there is no mSkillBase
    bool mIsIhs = false;          // inherited from another player
    bool mShowRank = true;
    int mSetLayer = 0;  // its sorting order; 0: over the last window
};
}  // namespace AthleteDevSkillDetails

namespace AthleteDevEssenceAbilityDetails {
struct Builder : Overlay<"AthleteDevEssenceAbilityDetails"> {
    Ref<HttpRequest::Common::SSvHeadcoachAbilityBase> mManagerAbility;
    int mManagerId = 0;
};
}  // namespace AthleteDevEssenceAbilityDetails

}  // namespace Palvo::Scenes
