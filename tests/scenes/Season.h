/*
 * Brings a career to a chosen week on the server and then taps through to the screen a test starts
 * from. homeAt and secondHomeAt prepare the world before home opens, and nextGame and playMatch go
 * on from there. passUntil stops only at exactly the given year and week, so these must not lie
 * behind the career's present date.
 */
#pragma once

#include "api/ByMode.h"
#include "engine/T.h"
#include "model/Context.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

// What the tests of both careers' seasons share.

inline void passUntil(sandbox::World& world, sandbox::Career& career, int year, int week) {
    while (career.club->year != year || career.week != week) nextWeek(career, world.master());
    // Drops the stories that came due in the weeks passed over, so that they don't all open at
    // home.
    career.drama_play_phases.clear();
}

// Reads stories and notices, and goes on from results, until this screen is in control.
inline void goOnTo(std::string_view screen) {
    for (int steps = 0; steps < 60 && current() != screen; ++steps) {
        // The first usable button is pressed and then the search starts anew, so the order decides
        // when several are on screen: stories are skipped before they are read on.
        for (const char* button :
            {"btnSkip", "btnText", "OK", "mCloseBtnPi", "mNextBtnPi", "mNextBtn", "mNextButtonPi", "mNextButtonObj"})
            if ((button[0] != 'm' || exists(button)) && usable(button)) {
                press(button);
                break;
            }
        settle(45);
    }
    // ASSERT leaves only this function. The test that called it runs on with the failure noted.
    ASSERT_EQ(current(), screen);
}

inline void homeAt(int year, int week) {
    openHome([=](sandbox::World& world) {
        passUntil(world, world.career(), year, week);
        if (week > 0) world.career().club->league_rank = 1;
    });
    goOnTo("HomeTop");
}

inline void secondHomeAt(int week) {
    openHome([=](sandbox::World& world) {
        passUntil(world, world.career(), 2, 10);
        // The tutorial counts as finished at 0, which lets the second career open at home.
        secondCareer(world).tutorial_seq = 0;
        sandbox::Career& second = world.career(sandbox::Mode::Second);
        second.guides_seen = world.career().guides_seen.copy();
        second.sponsor_year = 1;
        second.resource->coin = 1'000'000;
        passUntil(world, second, 1, week);
    });
    goOnTo("HomeTop");
    press("mBtnModeChange");
    settle(90);
    ASSERT_FALSE(Palvo::GameMode::isMainCareer());
}

inline void nextGame(std::string_view screen) {
    settle(60);
    press("mCalendarIcon");
    picture("calendar-" + std::string(screen));
    // The calendar has a large or a small button for the next game, and only one has to be usable.
    press(usable("mNextGameBtn") ? "mNextGameBtn" : "mSmallNextGameBtn");
    settle(240);  // a line-up first tells what is active, over its players
    ASSERT_EQ(current(), screen);
    EXPECT_EQ(flaws(), "");
}

inline void playMatch() {
    openBundles();
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 400 && current() != "MatchResult"; ++i) settle(20);
    settle(60);
}

inline int dueAction() { return Palvo::Context::GetClubInfo()->sche_action_type; }
