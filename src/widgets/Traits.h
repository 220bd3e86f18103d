#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

class Label;

namespace Palvo { struct PlayStyleBuffData; }
namespace Palvo::HttpRequest {
struct SSvAbility;
struct SSvPlaystyleBuff;
struct SSvPlaystyleSkill;
struct SSvPlaystyleSkillBreak;
namespace Common { struct SSvPlayerSkillBase; }
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Shared {

// One thing that a player can do, in a line. A tap tells all about it.
class Trait : public Component {
public:
    void SetCanUnlock(bool can);                             // marks it
    void SetNone();                                          // its place is free

protected:
    void Write(const String& picture, const String& name, const String& level, const Callback<>& detail);
    ELEMENT(RawImage, mRankImg);
    ELEMENT(Label, mName);
    ELEMENT(Label, mLv);
};

class Ability : public Trait {
public:
    void Set(const Ref<HttpRequest::SSvAbility>& ability);   // locked until the player has awakened far enough
    void Set(int abilityId, int needAwakeLevel = 0);
};

class PlayStyleSkill : public Trait {
public:
    using Skill = Ref<HttpRequest::Common::SSvPlayerSkillBase>;
    void Set(const Ref<HttpRequest::SSvPlaystyleSkill>& slot);
    void Set(const Ref<HttpRequest::SSvPlaystyleSkillBreak>& slot);
    void InheritanceSet(int skillId);                        // below 1 the slot is closed
    void SetRely(const Skill& skill, int level, int levelMax, bool isNew);          // as it will be
};

// What the play style adds to a parameter.
class PlayStyleBuff : public Trait {
public:
    void Set(const Ref<HttpRequest::SSvPlaystyleBuff>& slot);
    void Set(const PlayStyleBuffData& buff);
    void SetRely(const PlayStyleBuffData& buff, bool isNew);
};

}  // namespace Palvo::Scenes::Shared
