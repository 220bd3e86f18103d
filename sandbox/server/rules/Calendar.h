#pragma once

#include "engine/String.h"

#include <cstdint>

// The server's days and dates are those of Japan. A day counts from 1970, and so does a time, in seconds.
namespace sandbox {

constexpr int kFlatBatteryDay = 19723;  // 1 January 2024: no right clock shows it, as the game was made later

int dayAt(double time);

// How long ago something began for an account, in seconds. Its periods are counted by that, from 0. The clock may show a time before
// the beginning, as it was wrong then or is wrong now:
//
//   less than a week before   It counts as the beginning, so that the first period lasts longer.
//   earlier                   It counts as far later than any right time, so that its periods have numbers of their own.
double ageOf(double began, double now);
// Whether a period has ended, when `now` is the present one. Those from before the beginning have ended, too.
bool isOver(int period, int now);

// The clock was behind on these days, and has just been put right. What began on them lasts longer by the days that the clock has
// skipped.
struct DaysBehind {
    int first, last;
    int skipped;

    void prolong(double begin, double& end) const;
};

int64_t beginOfDay(int day);
int daysLeft(double seconds);                         // a day that has begun counts
String dateText(double time, const char* form);       // `form` is a text like "yyyy/MM/dd HH:mm"
String localDateText(double time, const char* form);  // as the user's own clock shows it

}  // namespace sandbox
