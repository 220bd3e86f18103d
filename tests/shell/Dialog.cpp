#include "model/open/Dialog.h"

#include "model/open/Start.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using Dialog::Index;

TEST(Dialog, answersOnceWithTheButtonThatClosedIt) {
    std::vector<int> answers;
    auto answered = unbound([&](Index index) { answers.push_back(int(index)); });
    open(New<Maintainance::Builder>());
    open(Dialog::ArgumentType1("売却します。<BR>よろしいですか？", answered));
    EXPECT_EQ(current(), "Dialog");
    EXPECT_EQ(shown("mMessageTxt"), "売却します。\nよろしいですか？");
    EXPECT_FALSE(usable("m_btn_reload_pi"));
    press("OK");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_TRUE(usable("m_btn_reload_pi"));

    open(Dialog::ArgumentType1("", answered));
    press("back");
    open(Dialog::ArgumentType4("", answered));
    press("back");
    open(Dialog::ArgumentType10("", answered, {"A", "B", "C"}));
    press("C");
    EXPECT_EQ(answers, (std::vector{0, 1, 0, 2}));
}
