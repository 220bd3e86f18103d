/*
 * Reads a group's picture name as a whole number, or 0 if it isn't one, and loads the picture for
 * that number.
 */
#include "scenes/event/GroupIcon.h"

#include "engine/Format.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::EverybodyPlays {

void GroupIcon::LoadAsync(const String& imgName) {
    ::LoadAsync(*this, AbName::EverybodyPlays::GroupIcon(int(Format::toWhole(imgName).value_or(0))));
}

}  // namespace Palvo::Scenes::EverybodyPlays
