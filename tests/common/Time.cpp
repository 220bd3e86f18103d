/*
 * Checks how moments become calendar text in a chosen zone, and how the client's clock follows the
 * server. The first case converts milliseconds since 1970 and compares text or hour. The other two
 * feed in server times with their round trip and read back the client time, once through the
 * Manager with frames in between and once through a bare NetworkTime.
 */
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/Loop.h"

#include <gtest/gtest.h>

using namespace RORUR::Common::Time;

TEST(Time, datesFollowTheZoneThatIsAskedFor) {
    setenv("TZ", "Europe/Madrid", 1);
    const int64_t summer = 1'720'000'000'000;  // 2024-07-03 09:46:40 UTC
    // Zero and -1 lie on either side of 1970: one millisecond before it is already 23:59:59 of the
    // last day, so times before zero have to be rounded down.
    const struct {
        int64_t time;
        TimeLocale locale;
        const char *form, *text;
    } cases[] = {
        {0, TimeLocale::GMT, "yyyy/MM/dd HH:mm:ss", "1970/01/01 00:00:00"},
        {0, TimeLocale::JST, "yyyy/MM/dd HH:mm:ss", "1970/01/01 09:00:00"},
        {-1, TimeLocale::GMT, "yyyyMMddHHmmss", "19691231235959"},
        {summer, TimeLocale::Default, "M/d H:m", "7/3 18:46"},
        {summer, TimeLocale::Local, "yy年MM月dd日 HH:mm", "24年07月03日 11:46"},
    };
    for (auto& c : cases) EXPECT_EQ(UnixTime::ConvertDateTime(c.time, c.locale).text(c.form), c.text);

    UnixTime::defaultLocale = TimeLocale::Local;
    EXPECT_EQ(UnixTime::ConvertDateTime(summer).hour(), 11);
    setenv("TZ", "Asia/Tokyo", 1);
    // The zone is looked up anew for a conversion, so the same 09:46 UTC moves from hour 11 to
    // hour 18.
    EXPECT_EQ(UnixTime::ConvertDateTime(summer).hour(), 18) << "the device has travelled";
}

TEST(Time, followsTheServerWhateverTheDeviceClockDoes) {
    Clock::setByHand(5'000'000);
    Node::Create("time")->AddComponent<Manager>();
    engine::Loop::frame(2);
    EXPECT_EQ(Manager::clientTime(), 2000);
    const int64_t server = 1'700'000'000'000;
    Manager::AddResponseTime(server, 0.5f);
    // Half of the 0.5 s round trip, 250 ms, counts as the age of the server's time.
    EXPECT_EQ(Manager::clientTime(), server + 250);
    Clock::setByHand(9'999'000'000);
    engine::Loop::frame(2.5f);
    EXPECT_EQ(Manager::clientTime(), server + 2750);
    EXPECT_EQ(Manager::clientUnixTime(), server / 1000 + 2);
}

TEST(Time, takesTheMedianOfTheLatestServerTimes) {
    NetworkTime time;
    const struct {
        int64_t sample, median;
    } cases[] = {
        {500, 500},
        {100, 500},
        {900, 500},
        {700, 700},
        {200, 500},
        {300, 500},
        {600, 500},  // now without 100 and 900
        {800, 600},
    };

    for (auto& c : cases) {
        // With an even number of samples the higher of the middle two counts: 100, 500, 700 and
        // 900 give 700.
        time.AddResponseTime(c.sample, 0, 10);
        EXPECT_EQ(time.clientTime(10), c.median) << c.sample;
    }
}
