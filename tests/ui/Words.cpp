/*
 * Compares numbers, dates and durations with the exact text they turn into in English, Japanese
 * and Traditional Chinese. The language is state shared through Manager, so it is set before
 * anything is converted.
 */
#include "ui/Words.h"

#include "framework/Localize.h"

#include <gtest/gtest.h>

using namespace LanguageExtentions;
using namespace Palvo::Common::UI::TextFinder;
using namespace Palvo::Base::Localize;

TEST(Words, followTheLanguage) {
    Manager::SetLanguage(English);
    // The last digit picks the ending, except that 11, 13 and 111 take th. The sign doesn't
    // matter: -1 is treated like 1.
    for (auto [number, words] : {std::pair(0, "0"), {1, "1st"}, {2, "2nd"}, {3, "3rd"}, {11, "11th"}, {13, "13th"}, {21, "21st"},
             {111, "111th"}, {-1, "-1st"}})
        EXPECT_EQ(ConvertNumberToOrderFormat(number), words);
    EXPECT_EQ(GetNumberStringWithPluralCheck(-2, "day", "days"), "days");
    EXPECT_EQ(GetNumberStringWithPluralCheck(1, "day", "days"), "day");
    EXPECT_EQ(ConvertNumberToMonthFormat(9), "Sep.");
    EXPECT_EQ(ConvertNumberToMonthFormat(5), "May");
    EXPECT_EQ(ConvertNumberToMonthFormat(13), "-");
    // Weekdays run from 1 for Monday to 7 for Sunday.
    EXPECT_EQ(ConvertNumberToWeekdayFormat(7, true), "Sunday");
    EXPECT_EQ(GetDateWeek(2, 4, 3), "2nd year\nApril, 3rd week");

    // Japanese gets no ordinal ending and no plural, so 2 still takes the first of the two words.
    Manager::SetLanguage(Japanese);
    EXPECT_EQ(ConvertNumberToOrderFormat(3), "3");
    EXPECT_EQ(GetNumberStringWithPluralCheck(2, "日", "日々"), "日");
    EXPECT_EQ(ConvertNumberToMonthFormat(12, true), "師走");
    EXPECT_EQ(ConvertNumberToMonthFormat(12), "12月");
    EXPECT_EQ(ConvertNumberToWeekdayFormat(1, true), "月曜日");
    EXPECT_EQ(GetPlayerParameterName(-5), "なし");
    EXPECT_EQ(Buff::GetName(2, 0), "シュート↓");
    EXPECT_EQ(GetSecretaryInfoTypeName(40), "スカウトの引退");
    EXPECT_EQ(GetSecretaryInfoTypeName(0), "");

    Manager::SetLanguage(TraditionalChinese);
    EXPECT_EQ(ConvertNumberToWeekdayFormat(2, true), "星期二");
}

TEST(Words, tellHowLongItTakes) {
    using namespace TimeSpanExtentions;
    Manager::SetLanguage(Japanese);
    constexpr int64_t kDay = 86400, kHour = 3600;

    // The formats differ in what they do with small and large units. HHMMSS folds a day into
    // hours, 24 + 2 = 26, while D_OR_HHMM shows a full day alone. Thirty seconds are 0分 under
    // REMAIN_TIME_ONLY but 30秒 under REMAIN_TIME_ALL, and a negative time gives REMAIN_TIME an
    // empty text.
    const struct {
        int64_t seconds;
        TimeSpanExtentions::Format format;
        const char* text;
    } cases[] = {
        {kDay + 2 * kHour + 63, DHHMMSS, "1日02:01:03"},
        {kDay + 2 * kHour, HHMMSS, "26:00:00"},
        {90 * 60, DHHMM, " 1時間30分"},
        {2 * kDay + 60, DHHMM_LOCAL, "2日1分"},
        {3 * kHour, REMAIN_TIME_ONLY, "3時間"},
        {30, REMAIN_TIME_ALL, "30秒"},
        {0, REMAIN_TIME_ALL, "0秒"},
        {30, REMAIN_TIME_ONLY, "0分"},
        {-90, REMAIN_TIME, ""},
        {3 * kDay, REMAIN_TIME, "残り3日"},
        {65, MMSS, "01:05"},
        {kDay, D_OR_HHMM, "1日"},
        {kHour, REMAIN_TIME_SHOP, "残り01:00:00"},
    };
    for (auto& c : cases) EXPECT_EQ(ToDisplayFormat(c.seconds, c.format), c.text) << c.seconds << " " << c.format;
}
