/*
 * Works the bench screens for lists and touches the way a finger would: press an element by name,
 * let the movement settle, then read the text of a row by its index. Rows carry the number they
 * were made with, so a text that differs from its index shows what was added or removed before it.
 */
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "tests/Hand.h"
#include "tools/Screens.h"

#include <gtest/gtest.h>

using engine::Probe;

TEST(Benches, listsOfEveryKindTakeAndLoseItems) {
    openLists();
    for (const char* kind : {"Vertical", "Vertical Snap", "Vertical Loop", "Horizontal", "Horizontal SnapLoop", "Centre"}) {
        SCOPED_TRACE(kind);
        press("mKindDropDown");
        press(kind);
        settle(12);
        press("mPrependBtn");
        settle(90);
        EXPECT_TRUE(shown("mTtlTxt", 0).starts_with("prepend"));
        press("mRemoveTgl", 0);
        settle(30);
        EXPECT_EQ(shown("mTtlTxt", 0), "Init 0");
    }

    press("mKindDropDown");
    press("Vertical");
    press("mBatchRemoveTgl");
    press("mRemoveTgl", 1);
    // Marking moves nothing, so 1 and 4000 still name the rows as they were first filled.
    press("mRemoveTgl", 4000);
    EXPECT_EQ(shown("mTtlTxt", 4000), "Init 4000") << "only marked so far";

    press("mBatchRemoveBtn");
    // Both marked rows are gone. Item 4001 has two gaps before it and moves to 3999; item 2 has
    // one and moves to 1.
    EXPECT_EQ(shown("mTtlTxt", 3999), "Init 4001");
    EXPECT_EQ(shown("mTtlTxt", 1), "Init 2");
}

TEST(Benches, aListInAListLosesItemsForGood) {
    openLists();
    press("mKindDropDown");
    press("2D");
    EXPECT_TRUE(Probe::find("Init 0-0"));
    press("mRemoveTgl", 0);
    settle(60);
    EXPECT_FALSE(Probe::find("Init 0-0"));
    EXPECT_TRUE(Probe::find("Init 0-1"));

    // Jumping away and back fills the row from its data again. An item taken only off the screen
    // would return here.
    press("mJumpFwdBtn");
    press("mJumpBkBtn");
    EXPECT_FALSE(Probe::find("Init 0-0")) << "its row is filled again";
}

TEST(Benches, listsJumpGrowAndFillAgain) {
    openLists();
    for (int i = 0; i < 2; ++i) press("mJumpFwdBtn");
    EXPECT_FALSE(Probe::find("Init 0"));
    for (int i = 0; i < 2; ++i) press("mJumpBkBtn");
    EXPECT_TRUE(Probe::find("Init 0"));
    type("mInitDobjLenTxt", "2");
    press("mInitUpdateTgl");
    press("Update&Focus");
    EXPECT_EQ(shown("mTtlTxt", 1), "Updt 1");
    press("+1Update");
    EXPECT_EQ(shown("mTtlTxt", 2), "+1 Updt 1");
    // Text that is not a number leaves the list as it was.
    type("mInitDobjLenTxt", "many");
    press("mGenListBtn");
    EXPECT_EQ(shown("mTtlTxt", 2), "+1 Updt 1") << "that is no number";
}

TEST(Benches, touchesAreNotFeltUnderACover) {
    openTouches();
    settle(20);
    Node* button = Probe::find("Button 1");
    // Reads the text while the finger is still down, then releases and waits, so that a "press"
    // from one call is not read in the next.
    auto hold = [&] {
        Probe::press(*button);
        settle(40);
        std::string seen = shown("mClickPressTxt");
        Probe::release();
        settle(40);
        return seen;
    };
    EXPECT_EQ(hold(), "press");

    press("mShowBlinkBlockerBtn");
    EXPECT_EQ(hold(), "");
    // The blinking cover takes turns, so after this wait the same button feels the finger again.
    settle(60);
    EXPECT_EQ(hold(), "press") << "it is away for a while";

    press("mShowBlockerBtn");
    Probe::press(*button);
    settle(1);
    EXPECT_FALSE(Probe::find("BtnBlocker")) << "the still one goes at the first touch";
}
