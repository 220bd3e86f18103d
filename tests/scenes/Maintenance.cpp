/*
 * Walks through two screens by key and button presses, comparing the name of the current screen
 * after each. A canned error reply keeps the first screen open against the back key; the second
 * reports its answers through callbacks, collected in one string.
 */
#include "model/open/Start.h"

#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

TEST(Maintenance, lastsUntilTheServerIsBack) {
    boot();
    logIn();
    answer("common/GetUrl", R"({"res_code":-4})");
    open(New<Maintainance::Builder>());
    press("back");
    EXPECT_EQ(current(), "Maintainance");
    press("m_btn_reload_pi");
    EXPECT_EQ(current(), "Title");
}

TEST(AgreementWindow, takesTheWayBackForANo) {
    std::string answers;
    auto builder = New<AgreementConfirmWindow::Builder>();
    builder->btn_agree = unbound([&] { answers += "yes "; });
    builder->btn_disagree = unbound([&] { answers += "no "; });
    // Back has to count as a no, so the three ways out yield "no no yes ". The same builder, with
    // its callbacks, serves each round.
    for (const char* way : {"back", "m_btn_disagree", "m_btn_agree"}) {
        open(builder);
        press(way);
        EXPECT_EQ(current(), "TestStart");
    }
    EXPECT_EQ(answers, "no no yes ");
}

}  // namespace
