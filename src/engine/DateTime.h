#pragma once

#include "engine/String.h"

#include <ctime>

// A moment, as the clocks of one zone show it.
class DateTime {
public:
    // `zoneSeconds`: how far the clocks of the zone are ahead of UTC.
    explicit DateTime(int64_t unixMilliseconds = 0, int zoneSeconds = 0);
    static DateTime local(int64_t unixMilliseconds);  // that moment as clocks in the zone of this device show it

    int64_t unixMilliseconds() const { return mUnix; }
    int year() const { return mShown.tm_year + 1900; }
    int month() const { return mShown.tm_mon + 1; }
    int day() const { return mShown.tm_mday; }
    int hour() const { return mShown.tm_hour; }
    int minute() const { return mShown.tm_min; }
    int second() const { return mShown.tm_sec; }

    // "yyyy/MM/dd HH:mm:ss"; a single letter is written without a leading zero.
    String text(std::string_view form) const;

private:
    int64_t mUnix;
    std::tm mShown;
};
