#pragma once

#include "api/Club.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "engine/T.h"
#include "model/AutoScheduling.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Squad.h"
#include "shell/login/Manager.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

// What the tests of the events that are played stage by stage share.

// An event measures its opponents by the club as it first enters; this one has grown far beyond them since.
inline void outgrow(sandbox::World& world) {
    sandbox::strengthen(world.career(), world.master(), 300);
    world.career().resource->sche_en = 900;
}

// Opens the home screen, with the files that a match needs.
inline void openHomeWithFiles(const std::function<void(sandbox::World&)>& prepare) {
    boot();
    openBundles();
    logIn();
    RORUR::Login::Manager::LoadBaseData([](bool) {});
    settle();
    openHome(prepare);
}

inline bool reaches(std::string_view screen, int seconds = 60) {
    for (int i = 0; i < seconds * 6 && current() != screen; ++i) settle(10);
    return current() == screen;
}

// Gives the reason why the run has stopped.
inline Palvo::AutoScheduling::REASON runToEnd(int seconds) {
    using namespace Palvo::AutoScheduling;
    static REASON reason;
    reason = REASON::UNKNOWN;
    onDisabling += [](REASON why) { reason = why; };
    for (int i = 0; i < seconds && GetAutoStatus() != AutoStatus::DISABLE; ++i) settle(60);
    return reason;
}

// Goes from the screen before the match to its result, without watching it.
inline void playUnwatched() {
    ASSERT_TRUE(reaches("MatchTop")) << current();
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view").view());
    ASSERT_TRUE(reaches("MatchResult", 200)) << current();
}
