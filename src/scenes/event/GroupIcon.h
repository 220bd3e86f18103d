#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::Scenes::EverybodyPlays {

// The picture of a group in the group ranking.
class GroupIcon : public RawImage {
public:
    void LoadAsync(const String& imgName);  // the picture of a group is named by a number; any other name gives the usual picture
};

}  // namespace Palvo::Scenes::EverybodyPlays
