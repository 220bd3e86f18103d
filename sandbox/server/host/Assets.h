#pragma once

#include <optional>
#include <string>

namespace sandbox {

// The host of the bundles: "Android/<version>/<language>/assets/emblem00.png". All languages have the same files.
std::optional<std::string> assetFor(const std::string& path);
std::string assetVersion();

}  // namespace sandbox
