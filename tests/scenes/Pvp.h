/*
 * Bundles taps, waits and checks into the steps of a match against another user. A test calls
 * begin first, as it opens home and prepares the bundles. seeMatch needs PvPMatchTop in front and
 * ends on PvPMatchResult, which leaveResult then leaves.
 */
#pragma once

#include "engine/T.h"
#include "framework/ui/Manager.h"
#include "sandbox/server/World.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

// What the tests of matches against other users share: the arena, rooms and the championship.

inline void begin(const std::function<void(sandbox::World&)>& prepare = {}) {
    openHome(prepare);
    openBundles();
}

inline void expect(std::string_view screen) {
    settle();
    picture("pvp-" + std::string(screen));
    EXPECT_EQ(current(), screen);
    EXPECT_EQ(flaws(), "") << screen;
}

inline int sent(std::string_view start) {
    // Compares only the beginning of a call, so "PvPTop" counts every call that starts this way,
    // whatever follows it.
    return int(std::ranges::count_if(server().calls(), [start](auto& call) { return call.starts_with(start); }));
}

inline void advance(double seconds) {
    server().visit([seconds](sandbox::World& world) { world.advance(seconds); });
}

inline void seeMatch() {
    expect("PvPMatchTop");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    for (int i = 0; i < 300 && current() != "PvPMatchResult"; ++i) {
        if (exists("m_btn") && usable("m_btn")) press("m_btn");  // after a shoot-out
        settle(20);
    }
    settle(60);
    expect("PvPMatchResult");
}

inline void leaveResult() {
    press("mNextBtnPi");
    // Some matches put their details between the result and the next screen.
    if (current() == "MatchDetail") press("mNextBtnPi");
}

inline void hearStory(std::string_view effect) {
    for (int i = 0; i < 10 && current() != effect; ++i) press("btnText");
    expect(effect);
    press("mBkBtnGo");
    // Part of the way back may lead through a story, which goes on by its text and not by the back
    // button.
    for (int i = 0; i < 10 && !current().starts_with("MatchPvP"); ++i) press(current() == "Drama" ? "btnText" : "back");
}
