#pragma once

#include "engine/String.h"

#include <cstdint>

// The server's days and dates are those of Japan. A day counts from 1970, and so does a time, in seconds.
namespace sandbox {

constexpr int kFlatBatteryDay = 19723;  // 1 January 2024: no right clock shows it, as the game was made later

int dayAt(double time);
int64_t beginOfDay(int day);
int daysLeft(double seconds);                    // a day that has begun counts
String dateText(double time, const char* form);  // `form` is a text like "yyyy/MM/dd HH:mm"

}  // namespace sandbox
