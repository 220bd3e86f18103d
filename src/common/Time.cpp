/*
 * Estimates the server's clock from the times written in its replies. Each reply is kept with the
 * moment it came, the list is sorted by what each record would say now, and the middle one answers
 * clientTime(). Manager supplies that `now` from the boot clock, which it reads in OnFrame(), so
 * calls between two frames get the same time.
 */
#include "common/Time.h"

#include "engine/Clock.h"

#include <algorithm>

namespace RORUR::Common::Time {

DateTime UnixTime::ConvertDateTime(int64_t unixTime, TimeLocale locale) {
    if (locale == TimeLocale::Default) locale = defaultLocale;
    switch (locale) {
        case TimeLocale::GMT: return DateTime(unixTime);
        case TimeLocale::Local: return DateTime::local(unixTime);
        default: return DateTime(unixTime, 9 * 3600);  // Japan
    }
}

// The server has written its time when half of the interval was over: the other half, the reply was on its way.
int64_t NetworkTime::ResponseTimeInfo::estimate(float now) const {
    // With serverTime 10000, an interval of 0.4 s and a reply that came at 5 s, the estimate at 6
    // s is 10000 + (0.2 + 1) * 1000 = 11200.
    return serverTime + int64_t((responseInterval * 0.5f + (now - accesstimeSinceStartup)) * 1000);
}

void NetworkTime::AddResponseTime(int64_t serverTime, float responseInterval, float now) {
    infos_.push_back({serverTime, responseInterval, now});
    std::stable_sort(infos_.begin(), infos_.end(), [now](auto& a, auto& b) { return a.estimate(now) < b.estimate(now); });
    // Reached at seven records, which leaves five; the new record itself may be one of the two.
    if (infos_.size() >= NUM_INFOS + 2) {  // the two that are furthest off go
        infos_.pop_back();
        infos_.erase(infos_.begin());
    }
    leadResponseTimeInfo_ = infos_[infos_.size() / 2];
}

float Manager::realtimeSinceStartup() { return Instance() ? Instance()->realtimeSinceStartup_ : 0; }

int64_t Manager::clientTime() { return Instance() ? Instance()->networkTime_.clientTime(realtimeSinceStartup()) : 0; }

void Manager::AddResponseTime(int64_t serverTime, float responseInterval) {
    if (Instance()) Instance()->networkTime_.AddResponseTime(serverTime, responseInterval, realtimeSinceStartup());
}

void Manager::OnSingletonAwake() { started_ = Clock::bootMilliseconds(); }

void Manager::OnFrame() { realtimeSinceStartup_ = float(Clock::bootMilliseconds() - started_) / 1000; }

}  // namespace RORUR::Common::Time
