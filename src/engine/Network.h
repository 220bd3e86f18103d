#pragma once

#include <optional>

namespace engine {

// Whether this device has any network, its own loopback included: the server may stand here.
bool networkReachable();
void setNetworkReachable(std::optional<bool> reachable);  // for tests; without a value, the device is asked again

}  // namespace engine
