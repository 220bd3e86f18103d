#include "widgets/MultiIconAbility.h"

#include "api/MasterPlayer.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"

WIDGET(Palvo::Scenes::Shared::MultiIconAbility)

namespace Palvo::Scenes::Shared {

void MultiIconAbility::Setup(const Argument& shown) {
    constexpr bool kIsNew = false, kShowLv = true;
    auto skill = shown.mType == IconType::Ability ? nullptr : HttpRequest::GetSkill(shown.mID);
    if (shown.mType == IconType::Ability) Set(shown.mID);
    else if (!skill) SetNone();
    else if (shown.mType == IconType::Skill) SetRely(skill, shown.mLv, shown.mLvMax);
    else
        SetRely(
            PlayStyleBuffData{skill->eff_val11, skill->eff_val12, skill->grade, shown.mLv, shown.mLvMax, kShowLv, skill}, kIsNew);
    SetOnClick(shown.mButtonEnable ? shown.mOnClick : Callback<>());
    auto& finger = EventListener::Get(node());
    finger.mOnLongPress = shown.mOnLongPress;
    finger.mOnLongPressSe = [](int sound) { Sound::PalvoSound::PlaySe(se_sys(sound)); };
}

MultiIconAbility::IconType MultiIconAbility::TypeFromEventNatureType(int type) {
    constexpr int kSkill = 2, kBuff = 3;  // all other types are abilities
    return type == kBuff ? IconType::PlayStyleBuff : type == kSkill ? IconType::Skill : IconType::Ability;
}

}  // namespace Palvo::Scenes::Shared
