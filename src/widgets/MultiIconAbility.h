#pragma once

#include "widgets/Traits.h"

namespace Palvo::Scenes::Shared {

// A buff, an ability or a skill by its id. The caller sets what a tap and a long press do.
class MultiIconAbility : public Trait {
public:
    enum class IconType { PlayStyleBuff, Ability, Skill };
    struct Argument {
        IconType mType = IconType::PlayStyleBuff;
        int mID = 0, mLv = 0, mLvMax = 0;
        Callback<> mOnClick, mOnLongPress;
        bool mButtonEnable = true;
    };
    void Setup(const Argument& shown);
    static IconType TypeFromEventNatureType(int type);  // for what is learnt in the star challenge
};

}  // namespace Palvo::Scenes::Shared
