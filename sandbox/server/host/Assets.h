#pragma once

#include <string>

namespace sandbox {

// The host of the bundles: "Android/<version>/<language>/assets/emblem00.png". All languages have the same files.
std::string assetFor(const std::string& path);  // where it lies; "" when there is none
std::string assetVersion();

}  // namespace sandbox
