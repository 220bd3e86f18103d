/*
 * Drives widgets and transitions frame by frame: a test builds its nodes, starts a change, lets
 * frames pass, and then reads alpha, geometry, pixels or whether a button can be pressed. Checks
 * fall in the middle of a change as well as after it, so the frame counts belong to the durations
 * being tested. Tests that read pixels or look for an afterimage call startDrawing first.
 */
#include "engine/Draw.h"
#include "engine/Window.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollRect.h"
#include "framework/ui/Manager.h"
#include "tests/Hand.h"
#include "tests/Server.h"
#include "ui/Afterimage.h"
#include "ui/LoadAsync.h"
#include "ui/Moves.h"
#include "ui/PickUp.h"
#include "ui/RaderChart.h"

#include <gtest/gtest.h>

using namespace DaskExtensions;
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
    // The rates fit .2 + .8 * value / 1200: 600 gives .2 + .4 = .6, and 1500 gives 1.2, so values
    // above 1200 aren't cut off. Zero still keeps a rate of .2.
    chart->SetRaderChart({0, 600, 1200, 1500, 0, 0});
    EXPECT_FLOAT_EQ(chart->GetRate(0), .2f);
    EXPECT_FLOAT_EQ(chart->GetRate(1), .6f);
    EXPECT_FLOAT_EQ(chart->GetRate(2), 1);
    EXPECT_FLOAT_EQ(chart->GetRate(3), 1.2f);
    // With a duration of .5 the rate starts at .2 and is about halfway to 1, at .6, after 15
    // frames; 35 in all are more than it needs.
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
    // One counter serves three buttons: the sheet adds 100 and the others 1, so 100 and then 101
    // tell which was hit.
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
    Rect second = page->mSecondBtn->node().boundsIn(pointer->node());
    EXPECT_TRUE(pointer->Catches({second.x - 5, second.center().y})) << "a neighbour may begin there";
    EXPECT_FALSE(usable("mFirstBtn"));

    press("mSecondBtn");
    EXPECT_EQ(taps, 101);
    pointer->Release();
    settle();
    EXPECT_TRUE(usable("mFirstBtn"));

    // Nobody releases this one. Destroying its target has to lift the block, or the page would
    // stay untappable.
    Palvo::Util::UI::PickUpObject(page->mSecondBtn->node());
    page->mSecondBtn->node().Destroy();
    settle();
    EXPECT_TRUE(usable("mFirstBtn")) << "nobody is locked out when it has gone";
}

TEST(Moves, aFadeTakesOverWhereTheLastOneIs) {
    Node* panel = Node::Create("panel");
    auto* group = panel->AddComponent<GroupAlpha>();
    // Not a mere query: it lets nine frames pass, then tells whether the alpha is still between .1
    // and .9.
    auto runs = [&] {
        settle(9);
        return group->alpha() > .1f && group->alpha() < .9f;
    };
    AlphaOut(*panel);
    EXPECT_TRUE(runs());

    // Turning round midway must not jump: the fade in begins at the alpha that the fade out had
    // reached.
    float before = group->alpha();
    AlphaIn(*panel);
    EXPECT_EQ(group->alpha(), before);
    settle();
    EXPECT_TRUE(panel->active() && group->alpha() == 1);

    AlphaOut(*panel);
    settle();
    EXPECT_FALSE(panel->active());
    AlphaIn(*panel);
    EXPECT_TRUE(panel->active() && runs());
}

TEST(Moves, theScreenDissolvesFromWhatIsSeen) {
    RORUR::Ui::Manager::Initialize(Node::SceneRoot());
    RORUR::Ui::Manager::Create<Page>("page");
    Node* sheet = Node::Create("sheet");
    sheet->Fill();
    sheet->AddComponent<Canvas>()->SetSortingOrder(100);
    auto* ground = sheet->AddComponent<RawImage>();
    // The sheet sorts above the page and would block mFirstBtn if its picture caught rays.
    ground->SetCatchesRays(false);
    auto redness = [] { return int(engine::Graphics::pixels(*engine::Window::picture())[0]); };
    ground->SetColor({1, 0, 0, 1});
    startDrawing();
    EXPECT_EQ(redness(), 255);

    DissolveScreen();
    ground->SetColor({0, 0, 1, 1});
    EXPECT_EQ(redness(), 255);
    settle(9);
    EXPECT_TRUE(usable("mFirstBtn")) << "what comes can be tapped at once";
    int between = redness();
    EXPECT_TRUE(between > 60 && between < 195) << between;

    // Green has no red, like the blue before it, so the redness that is left comes from the
    // half-dissolved picture alone. It would jump if the second dissolve started from anything
    // else.
    DissolveScreen();
    ground->SetColor({0, 1, 0, 1});
    EXPECT_NEAR(redness(), between, 1) << "after a quick tap on the next tab";
    settle();
    EXPECT_EQ(redness(), 0);
}

TEST(Moves, whoeverLeafsQuicklySeesWhatComes) {
    startDrawing();
    Node* panel = Node::Create("panel", Node::Create("sheet"));
    panel->AddComponent<Image>();

    constexpr int kBetweenTaps = 12;  // frames
    // Over has to come first: it leaves nothing behind, while an afterimage left from Below would
    // still be found.
    for (auto place : {Afterimage::Over, Afterimage::Below}) {
        for (int taps = 0; taps < 2; ++taps) {
            LeaveAfterimage({panel}, place);
            settle(kBetweenTaps);
        }
        EXPECT_EQ(exists("Afterimage"), place == Afterimage::Below) << "what has fallen once more isn't down yet";
    }
}

TEST(Moves, aPictureThatIsSlowHoldsUpNothingElse) {
    openBundles();
    startDrawing();
    auto* photo = Node::Create("photo", Node::Create("sheet"))->AddComponent<RawImage>();
    LeaveAfterimage({&photo->node()});
    LoadAsync(*photo, "item_ic_00.png");
    EXPECT_TRUE(exists("Afterimage"));
    for (int i = 0; i < 5; ++i) pass(.2f);  // it can't be there so soon
    EXPECT_FALSE(exists("Afterimage"));
}

TEST(Moves, listsBringThingsIntoView) {
    struct Long : Component {
        ELEMENT(Label[60], mLines);
    };
    auto* view = CreateFromTemplate<Long>("long", Look::Page);
    for (auto& line : view->mLines) line->SetText("Line");
    settle(1);
    auto* scroll = view->mLines[0]->node().GetComponentInParent<ScrollRect>();
    // How far the top of line i lies below the top of the viewport; 0 means that it is flush.
    auto above = [&](int i) {
        return scroll->viewport()->rect().top() - view->mLines[i]->node().boundsIn(*scroll->viewport()).top();
    };
    SnapScrollRectToGo(*scroll, view->mLines[2]->node());
    EXPECT_NEAR(above(2), 0, 1);

    SnapScrollRectToGoBtmOffset(*scroll, view->mLines[40]->node(), 0, 2);
    float height = view->mLines[40]->node().rect().height;
    EXPECT_NEAR(above(40), scroll->viewport()->rect().height - 2 * height, 1);
    SnapScrollRectToGo(*scroll, view->mLines[2]->node());
    SnapScrollRectToGo(*scroll, view->mLines[0]->node(), .3f);
    settle(9);
    EXPECT_GT(above(2), 5);

    settle(20);
    EXPECT_NEAR(above(0), 0, 1);
    // The last line can't reach the top, so the list stops at its lower end, where the normalized
    // position is 0.
    SnapScrollRectToGo(*scroll, view->mLines[59]->node());
    settle();
    EXPECT_NEAR(scroll->normalizedPosition().y, 0, .01f) << "not beyond the end";
}
