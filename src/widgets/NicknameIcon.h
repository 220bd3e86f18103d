#pragma once

#include "widgets/Tag.h"

namespace Palvo::Scenes::Shared {

// What people call a player; golden when a skill goes with it. A tap or a long press tells all about it.
class NicknameIcon : public Tag {
public:
    void UpdateContents(int nicknameId);  // hides the icon when there is no such nickname
};

}  // namespace Palvo::Scenes::Shared
