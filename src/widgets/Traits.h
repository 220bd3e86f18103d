#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "widgets/Tag.h"

namespace Palvo {
struct PlayStyleBuffData;
}
namespace Palvo::Open {
class Builder;
}
namespace Palvo::HttpRequest {
struct SSvAbility;
struct SSvPlaystyleBuff;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
namespace Common {
struct SSvHeadcoachAbilityBase;
struct SSvPlayerSkillBase;
}  // namespace Common
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Shared {

// One thing that a player or his coach can do, in a line. A tap tells all about it.
class Trait : public engine::Visual {
public:
    // A tap opens the window that explains the trait. If this callback is set, it gets the window instead.
    Callback<const Ref<Open::Builder>&> mOnDetail;
    void SetNone();  // shows a free place
    // ---- For a line that has been filled already
    void SetCanUnlock(bool can);                              // frames a slot that can be opened, and says so beside its level
    void SetChosen(bool isChosen) { mCanUnlock = isChosen; }  // has the same frame as SetCanUnlock, without the words
    void SetLocked(bool isLocked) { mIsLocked = isLocked; }
    void SetOnClick(const Callback<>& click);

    // ---- Abilities
    using ManagerAbility = Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>;
    // An ability is locked until the player has awakened far enough. A `needAwakeLevel` of -1 stands for one that a policy gives.
    // He can have two of these: `polCount` is 1 for the first in his list, and 2 for the second.
    void Set(const Ref<HttpRequest::SSvAbility>& ability, int polCount = 0);
    void Set(int abilityId, int needAwakeLevel = 0, int polCount = 0);
    void SetManagerEvo(const Callback<>& click);  // leads to the head coach that the player can become
    void SetManager(const ManagerAbility& ability, int managerId);
    void SetManagerPolicyAbi(const ManagerAbility& ability, int abilityId);  // shows one of the two abilities that a policy gives

    static bool IsSecondOfAPolicy(int abilityId);

    // ---- Skills
    using Skill = Ref<HttpRequest::Common::SSvPlayerSkillBase>;
    void Set(const Ref<HttpRequest::SSvPlaystyleSkill>& slot);
    void Set(const Ref<HttpRequest::SSvPlaystyleSkillBreak>& slot);
    void Set(const Skill& skill, int level, int levelMax);
    // For a skill of which only the id is known, such as that of a set of gear.
    void SetSkill(int skillId, bool isLocked = false);
    // For an inherited skill. If `skillId` is below 1, the slot offers to inherit one or, without `inherit`, is closed.
    void InheritanceSet(int skillId, const Callback<>& inherit = {});
    void SetRely(const Skill& skill, int level, int levelMax, bool isNew = false);  // as it will be after training

    // ---- What the play style adds to a parameter
    void Set(const Ref<HttpRequest::SSvPlaystyleBuff>& slot);
    void Set(const PlayStyleBuffData& buff, bool showRank = true);
    void SetRely(const PlayStyleBuffData& buff, bool isNew);

    void End(engine::DrawList& list) const override;

protected:
    ELEMENT(RawImage, mRankImg);
    ELEMENT(Label, mName);
    ELEMENT(Tag, mLv);

private:
    // `band` is the picture behind the letter of its rank.
    void Write(const String& band, const String& name, const String& level, const Callback<>& detail);
    void WriteSkill(const Skill& skill, const String& level, const Callback<>& detail);
    void WriteBuff(const PlayStyleBuffData& buff, bool isNew, bool showRank, const Callback<>& detail);
    void SetLevelNew(bool isNew);
    void SetGround(Color color);
    RawImage& ShowBand();
    Callback<> opens(const Ref<Open::Builder>& window);  // for a tap: opens this window, or gives it to mOnDetail

    Handle<RawImage> mBand;  // for the letter of its rank, in the corner of the picture
    bool mIsLocked = false;
    bool mCanUnlock = false;  // has a frame: the trait can be unlocked, or is chosen
};

const char* letterOfRank(int rank);  // from G to S
Color colorOfRank(int rank);

// For places that show only one kind of trait.
using Ability = Trait;
using PlayStyleSkill = Trait;
using PlayStyleBuff = Trait;

}  // namespace Palvo::Scenes::Shared
