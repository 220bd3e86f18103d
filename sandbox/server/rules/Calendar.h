#pragma once

#include "engine/String.h"

#include <cstdint>

// The server's days and dates are those of Japan. A day counts from 1970, and so does a time, in seconds.
namespace sandbox {

constexpr int kFlatBatteryDay = 19723;  // 1 January 2024: no right clock shows it, as the game was made later

int dayAt(double time);
// How long ago something began for an account, in seconds. The clock may show a time before that, as it was wrong then or is wrong
// now. Within a week of the beginning, that counts as the beginning. An earlier time counts as one that is later than any right
// one, so that all periods have numbers of their own, from 0.
double ageOf(double began, double now);
int64_t beginOfDay(int day);
int daysLeft(double seconds);                    // a day that has begun counts
String dateText(double time, const char* form);  // `form` is a text like "yyyy/MM/dd HH:mm"

}  // namespace sandbox
