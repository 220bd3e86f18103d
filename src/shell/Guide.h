#pragma once

#include "engine/Object.h"

namespace Palvo::HttpRequest {
struct SSvGameGuide;

inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide);     // tells the server

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
