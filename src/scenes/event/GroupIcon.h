#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::Scenes::EverybodyPlays {

// The picture of a group in the group ranking.
class GroupIcon : public RawImage {
public:
    void LoadAsync(const String& imgName);  // a number; anything else gives the usual picture
};

}  // namespace Palvo::Scenes::EverybodyPlays
