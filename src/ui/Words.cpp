/*
 * Turns numbers, months, weekdays, spans of seconds and the game's type numbers into text for the
 * player. The functions for numbers and dates ask for the language on each call and choose the
 * form in code, while time spans and names are mostly put together from texts that T() finds by
 * key. Nothing is kept between calls. Input out of range gives a dash, an empty text or the
 * nearest known entry, depending on the function.
 */
#include "ui/Words.h"

#include "engine/T.h"
#include "framework/Localize.h"

namespace LanguageExtentions {
namespace {

using namespace Palvo::Base::Localize;

int language() { return Manager::Language(); }
bool isChinese(int language) { return language == SimplifiedChinese || language == TraditionalChinese; }
String number(int num) { return Format::number(int64_t(num)); }

constexpr const char* kWafuu[] = {
    "睦月", "如月", "弥生", "卯月", "皐月", "水無月", "文月", "葉月", "長月", "神無月", "霜月", "師走"};
constexpr const char* kMonths[] = {
    "January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November", "December"};
// Sunday comes first in all three tables, so that `num % 7` leads both 0 and 7 to it.
constexpr const char* kDays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
constexpr const char* kJapaneseDays[] = {"日", "月", "火", "水", "木", "金", "土"};
constexpr const char* kChineseDays[] = {"日", "一", "二", "三", "四", "五", "六"};

// The first three letters and a dot; what has only three is not cut.
String cut(const String& name, bool full) { return full || name.size() <= 3 ? name : name.substr(0, 3) + "."; }

const char* suffix(int num) {
    // The remainder of a negative number is negative in C++, so the sign goes first: -21 ends in 1
    // and gets "st".
    int a = std::abs(num);
    // 11, 12 and 13 are exceptions in every hundred: 112 gets "th", though 122 gets "nd".
    if (a % 100 >= 11 && a % 100 <= 13) return "th";
    return a % 10 == 1 ? "st" : a % 10 == 2 ? "nd" : a % 10 == 3 ? "rd" : "th";
}

}  // namespace

// Only what is beyond 1 and -1 is plural. 0 is meant to take the singular text, too.
String GetNumberStringWithPluralCheck(int num, const String& single, const String& plural) {
    return language() == English && std::abs(num) > 1 ? plural : single;
}

String ConvertNumberToOrderFormat(int num) { return language() == English && num != 0 ? number(num) + suffix(num) : number(num); }

// The old names exist for Japanese alone, and is_full_name matters for English alone: 9 gives
// "Sep." or "September". The numbered form isn't checked for its range, so 13 gives "13月" there
// but "-" in the other two.
String ConvertNumberToMonthFormat(int num, bool is_wafuu, bool is_full_name) {
    bool known = num >= 1 && num <= 12;
    if (language() == English) return known ? cut(kMonths[num - 1], is_full_name) : "-";
    if (language() == Japanese && is_wafuu) return known ? kWafuu[num - 1] : "-";
    return number(num) + "月";
}

// A language that is neither English nor Chinese gets the Japanese names. For a full name, 3 gives
// "星期三" in Chinese and "水曜日" in Japanese.
String ConvertNumberToWeekdayFormat(int num, bool is_full_name) {
    bool known = num >= 0 && num <= 7;
    if (language() == English) return known ? cut(kDays[num % 7], is_full_name) : "-";
    if (isChinese(language())) return String(is_full_name ? "星期" : "") + (known ? kChineseDays[num % 7] : "-");
    return String(known ? kJapaneseDays[num % 7] : "-") + (is_full_name ? "曜日" : "");
}

}  // namespace LanguageExtentions

namespace TimeSpanExtentions {

String ToDisplayFormat(int64_t all, Format format) {
    // Each unit is what the larger ones leave over: 273906 seconds are 3 days, 4 hours, 5 minutes
    // and 6 seconds. Division cuts towards zero, so a negative span gives numbers of 0 or below.
    int64_t days = all / 86400;
    int64_t hours = all / 3600 % 24;
    int64_t minutes = all / 60 % 60;
    int64_t seconds = all % 60;

    // The leading colons are needed, since the enum Format of this namespace hides the global one.
    auto in = [](int64_t number, const char* unit) { return ::Format::number(number) + T(unit); };
    // Empty below one day, so the formats can put it in front without a check of their own.
    String day = days >= 1 ? in(days, "common_day") : String("");

    constexpr bool kWithSeconds = true, kToMinutes = false;
    // The largest unit alone. Once the time is over, the numbers are below 0, and the text stays empty.
    auto largest = [&](bool withSeconds) -> String {
        if (days >= 1) return day;
        // Smaller units are dropped, not rounded: 86399 seconds show as 23 hours.
        if (hours >= 1) return in(hours, "common_hour2");
        if (withSeconds && minutes < 1) return seconds < 0 ? String("") : in(seconds, "common_second");
        return minutes < 0 ? String("") : in(minutes, "common_minute");
    };

    switch (format) {
        // No days are shown here, so they go into the hours: 3 days and 4 hours make 76.
        case HHMMSS: return T("common_hhmmss", hours + days * 24, minutes, seconds);
        case HHMMSS_LIMITED_SHOP: return T("shop_limit_time_hhmmss", hours + days * 24, minutes, seconds);
        case DHHMM_LOCAL:
            // Hours are left out when they are 0, but minutes are not: exactly one day shows 1 day
            // and 0 minutes.
            return day + (hours >= 1 ? in(hours, "common_hour2") : String("")) +
                   (minutes < 0 ? String("") : in(minutes, "common_minute"));
        case REMAIN_TIME:
            if (days >= 1) return T("mission_event_day", days);
            if (hours >= 1) return T("mission_event_hour", hours);
            return minutes < 0 ? String("") : T("mission_event_min", minutes);
        case REMAIN_TIME_ONLY: return largest(kToMinutes);
        case REMAIN_TIME_ALL: return largest(kWithSeconds);
        case REMAIN_TIME_SHOP:
            return days >= 1 ? T("shop_limit_time_day", days) : T("shop_limit_time_hhmmss", hours, minutes, seconds);
        case DHHMM: return day + " " + T("common_hhmm", hours, minutes);
        // Whole hours are lost here: 3700 seconds show 1 minute and 40 seconds.
        case MMSS: return T("common_mmss", minutes, seconds);
        case D_OR_HHMM: return days >= 1 ? day : T("common_hhmm", hours, minutes);
        default: return day + T("common_hhmmss", hours, minutes, seconds);
    }
}

}  // namespace TimeSpanExtentions

namespace Palvo::Common::UI::TextFinder {

using LanguageExtentions::ConvertNumberToOrderFormat;

String GetPlayerParameterName(int type) {
    constexpr int kLastText = 30;  // like the first one, it says "none"
    // A type outside the range reads the text at the nearer end: -2 reads number 0, and 45 reads
    // number 30. New parameters above 30 need a higher kLastText.
    return T("player_param_" + Format::number(int64_t(std::clamp(type, 0, kLastText))));
}

String GetSecretaryInfoTypeName(int type) {
    // Types count from 1, so the order of this table is their meaning: 1 is the first entry and 16
    // the last. A new name belongs at the end, or those after it would shift.
    constexpr const char* kTypes[] = {
        "player_scoutlist_update",
        "headcoach_offer_update",
        "scout_offer_update",
        "loandeal_schedule_begin",
        "loandeal_player_fin",
        "tryout_schedule_begin",
        "towntile_build_end",
        "stadium_tenant_fin",
        "clubhouse_equipment_fin",
        "stadium_lvup_fin",
        "clubhouse_lvup_fin",
        "tonwtile_lvup_fin",  // the key of the text is spelled like this, too
        "player_extend_need",
        "player_retire_auto",
        "headcoach_retire_auto",
        "scout_retire_auto",
    };

    if (type < 1) return "";
    int known = std::min(type, int(std::size(kTypes)));  // a larger number gets the last name
    return T("secretary_info_type_" + String(kTypes[known - 1]));
}

String GetMonthName(int month) {
    constexpr const char* kMonths[] = {"jan", "feb", "mar", "apr", "may", "jun", "jul", "aug", "sep", "oct", "nov", "dec"};
    // The number goes along with the key, so that a text can show it instead of a name.
    return month < 1 || month > 12 ? String("") : T("home_month_" + String(kMonths[month - 1]), month);
}

// In English, year 2 and week 3 become "2nd" and "3rd"; other languages get the bare numbers, and
// their text has to supply the rest.
String GetDateWeek(int year, int month, int week) {
    return T("home_date_week", ConvertNumberToOrderFormat(year), GetMonthName(month), ConvertNumberToOrderFormat(week));
}

namespace Buff {

String GetName(int type, int buff) { return GetPlayerParameterName(type) + GetSign(buff); }
String GetSign(int buff) { return T(buff >= 1 ? "common_up" : "common_down"); }
String GetDescription(int type, int buff) {
    return T("common_buff_description", GetPlayerParameterName(type), buff, GetSign(buff));
}

}  // namespace Buff
}  // namespace Palvo::Common::UI::TextFinder
