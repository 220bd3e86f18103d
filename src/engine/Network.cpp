/*
 * Tells whether a network device is running: a value set by hand wins, otherwise the system's list
 * of interfaces decides, and that answer is kept for about a second.
 */
#include "engine/Network.h"

#include "engine/Clock.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace engine {
namespace {

std::optional<bool> gByHand;

bool hasRunningDevice() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    // Entries without an address don't count, and the first running one ends the search.
    for (ifaddrs* one = all; one && !found; one = one->ifa_next) found = one->ifa_addr && (one->ifa_flags & IFF_RUNNING);
    freeifaddrs(all);
    return found;
}

}  // namespace

bool networkReachable() {
    static double askedAt = -1;
    static bool answer = false;
    if (gByHand) return *gByHand;
    constexpr double kHolds = 1;  // seconds for which an answer counts
    if (askedAt < 0 || Clock::realTime() - askedAt > kHolds) {
        answer = hasRunningDevice();
        askedAt = Clock::realTime();
    }
    return answer;
}

void setNetworkReachable(std::optional<bool> reachable) { gByHand = reachable; }

}  // namespace engine
