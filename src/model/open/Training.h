#pragma once

#include "model/open/Development.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerAwakeInfo;
}
namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureAwakeInfo;
}

// The hub's windows for learning, awakening and becoming a head coach. It hears of a change by the model's observers.
namespace Palvo::Scenes {

namespace AthleteDevSkillLearning {
enum class SkillType { None, Skill, Buff };
enum class ActType { Unlock, LvUP };

// A slot of a player, and what is to be done with it.
struct Lesson {
    SkillType m_skillType = SkillType::Skill;
    ActType m_actType = ActType::Unlock;
    Ref<AthleteDevModel> m_model;
    int m_index = 0;     // its place in the model's SkillWorks or BuffWorks
    int mSceneFlag = 0;  // 1 when the user has come by the training entry of the organisation screen
};
struct Builder : Overlay<"AthleteDevSkillLearning">, Lesson {};
}  // namespace AthleteDevSkillLearning

namespace AthleteDevSkillLearningConfirmDialog {
struct Builder : Overlay<"AthleteDevSkillLearningConfirmDialog">, AthleteDevSkillLearning::Lesson {
    Callback<> m_UnlockedCb;  // closes the window below
};
// In the nurture event: asks whether to give up what has been learnt, and sends nothing.
struct BuilderSC : Builder {
    Ref<HttpRequest::EventNurture::SSvEventNurtureLearnData> mSelect;
    Callback<bool> mDialogClose;  // called with whether the user agrees
};
}  // namespace AthleteDevSkillLearningConfirmDialog

namespace AthleteDevAwakening {
struct Builder : Overlay<"AthleteDevAwakening"> {
    Ref<AthleteDevModel> mModel;
};
}  // namespace AthleteDevAwakening

// Shows what has come of a training. One of the five builders that follow opens it.
namespace AthleteDevResult {
struct Builder : Overlay<"AthleteDevResult"> {
    Ref<HttpRequest::SSvPlayerDetail> mDetail;  // the player as he is now
    Ref<UniformSetting> mUniformSetting;
    Callback<> mCloseCb;
};
struct AwakeBuilder : Builder {
    Ref<HttpRequest::SSvPlayerDetail> mDetailBefore;
    Ref<HttpRequest::Grow::SSvPlayerAwakeInfo> mAwakeInfo;
};
struct AwakingStarChallengeBuilder : Builder {
    Ref<HttpRequest::EventNurture::SSvEventNurtureAwakeInfo> mAwakeInfo;
};
struct InheritanceBuilder : Builder {
    int mSkillId = 0;
};
struct LearningSkillBuilder : Builder {
    AthleteDevSkillLearning::ActType mActType{};
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;
    Ref<HttpRequest::SSvPlaystyleSkill> mSkill;            // the slot that holds the skill, or none
    Ref<HttpRequest::SSvPlaystyleSkillBreak> mSkillBreak;  // the slot that a limit break has opened, if that holds it
};
struct LearningBuffBuilder : Builder {
    AthleteDevSkillLearning::ActType mActType{};
    PlayStyleBuffData mBuffData;
};
}  // namespace AthleteDevResult

namespace AthleteDevManagerEvolution::Confirm {
struct Builder : Overlay<"AthleteDevManagerEvolution.Confirm"> {
    Ref<AthleteDevModel> mModel;
    Callback<> mConfirmCb, mCancelCallback;  // one of the two is called once the window has closed
    Callback<> mDetailCb;                    // called when the user taps the head coach
};
}  // namespace AthleteDevManagerEvolution::Confirm

namespace AthleteDevManagerEvolution::Result {
struct Builder : Overlay<"AthleteDevManagerEvolution.Result"> {
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;
    Ref<UniformSetting> mUniformSetting;
    bool mAnimSkip = false;  // the animation has been seen already
    Callback<> mcb;          // called once the window has closed
    Callback<> mDetailCb;    // called when the user taps the head coach
};
}  // namespace AthleteDevManagerEvolution::Result

}  // namespace Palvo::Scenes
