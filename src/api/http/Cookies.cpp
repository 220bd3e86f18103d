#include "api/http/Cookies.h"

#include <map>
#include <mutex>

namespace RORUR::Http::cookies {
namespace {

std::mutex gLock;
std::map<std::string, std::map<std::string, std::string>> gCookies;   // by server, then by name

std::string serverOf(std::string_view url) {
    size_t host = url.find("://");
    return std::string(url.substr(0, url.find_first_of("/?", host == url.npos ? 0 : host + 3)));
}

}  // namespace

void take(std::string_view url, std::string_view header) {
    std::string_view pair = header.substr(0, header.find(';'));
    size_t equals = pair.find('=');
    if (equals == pair.npos) return;
    std::lock_guard lock(gLock);
    gCookies[serverOf(url)][std::string(pair.substr(0, equals))] = pair.substr(equals + 1);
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
