#pragma once

#include "common/Time.h"

namespace RORUR::Common::Time {

// A moment in a form of DateTime::text; "" for one that was never set.
inline String ConvertDateTimeString(int64_t unixTime, std::string_view format, TimeLocale locale = TimeLocale::Default) {
    return unixTime < 1 ? String("") : UnixTime::ConvertDateTime(unixTime, locale).text(format);
}

}  // namespace RORUR::Common::Time
