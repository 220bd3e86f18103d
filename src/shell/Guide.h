#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"
#include "model/open/Skit.h"

namespace Palvo::HttpRequest {
struct SSvGameGuide;

inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide);  // tells the server

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest

namespace Palvo {

// Explains a screen to who sees it for the first time: `mView->StartRoutine(PlayGuide(reply->guide))`. None plays nothing.
// Its script may ask the screen for something. The server hears that it was seen, if it wants to.
Routine PlayGuide(Ref<HttpRequest::SSvGameGuide> guide, Base::Drama::onRequest request = {}, int checkPanel = -1);

}  // namespace Palvo
