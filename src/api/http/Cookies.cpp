/*
 * Stores name and value of each cookie under the server that set it, and joins them into one
 * header for the next request there. Replies are read on the carrier thread while headers are made
 * on the caller's, so one lock guards the map.
 */
#include "api/http/Cookies.h"

#include <curl/curl.h>

#include <map>
#include <mutex>

namespace RORUR::Http::cookies {
namespace {

std::mutex gLock;
std::map<std::string, std::map<std::string, std::string>> gCookies;  // by server, then by name

std::string serverOf(std::string_view url) {
    size_t host = url.find("://");
    // The search starts behind "://", or its slashes would end the name. A port stays part of it.
    return std::string(url.substr(0, url.find_first_of("/?", host == url.npos ? 0 : host + 3)));
}

}  // namespace

static void take(std::map<std::string, std::string>& cookies, std::string_view header) {  // "name=value; Path=/; …"
    std::string_view pair = header.substr(0, header.find(';'));
    size_t equals = pair.find('=');
    // Splits at the first "=", so "a=b=c" stores "b=c" under "a". A later cookie of the same name
    // replaces the earlier.
    if (equals != pair.npos) cookies[std::string(pair.substr(0, equals))] = pair.substr(equals + 1);
}

void takeFrom(void* curl) {
    char* url = nullptr;
    curl_easy_getinfo(curl, CURLINFO_EFFECTIVE_URL, &url);
    std::lock_guard lock(gLock);

    constexpr int kLastRequest = -1;  // a redirection makes several requests of one
    for (size_t i = 0;; ++i) {
        curl_header* cookie = nullptr;
        auto found = curl_easy_header(curl, "Set-Cookie", i, CURLH_HEADER, kLastRequest, &cookie);
        if (found != CURLHE_OK) return;
        take(gCookies[serverOf(url)], cookie->value);
    }
}

std::string headerFor(std::string_view url) {
    std::lock_guard lock(gLock);
    std::string header;
    for (auto& [name, value] : gCookies[serverOf(url)]) header += (header.empty() ? "Cookie: " : "; ") + name + "=" + value;
    return header;
}

void clear() {
    std::lock_guard lock(gLock);
    gCookies.clear();
}

}  // namespace RORUR::Http::cookies
