#pragma once

#include "model/ReplyModel.h"
#include "model/UniformSetting.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlaystyleBuff;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
struct SSvPrize;
namespace Common {
struct SSvPlayerSkillBase;
}
namespace Grow {
struct SSvPlayerMultiEnhanceInfo;
struct TeamPlayerGrowMenuResponse;
}  // namespace Grow
}  // namespace Palvo::HttpRequest

namespace Palvo {

// A player who is being made better: the offers for him as `Data`, and what can be learnt now.
class AthleteDevModel : public ReplyModel<HttpRequest::Grow::TeamPlayerGrowMenuResponse> {
public:
    using Player = Ref<HttpRequest::SSvPlayerDetail>;
    using Skill = Ref<HttpRequest::Common::SSvPlayerSkillBase>;
    using Prizes = Array<Ref<HttpRequest::SSvPrize>>;

    // `oldDirtyFlag` is the mHasChanges of the model in use before. With `isOnlyPlaystyle`, only his play style can be made
    // better.
    AthleteDevModel(const Player& player, const UniformSettingGroup& uniform,
        const Ref<HttpRequest::Grow::TeamPlayerGrowMenuResponse>& reply, bool oldDirtyFlag, bool isOnlyPlaystyle = false);
    void SetResponse(const Ref<wire::Record>& reply);  // takes any reply that makes a player better or changes his gear
    void SetResponseDetail(const Player& player);      // takes over the player alone

    enum class WorkState {
        None,
        Lock,      // the slot is empty
        LockLmBk,  // the slot opens with the last limit break
        Unlock,    // the slot has a skill
        Enhance,   // the slot has a skill, and could have a better one
    };
    // A slot for a skill or bonus, and what can be learnt in it.
    struct Work {
        WorkState mState = WorkState::None;
        bool mLocked = false;        // whether the slot is empty
        bool mHasNew = false;        // whether the slot offers a skill that it doesn't have yet
        bool mCanUnlockNew = false;  // whether the club can pay for that skill
        Skill mCurSkillBase, mNewSkillBase;
    };
    struct SkillWork : Work {
        // The slot is one of these two. The second is for the last limit break.
        Ref<HttpRequest::SSvPlaystyleSkill> mPlayStyleSkill;
        Ref<HttpRequest::SSvPlaystyleSkillBreak> mPlayStyleSkillBreak;
    };
    struct BuffWork : Work {
        Ref<HttpRequest::SSvPlaystyleBuff> mPlayStyleBuff;
    };
    static Array<SkillWork> CreateSkillWork(const Player& player, int posCoin, const Prizes& items);
    static Array<BuffWork> CreateBuffWork(const Player& player, int posCoin, const Prizes& items);

    Array<SkillWork> SkillWorks;
    Array<BuffWork> BuffWorks;
    int CalcUnlockableCount() const;
    bool HaveInheritedSkill(int index) const;  // whether this slot for inherited skills has one

    int PosCoin() const;         // how much money the user has, in the currency that this player costs
    bool StoragePlayer() const;  // whether he is in a storage, where his gear can't be changed
    // The offer to train everything at once. `enhanceType`: 0 the usual one, 1 up to `specificLevel`, 2 up to there with limit
    // breaks.
    Ref<HttpRequest::Grow::SSvPlayerMultiEnhanceInfo> GetMultiEnhanceInfo(int enhanceType, int specificLevel) const;
    bool CanCustomMultiEnhance() const;  // whether there is an offer of type 1 or 2

    const UniformSettingGroup mUniformSettingGroup;
    bool mHasChanges;  // whether the team has to be loaded again
    const bool mIsOnlyStrengthenPlaystyle;
    bool isLimitBreak = false;  // as the server calls it: whether the player can take another limit break

private:
    void OnResponse() override;
};

}  // namespace Palvo
