#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "tests/Hand.h"
#include "tests/Server.h"
#include "tools/Screens.h"

#include <gtest/gtest.h>

using engine::Probe;

// Plays on until the element is there; tells what this one said last.
static std::string playUntil(const char* wanted, const char* watched) {
    std::string last;
    for (int frames = 0; frames < 6000 && !Probe::find(wanted); ++frames) {
        if (Node* node = Probe::find(watched)) last = Probe::text(*node);
        pass(.05f);
        settle(1);
    }
    return last;
}

// Against the local server. What was watched is what the result says.
TEST(Match, isWatchedToItsEnd) {
    server();
    engine::Window::openUnseen(375, 667);
    openMatch();
    press("m_btn");
    for (int i = 0; i < 600 && !usable("m_btn_match_speed"); ++i) {
        pass(.1f);
        settle(1);
    }  // the teams come in
    press("m_btn_match_speed");
    playUntil("m_btn", "");
    press("m_btn");
    std::string score = playUntil("mCommentaryBtn", "m_txt_score");
    EXPECT_EQ(shown("mScoreLabel"), score);

    press("mCommentaryBtn");
    picture("match_commentary");
    EXPECT_EQ(shown("mSectionNameTxt"), "前半");
    EXPECT_EQ(flaws(), "");

    press("mNxtPgBtnPi");
    EXPECT_EQ(shown("mSectionNameTxt"), "後半");
    press("mOkBtnPi");
    EXPECT_TRUE(usable("mCommentaryBtn"));
}
