#include "engine/DateTime.h"

#include "engine/Format.h"

#include <algorithm>

namespace {

// Rounds down, also before 1970.
std::time_t wholeSeconds(int64_t milliseconds) { return milliseconds / 1000 - (milliseconds % 1000 < 0 ? 1 : 0); }

}  // namespace

DateTime::DateTime(int64_t unixMilliseconds, int zoneSeconds) : mUnix(unixMilliseconds) {
    std::time_t shown = wholeSeconds(unixMilliseconds) + zoneSeconds;
    gmtime_r(&shown, &mShown);
}

DateTime DateTime::local(int64_t unixMilliseconds) {
    std::time_t moment = wholeSeconds(unixMilliseconds);
    std::tm shown;
    tzset();  // localtime_r alone keeps the zone that it has found first, wherever the device has travelled since
    localtime_r(&moment, &shown);
    return DateTime(unixMilliseconds, int(shown.tm_gmtoff));
}

String DateTime::text(std::string_view form) const {
    const struct {
        char letter;
        int value;
    } parts[] = {
        {'y', year()},
        {'M', month()},
        {'d', day()},
        {'H', hour()},
        {'m', minute()},
        {'s', second()},
    };

    // Equal letters in a row are one part: "yyyy", "/", "MM" and so on.
    std::string text;
    for (size_t i = 0, end; i < form.size(); i = end) {
        end = std::min(form.find_first_not_of(form[i], i), form.size());
        auto part = std::find_if(std::begin(parts), std::end(parts), [&](auto& p) { return p.letter == form[i]; });
        if (part == std::end(parts)) {
            text += form.substr(i, end - i);
            continue;
        }
        int digits = int(end - i);
        int value = digits == 2 ? part->value % 100 : part->value;  // "yy" writes 2026 as 26
        text += Format::Argument(value).as("D" + Format::number(int64_t(digits)));
    }
    return text;
}
