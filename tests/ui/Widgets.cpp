#include "engine/ui.h"
#include "tests/Hand.h"
#include "ui/RaderChart.h"

#include <gtest/gtest.h>

using Palvo::Base::UI::RaderChart;

TEST(RaderChart, growsToItsValues) {
    auto* chart = Node::Create("chart")->AddComponent<RaderChart>();
    chart->SetRaderChart({0, 600, 1200, 1500, 0, 0});
    EXPECT_FLOAT_EQ(chart->GetRate(0), .2f);
    EXPECT_FLOAT_EQ(chart->GetRate(1), .6f);
    EXPECT_FLOAT_EQ(chart->GetRate(2), 1);
    EXPECT_FLOAT_EQ(chart->GetRate(3), 1.2f);
    chart->SetRaderChart({1200}, 1200, 2000, .5f);
    EXPECT_FLOAT_EQ(chart->GetRate(0), .2f);
    settle(15);
    EXPECT_NEAR(chart->GetRate(0), .6f, .02f);
    settle(20);
    EXPECT_FLOAT_EQ(chart->GetRate(0), 1);
}
