#include "sandbox/server/rules/Calendar.h"

#include "engine/DateTime.h"
#include "sandbox/server/World.h"

#include <cmath>

namespace sandbox {

constexpr int kJapanAhead = 9 * kHour;

int dayAt(double time) { return int((time + kJapanAhead) / kDay); }

double ageOf(double began, double now) {
    constexpr double kLongest = 2000. * 28 * kDay;  // 150 years; a whole number of weeks, and of four weeks
    if (now >= began) return now - began;
    return began - now < 7 * kDay ? 0 : now - began + kLongest;
}

bool isOver(int period, int now) {
    constexpr int kMostAhead = 1000;  // 19 years of weeks; a period further ahead is one from before the beginning: see ageOf
    return period < now || period - now > kMostAhead;
}

void DaysBehind::prolong(double begin, double& end) const {
    int day = dayAt(begin);
    if (first <= day && day <= last) end += double(skipped) * kDay;
}

int64_t beginOfDay(int day) { return int64_t(day) * kDay - kJapanAhead; }
int daysLeft(double seconds) { return int(std::ceil(seconds / kDay)); }
String dateText(double time, const char* form) { return DateTime(int64_t(time) * 1000, kJapanAhead).text(form); }
String localDateText(double time, const char* form) { return DateTime::local(int64_t(time) * 1000).text(form); }

}  // namespace sandbox
