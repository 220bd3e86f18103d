#pragma once

#include "engine/String.h"

// Numbers, dates and times in the words of the game's language.
namespace LanguageExtentions {

// Only English tells one from many.
String GetNumberStringWithPluralCheck(int num, const String& single, const String& plural);
String ConvertNumberToOrderFormat(int num);                                                    // "3rd", "0"; "3" if not English
String ConvertNumberToMonthFormat(int num, bool is_wafuu = false, bool is_full_name = false);  // is_wafuu: old Japanese names
String ConvertNumberToWeekdayFormat(int num, bool is_full_name = false);                       // 0 and 7 are Sunday

}  // namespace LanguageExtentions

namespace TimeSpanExtentions {

// What three days, four hours, five minutes and six seconds look like.
enum Format {
    DHHMMSS,              // "3d04:05:06"
    HHMMSS,               // "76:05:06"
    HHMMSS_LIMITED_SHOP,  // "76:05:06 left"
    DHHMM_LOCAL,          // "3d4h5min"
    REMAIN_TIME,          // "Days left: 3", in the end minutes
    REMAIN_TIME_ONLY,     // "3d", in the end minutes
    REMAIN_TIME_ALL,      // "3d", in the end seconds
    REMAIN_TIME_SHOP,     // "Days left: 3", and on the last day "04:05:06 left"
    DHHMM,                // "3d 4h 5min"
    MMSS,                 // "05:06"
    D_OR_HHMM,            // "3d", and on the last day "4h 5min"
};
String ToDisplayFormat(int64_t seconds, Format format = DHHMMSS);

}  // namespace TimeSpanExtentions

// Names for what the game's data have as numbers.
namespace Palvo::Common::UI::TextFinder {

String GetPlayerParameterName(int type);
String GetSecretaryInfoTypeName(int type);
String GetMonthName(int month);                     // "" for 0
String GetDateWeek(int year, int month, int week);  // "2nd year", and in a second line "May, 3rd week"

namespace Buff {
String GetName(int type, int buff);         // "Speed↑"
String GetSign(int buff);                   // "↑", or "↓" below 1
String GetDescription(int type, int buff);  // "Speed 3↑"
}  // namespace Buff

}  // namespace Palvo::Common::UI::TextFinder
