#include "model/open/Dialog.h"

#include "api/Prize.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "tests/Screens.h"
#include "ui/Sound.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using Dialog::Index;

namespace {

std::vector<int> gAnswers;
const Dialog::Closed kAnswered = unbound([](Index index) { gAnswers.push_back(int(index)); });

}  // namespace

TEST(Dialog, answersOnceWithTheButtonThatClosedIt) {
    open(New<Maintainance::Builder>());
    open(Dialog::ArgumentType1("売却します。<BR>よろしいですか？", kAnswered));
    EXPECT_EQ(current(), "Dialog");
    EXPECT_EQ(shown("mMessageTxt"), "売却します。\nよろしいですか？");
    EXPECT_EQ(Sound::lastSystemCue(), 8);
    EXPECT_FALSE(usable("m_btn_reload_pi"));
    press("OK");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_TRUE(usable("m_btn_reload_pi"));

    open(Dialog::ArgumentType1("", kAnswered));
    press("back");
    open(Dialog::ArgumentType4("", kAnswered));
    press("back");
    open(Dialog::ArgumentType10("", kAnswered, {"A", "B", "C"}));
    press("C");
    open(Dialog::ArgumentType1("", kAnswered));
    Dialog::AutoTapSet();
    Dialog::AutoTapSet();
    settle();
    Dialog::AutoTapSet();
    EXPECT_EQ(gAnswers, (std::vector{0, 1, 0, 2, 0}));
}

TEST(Dialog, showsWhatThingsCost) {
    using enum Dialog::Resource;
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->coin = 12800;
    info->cp = 300;
    open(New<Maintainance::Builder>());
    Context::SetResourceInfo(info);
    const struct { Array<Dialog::Cost> costs; const char *required, *owned; } cases[] = {
        {{{Coin, 0}}, "[cus icon=icon_coin] 0", "[cus icon=icon_coin] 12,800"},
        {{{CP, 500, 0, true}}, "[cus icon=icon_cp] <color=#ff0000>500</color>", "[cus icon=icon_cp] 300"},
        {{{Ring, 5, 7, true}}, "[cus icon=icon_ring_10010045] 5", "[cus icon=icon_ring_10010045] 7"},
        {{{Coin, 900}, {Ring, 0}, {TicketGacha, 3}}, "[cus icon=icon_coin] 900  [cus icon=icon_ticket] 3", "[cus icon=icon_coin] 12,800"},
    };
    for (auto& c : cases) {
        open(Dialog::ArgumentType22("", c.costs, {}));
        EXPECT_EQ(shown("mRequiredValTxt"), c.required);
        EXPECT_EQ(shown("mOwnedValTxt"), c.owned);
        press("back");
    }
    auto paid = Dialog::ArgumentType16("", {Coin, 500}, {});
    paid->isCostNum = true;
    open(paid);
    EXPECT_EQ(shown("mRequiredValTxt"), "[cus icon=icon_coin] -500");
    press("back");
    open(Dialog::ArgumentType1("", {}));
    EXPECT_EQ(shown("mRequiredTtlTxt"), "");
}

TEST(Dialog, hasAsManyButtonsAsItsCallerLikes) {
    open(New<Maintainance::Builder>());
    for (const char* answer : {"C", "Stop", "back"}) {
        auto dialog = New<DialogFlexible::Argument>();
        dialog->msg = "Which?";
        dialog->buttons = {{"A"}, {"B", true, false}, {"C"}};
        dialog->close_button = {"Stop"};
        dialog->closed = unbound([](int index) { gAnswers.push_back(index); });
        open(dialog);
        EXPECT_FALSE(usable("B"));
        press(answer);
        EXPECT_EQ(current(), "Maintainance");
    }
    EXPECT_EQ(gAnswers, (std::vector{2, -1, -1}));
}

TEST(Dialog, congratulatesAndGoesOn) {
    open(New<Maintainance::Builder>());
    auto dialog = New<DialogAnime::Builder>();
    dialog->mBacePt = 1500;
    dialog->mNextDialog = unbound([] { gAnswers.push_back(1); });
    open(dialog);
    EXPECT_EQ(shown("mPtText"), "1,500pt 達成！");
    settle(60);
    EXPECT_EQ(Sound::lastSystemCue(), 13);
    EXPECT_TRUE(gAnswers.empty());
    press("mBkBtnObj");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(gAnswers.size(), 1);
}
