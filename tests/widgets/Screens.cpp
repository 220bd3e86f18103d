/*
 * Opens sample pages, presses one button on each and checks what then appears: a message, a
 * banner's room, or the absence of layout flaws across window sizes and languages.
 */
#include "tests/Screens.h"
#include "engine/Node.h"
#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"

#include <gtest/gtest.h>

// Each combination gets its own page, so the button is pressed from the starting state. Size and
// language are set before the page is built.
template <Palvo::Open::Id id>
static void lookAfter(std::string_view button) {
    for (auto [width, height] : {std::pair(750, 1334), {360, 780}, {1334, 750}})
        for (int language : Palvo::Base::Localize::kLanguages) {
            engine::Window::openUnseen(width, height);
            Palvo::Base::Localize::Manager::SetLanguage(language);
            open(New<Page<id>>());
            press(button);
            EXPECT_EQ(flaws(), "") << language << " " << width << ", after " << button;
        }
}

TEST(SharedWidgets, aLockedTabSaysWhy) {
    // The language is shared by all tests and lookAfter leaves its last one set, so a test that
    // compares text chooses its own.
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    open(New<Page<"pieces">>());
    press("mLockGo");
    EXPECT_EQ(shown("mMessageTxt"), "This opens at rank 5.");
}

TEST(SharedWidgets, aNoticeShowsItsPlayerOnAStage) {
    open(New<Page<"pieces">>());
    press("mNoticeBtn");
    settle(90);
    Node* banner = engine::Probe::find("m3dBanner");
    // Stops here if there is no banner, since the next lines dereference it.
    ASSERT_TRUE(banner);
    EXPECT_EQ(engine::Probe::obstacle(*banner), "");
    EXPECT_GE(banner->parent()->parent()->parent()->rect().height, banner->rect().height) << "the window has room for it";
}

TEST(SharedWidgets, haveACleanSecondPage) {
    lookAfter<"cards">("mKindBtn");
    lookAfter<"widgets">("mNextBtn");
    lookAfter<"pieces">("mNoticeBtn");
}
