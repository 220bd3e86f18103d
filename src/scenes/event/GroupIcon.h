#pragma once

#include "engine/ui/Graphic.h"

namespace Palvo::Scenes::EverybodyPlays {

// The picture of a group in the group ranking.
class GroupIcon : public RawImage {
public:
    void LoadAsync(const String& imgName);  // a number; anything else gives the usual picture
};

int64_t numberIn(const String& text);  // the event sends its numbers as texts; 0 for one that is no number

}  // namespace Palvo::Scenes::EverybodyPlays
