#include "engine/ui.h"
#include "framework/ui/Manager.h"
#include "tests/Hand.h"
#include "ui/Guide.h"
#include "ui/RaderChart.h"

#include <gtest/gtest.h>

using Palvo::Base::UI::RaderChart;

namespace {

struct Page : Component {
    ELEMENT(Label, mTitleTxt, say("Title"));
    ELEMENT(Button, mFirstBtn, say("First"));
    ELEMENT(Button, mSecondBtn, say("Second"));
};

}  // namespace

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

TEST(Guide, onlyWhatIsPickedUpCanBeTapped) {
    RORUR::Ui::Manager::Initialize(Node::SceneRoot());
    auto* page = RORUR::Ui::Manager::Create<Page>("page");
    int taps = 0;
    page->mFirstBtn->onClick = page->mSecondBtn->onClick = unbound([&] { ++taps; });
    Node* sheet = Palvo::Util::UI::CreateFullScreenButton(unbound([&] { taps += 100; }));
    settle();
    EXPECT_FALSE(usable("mFirstBtn"));
    press("mBackdrop");
    EXPECT_EQ(taps, 100);
    sheet->Destroy();

    auto* pointer = Palvo::Util::UI::PickUpObject(page->mSecondBtn->node());
    settle();
    picture("guide");
    EXPECT_FALSE(usable("mFirstBtn"));
    press("mSecondBtn");
    EXPECT_EQ(taps, 101);
    pointer->Release();
    settle();
    EXPECT_TRUE(usable("mFirstBtn"));
    Palvo::Util::UI::PickUpObject(page->mSecondBtn->node());
    page->mSecondBtn->node().Destroy();
    settle();
    EXPECT_TRUE(usable("mFirstBtn")) << "nobody is locked out when it has gone";
}
