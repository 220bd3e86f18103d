/*
 * Checks a state machine that calls its owner's Init, Proc and Term handlers. After set(), the
 * next proc() ends the old state, then starts and runs the new one. The handlers write to a log
 * that step() clears beforehand.
 */
#include "common/Mode.h"

#include <gtest/gtest.h>

using RORUR::Common::Mode;

namespace {

struct Owner {
    STATES(State, None, A, B, C)
    Mode<State> mode{this};
    std::string log;

protected:
    void A_Init() {
        log += "Ai ";
        if (chain) mode.set(B);
    }
    void A_Proc() { log += "Ap "; }
    void A_Term() {
        log += "At ";
        if (redirect) mode.set(C);
    }
    void B_Init() { log += "Bi "; }
    void B_Proc() {
        log += "Bp ";
        // Setting the current state again causes no restart, so only "Bp" follows.
        mode.set(B);
    }
    // C has no Proc or Term; missing handlers are skipped.
    void C_Init() { log += "Ci "; }

public:
    bool chain = false, redirect = false;
    std::string step() {
        log.clear();
        mode.proc();
        return log;
    }
};

}  // namespace

TEST(Mode, runsHandlersInTheOrderOfTheStates) {
    Owner o;
    EXPECT_EQ(o.step(), "");
    o.mode.set(Owner::A);
    EXPECT_TRUE(o.mode.isState(Owner::A));
    EXPECT_EQ(o.step(), "Ai Ap ");
    EXPECT_EQ(o.step(), "Ap ");
    o.mode.set(Owner::B);
    EXPECT_EQ(o.step(), "At Bi Bp ");
    EXPECT_EQ(o.step(), "Bp ");
    o.mode.term();
    EXPECT_EQ(o.step(), "Bi Bp ");
    EXPECT_EQ(o.mode.getName(2), "B");
    EXPECT_TRUE(o.mode.getName(4).isNone());
}

TEST(Mode, followsChangesMadeInsideHandlers) {
    Owner o;
    o.chain = true;
    o.mode.set(Owner::A);
    // A_Init already chose B, so A ends without its Proc.
    EXPECT_EQ(o.step(), "Ai At Bi Bp ");
    o.chain = false;
    o.log.clear();
    o.mode.init(Owner::A);
    EXPECT_EQ(o.log, "Ai ");
    o.redirect = true;
    o.mode.set(Owner::B);
    // A_Term replaced the waiting B by C, so B never starts.
    EXPECT_EQ(o.step(), "At Ci ");
}
