#pragma once

#include "engine/Array.h"

namespace RORUR::Http {
struct Response;
}

namespace Palvo::HttpRequest {
struct SSvNotification;

inline namespace SSvExt {

// What the server wants the device to remind of, in place of its former list.
void PerformLocalPush(const Array<Ref<SSvNotification>>& notifications, const RORUR::Http::Response& reply);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
