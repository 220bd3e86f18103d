/*
 * Takes a new club through its first match with the lessons on, then out into the flat view, where
 * the chapter has to end. The server's skits and the chapter are set before LoginDone(), which
 * starts the way to the match.
 */
#include "model/Tutorial.h"

#include "api/Skit.h"
#include "api/Tutorial.h"
#include "match/hud/PausePanel.h"
#include "sandbox/server/rules/Skits.h"
#include "shell/BackgroundDownload.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/match/director/Showcase.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::Base::Tutorial::Manager;

TEST(Directors, teachTheFirstMatchAndLeaveIt) {
    // The match is chosen for a newcomer's club. For any other, the server searches longer than a call may take.
    setenv("PALVO_NEW_CLUB", "small", 1);
    logInForAMatch();
    Skits skits;
    server().visit([&](sandbox::World& world) {
        ask(world, Palvo::HttpRequest::Tutorial::TutorialV3ChoiceRecordRequest({1, 1}));
        skits = sandbox::tutorialSkits(world);
    });
    SetSkits(skits);
    SetChapter(Match_Auto);
    FirstDownloadController::StartFirstDownload();
    LoginDone();
    // A lesson may hold the match before it can be paused, so either state shows that it is on.
    auto isOn = [] { return director() && (director()->IsPauseExecable() || director()->m_is_pause_tutorial); };
    for (int frame = 0; frame < 3000 && !isOn(); ++frame) settle(1);
    ASSERT_EQ(current(), "FootballMatch");
    EXPECT_FALSE(BackgroundDownload::Instance());

    int stories = 0;
    auto lesson = [&](const char* button, int afterStories) {
        return playUntil([&] {
            if (current() == "Overlay") {
                settle();
                press("btnText");
                // A press may merely turn to the next text, so a story counts once its overlay has
                // closed.
                stories += current() != "Overlay";
            }
            // The number must match exactly: with one story too many the wait runs out and the
            // lesson fails. The second lesson expects 4, three more than the first.
            return stories == afterStories && director()->m_is_pause_tutorial && usable(button);
        });
    };
    ASSERT_TRUE(lesson("m_btn_match_speed", 1));

    press("m_btn_match_speed");
    EXPECT_TRUE(director()->m_is_pause_tutorial) << "until the speed is the highest";
    press("m_btn_match_speed");
    ASSERT_TRUE(lesson("m_btn_pause", 4));
    EXPECT_GT(director()->m_next_zevori_index, 0) << "the highlight comes before";

    press("m_btn_pause");
    press("m_btn_exit");
    EXPECT_EQ(current(), "FootballMatch2D");
    // Leaving in the middle of the match must not leave the user stuck in the chapter.
    EXPECT_TRUE(playUntil([] { return !IsTutorialChapter(Match_Auto); }));
}
