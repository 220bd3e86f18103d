#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"

namespace Palvo::HttpRequest {
struct SSvGameGuide;

inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide);     // tells the server

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest

namespace Palvo {

// Explains a screen to who sees it for the first time: `mView->StartRoutine(PlayGuide(reply->guide))`. None plays nothing.
Routine PlayGuide(Ref<HttpRequest::SSvGameGuide> guide);

}  // namespace Palvo
