/*
 * Checks that queued work is spread over frames by the time it takes. Without a manager a request
 * runs at once; with one it waits for the loop, and a slow piece ends that frame's share.
 */
#include "framework/InstanciateAsync.h"

#include "engine/Clock.h"
#include "engine/Loop.h"
#include "engine/Node.h"

#include <gtest/gtest.h>

TEST(InstanciateAsync, makesAFewEachFrame) {
    std::string made;
    Clock::setByHand(0);
    auto ask = [&](char name, float seconds) {
        InstanciateAsyncManager::InstanciateRequest(unbound([&made, name, seconds] {
            made += name;
            engine::advanceClocks(seconds);  // while it is made
        }));
    };
    ask('0', 0);
    EXPECT_EQ(made, "0");  // nobody to do it later

    Node* host = Node::Create("host");
    InstanciateAsyncManager::CreateInstance(*host);
    for (char name : {'a', 'b', 'c'}) ask(name, 0);
    for (char name : {'d', 'e'}) ask(name, .02f);
    EXPECT_EQ(made, "0");

    engine::Loop::frame(.01f);
    // The first three take no time and d takes .02 seconds, so e has to wait.
    EXPECT_EQ(made, "0abcd");
    for (int i = 0; i < 5; ++i) engine::Loop::frame(.1f);  // slow ones are spared
    EXPECT_EQ(made, "0abcd");
    EXPECT_FALSE(InstanciateAsyncManager::IsInstanciateAllEnded());

    // The sixth slow frame makes one anyway, so a game that stays slow still gets through its
    // queue.
    engine::Loop::frame(.1f);
    EXPECT_EQ(made, "0abcde");
    EXPECT_TRUE(InstanciateAsyncManager::IsInstanciateAllEnded());
}
