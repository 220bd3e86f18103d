/*
 * Walks through the sample screen button by button and reads its labels on the way; each step
 * builds on the state that the presses before it left behind.
 */
#include "tools/Screens.h"

#include "tests/Hand.h"

#include <gtest/gtest.h>

TEST(Sample, isPressedThrough) {
    openSample();
    settle();
    EXPECT_EQ(shown("mStrengthTxt", 1), "77");
    EXPECT_EQ(shown("mNameTxt", 150), "佐藤 翔太");
    press("並び替え");
    EXPECT_EQ(shown("mStrengthTxt", 0), "99");
    EXPECT_FALSE(usable("mStorageBtn"));

    press("mSellBtn");
    EXPECT_FALSE(usable("mSortBtn")) << "the dialog lies over it";
    press("キャンセル");
    EXPECT_EQ(shown("mCountValTxt"), "200 / 1000");
    press("mSellBtn");
    press("OK");
    press("mHireBtn");
    press("mHireBtn");
    // The sale and the two hires together leave one card more than the 200 before.
    EXPECT_EQ(shown("mCountValTxt"), "201 / 1000");
    EXPECT_TRUE(usable("mSortBtn"));
}
