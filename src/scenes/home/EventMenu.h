#pragma once

#include "scenes/home/Versus.h"

namespace Palvo::HttpRequest::Common {
struct SSvEventMenu;
}

namespace Palvo::Scenes::Home::EventSelect {

bool IsChampionship(int eventType);

// What a tap on an event does. `versus` is the way to those in which users play against each other.
void OnClickEvent(const Ref<HttpRequest::Common::SSvEventMenu>& event, HomeTop::Versus versus);

}  // namespace Palvo::Scenes::Home::EventSelect
