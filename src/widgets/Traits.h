#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

class Label;

namespace Palvo {
struct PlayStyleBuffData;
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
class Trait : public Component {
public:
    void SetCanUnlock(bool can);  // marks it
    void SetNone();               // its place is free

    // ---- Abilities
    using ManagerAbility = Ref<HttpRequest::Common::SSvHeadcoachAbilityBase>;
    void Set(const Ref<HttpRequest::SSvAbility>& ability);  // locked until the player has awakened far enough
    void Set(int abilityId, int needAwakeLevel = 0);
    void SetManager(const ManagerAbility& ability, int managerId);
    void SetManagerPolicyAbi(const ManagerAbility& ability, int abilityId);  // one of the two that a policy gives

    // ---- Skills
    using Skill = Ref<HttpRequest::Common::SSvPlayerSkillBase>;
    void Set(const Ref<HttpRequest::SSvPlaystyleSkill>& slot);
    void Set(const Ref<HttpRequest::SSvPlaystyleSkillBreak>& slot);
    void InheritanceSet(int skillId);                                               // below 1 the slot is closed
    void SetRely(const Skill& skill, int level, int levelMax, bool isNew = false);  // as it will be

    // ---- What the play style adds to a parameter
    void Set(const Ref<HttpRequest::SSvPlaystyleBuff>& slot);
    void Set(const PlayStyleBuffData& buff);
    void SetRely(const PlayStyleBuffData& buff, bool isNew);

protected:
    ELEMENT(RawImage, mRankImg);
    ELEMENT(Label, mName);
    ELEMENT(Label, mLv);

private:
    void Write(const String& picture, const String& name, const String& level, const Callback<>& detail);
};

// What somebody expects there.
using Ability = Trait;
using PlayStyleSkill = Trait;
using PlayStyleBuff = Trait;

}  // namespace Palvo::Scenes::Shared
