#pragma once

#include "model/open/Nurture.h"

// The second way to the window that explains the kinds of card.
namespace Palvo::Scenes::StarChallenge::EventGuide {

void AddSceneAsViewed(const Ref<Builder>& window);  // opens it once the server has noted that it is seen

}  // namespace Palvo::Scenes::StarChallenge::EventGuide
