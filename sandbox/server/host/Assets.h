#pragma once

#include <string>

namespace sandbox {

// The files of the bundle host. Clients ask for them by paths such as "Android/<version>/<language>/assets/emblem00.png"; only
// pictures with words differ by language.
std::string assetFor(const std::string& path);  // where the file lies on this computer; "" when there is none
std::string assetVersion(int language);         // the version of all files in one of the languages of Words.h
void checkAssets();                             // throws when there are none, and names the list that is missing

}  // namespace sandbox
