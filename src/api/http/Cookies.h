#pragma once

#include <string>
#include <string_view>

// The cookies of the run, by server. libcurl 7.88 sends none of its own, and spoils the header after them, once a request
// line is longer than 8 KB; that of a squad is.
namespace RORUR::Http::cookies {

void takeFrom(void* curl);                    // keeps the cookies that a reply sets
std::string headerFor(std::string_view url);  // "Cookie: …", or "" when there are none
void clear();

}  // namespace RORUR::Http::cookies
