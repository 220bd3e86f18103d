#pragma once

#include "engine/String.h"

// Numbers, dates and times in the words of the game's language.
namespace LanguageExtentions {

// Only English tells one from many.
String GetNumberStringWithPluralCheck(int num, const String& single, const String& plural);
String ConvertNumberToOrderFormat(int num);                                                    // "3rd"; "3" in other languages
String ConvertNumberToMonthFormat(int num, bool is_wafuu = false, bool is_full_name = false);  // traditional Japanese ones too
String ConvertNumberToWeekdayFormat(int num, bool is_full_name = false);                       // 0 and 7 are Sunday
// What people may call something: so many letters, of which all but the plainest count twice, and no emoji.
String Fitting(const String& name, int widest);

}  // namespace LanguageExtentions

namespace TimeSpanExtentions {

enum Format {
    DHHMMSS,
    HHMMSS,
    HHMMSS_LIMITED_SHOP,
    DHHMM_LOCAL,
    REMAIN_TIME,
    REMAIN_TIME_ONLY,
    REMAIN_TIME_ALL,
    REMAIN_TIME_SHOP,
    DHHMM,
    MMSS,
    D_OR_HHMM,
    TWO_UNITS,  // the largest and the next: "6d 21h", "21h 15min"
};
String ToDisplayFormat(int64_t seconds, Format format = DHHMMSS);

}  // namespace TimeSpanExtentions

// Texts for small numbers of the game's data.
namespace Palvo::Common::UI::TextFinder {

String GetPlayerParameterName(int type);
String GetSecretaryInfoTypeName(int type);
String GetMonthName(int month);  // "" for 0
String GetDateWeek(int year, int month, int week);

namespace Buff {
String GetName(int type, int buff);
String GetSign(int buff);
String GetDescription(int type, int buff);
}  // namespace Buff

}  // namespace Palvo::Common::UI::TextFinder
