#pragma once

#include <string>
#include <string_view>

// Keeps each server's cookies until the program ends. libcurl could do it, but its release 7.88 has a fault: when a request line
// is longer than 8 KB, as with a whole squad in it, the cookies are left out and the header after them is spoilt.
namespace RORUR::Http::cookies {

void takeFrom(void* curl);                    // keeps the cookies that a reply sets
std::string headerFor(std::string_view url);  // "Cookie: …", or "" when there are none
void clear();

}  // namespace RORUR::Http::cookies
