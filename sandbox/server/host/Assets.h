#pragma once

#include <string>

namespace sandbox {

// The host of the bundles: "Android/<version>/<language>/assets/emblem00.png". Only pictures with words differ by language.
std::string assetFor(const std::string& path);  // the path of the file; "" when there is none
std::string assetVersion(int language);         // as clients number them
void checkAssets();                             // throws when there are none, and names the list that is missing

}  // namespace sandbox
