#pragma once

#include <optional>

namespace engine {

// Whether this device has any network, its own loopback included: the server may stand here.
bool networkReachable();
void setNetworkReachable(std::optional<bool> reachable);  // for tests; none asks the device again

}  // namespace engine
