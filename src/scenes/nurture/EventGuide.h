#pragma once

#include "model/open/Nurture.h"

// The window that explains the kinds of card. It is in BoardWindows.cpp.
// The board opens it by its Builder, which tells the server nothing.
namespace Palvo::Scenes::StarChallenge::EventGuide {

void ReportSeenThenOpen(const Ref<Builder>& window);  // opens it once the server has noted that it is seen

}  // namespace Palvo::Scenes::StarChallenge::EventGuide
