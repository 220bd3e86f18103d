/*
 * Shows a buff, an ability or a skill by its id: the type picks one of the inherited setters, and
 * then the tap and the long press are wired to the caller's callbacks. An id without master data
 * shows as nothing, unless it is an ability, whose id is passed on unchecked.
 */
#include "widgets/MultiIconAbility.h"

#include "api/MasterPlayer.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"

WIDGET(Palvo::Scenes::Shared::MultiIconAbility)

namespace Palvo::Scenes::Shared {

void MultiIconAbility::Setup(const Argument& shown) {
    bool isAbility = shown.mType == IconType::Ability;
    auto skill = isAbility ? nullptr : HttpRequest::GetSkill(shown.mID);  // the master data keep a buff as a skill, too
    if (isAbility) Set(shown.mID);
    else if (!skill) SetNone();
    else if (shown.mType == IconType::Skill) SetRely(skill, shown.mLv, shown.mLvMax);
    else {
        PlayStyleBuffData buff = {.mType = skill->eff_val11,
            .mValue = skill->eff_val12,
            .mRank = skill->grade,
            .mLv = shown.mLv,
            .mLvMax = shown.mLvMax,
            .mSkillBase = skill};
        constexpr bool kIsNew = true;
        SetRely(buff, !kIsNew);
    }

    // A disabled button gets an empty callback, which also removes the one from an earlier Setup.
    // The long press works either way.
    SetOnClick(shown.mButtonEnable ? shown.mOnClick : Callback<>());
    auto& finger = EventListener::Get(node());
    finger.mOnLongPress = shown.mOnLongPress;
    // Heard even if the long press has made another sound.
    finger.mOnLongPressSe = [](int sound) { Sound::PalvoSound::PlaySe(se_sys(sound)); };
}

MultiIconAbility::IconType MultiIconAbility::TypeFromEventNatureType(int type) {
    // So 3 gives PlayStyleBuff and 2 gives Skill, while 0 or 7 ends as Ability.
    constexpr int kSkill = 2, kBuff = 3;  // all other types are abilities
    return type == kBuff ? IconType::PlayStyleBuff : type == kSkill ? IconType::Skill : IconType::Ability;
}

}  // namespace Palvo::Scenes::Shared
