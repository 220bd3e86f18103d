/*
 * Checks that the build supplies a date, and that destination and check code follow Settings even
 * after the component exists.
 */
#include "common/AppSettings.h"
#include "engine/Settings.h"

#include <gtest/gtest.h>

using Palvo::Base::AppSettings::Manager;

TEST(AppSettings, comeFromTheBuildAndTheInstallation) {
    auto* settings = Node::Create("settings")->AddComponent<Manager>();
    String date = settings->build_date();
    EXPECT_EQ(date.size(), 17);
    // The date has a fixed width with the year first, so comparing it as text compares the time.
    EXPECT_GE(date, "20250101 00:00:00");
    EXPECT_EQ(settings->destination(), Manager::INTERNATIONAL);
    Settings::Set("destination", "JAPAN");
    Settings::Set("check_code", "abc123def");
    EXPECT_EQ(settings->destination(), Manager::JAPAN);
    EXPECT_EQ(Palvo::Base::ConstParam::CHECK_CODE(), "1.0.0_abc123def");
}
