/*
 * Opens dialogs over a plain screen, presses their buttons and compares the answers, texts and
 * sounds that come out. The arguments carry the message, the costs and a callback; the callbacks
 * write to a shared list or a local log, so a test can see both that an answer came and in which
 * order. The last test holds no answers but lays out long texts on several window shapes and
 * languages and looks for flaws.
 */
#include "model/open/Dialog.h"

#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "engine/Window.h"
#include "framework/Localize.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "tests/Screens.h"
#include "ui/Sound.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using Dialog::Index;

namespace {

// Filled in the order in which dialogs answer. The tests compare the whole list or its size, so
// each of them needs it empty at the start.
std::vector<int> gAnswers;
const Dialog::Closed kAnswered = unbound([](Index index) { gAnswers.push_back(int(index)); });

// The text carries a number one above the enum's value: a sound with value 4 reads "se_sys 5".
String soundOf(se_sys sound) { return Format::text("se_sys {0}", int(sound) + 1); }

}  // namespace

TEST(Dialog, answersOnceWithTheButtonThatClosedIt) {
    // The screen below gives the dialog something to cover. Its reload button shows whether taps
    // are kept from it while the dialog is open and let through again afterwards.
    open(New<Maintainance::Builder>());
    open(Dialog::ArgumentType1("売却します。<BR>よろしいですか？", kAnswered));
    EXPECT_EQ(current(), "Dialog");
    EXPECT_EQ(shown("mMessageTxt"), "売却します。\nよろしいですか？");
    EXPECT_EQ(Sound::PalvoSound::LastPlayed(), soundOf(se_sys::SE_SYSTEM_DIALOG));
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
    // In order: OK on the first dialog gives 0, back on the same type gives 1, back on type 4
    // gives 0, and C, the third of three buttons, gives 2. Back therefore has no fixed number; it
    // depends on the type of dialog.
    EXPECT_EQ(gAnswers, (std::vector{0, 1, 0, 2}));
}

TEST(Dialog, showsWhatThingsCost) {
    using enum Dialog::Resource;
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->coin = 12800;
    info->cp = 300;
    open(New<Maintainance::Builder>());
    // Coins and cp are counted from this info, so it has to be set before the dialogs that show
    // what is owned.
    Context::SetResourceInfo(info);

    // With the check switched on, 500 cp against 300 owned turns red, while 5 rings against 7 stay
    // plain. The 7 comes from the cost itself, the 300 from the resource info. A zero is shown
    // when it is the sole cost but left out among others, and of several costs the first decides
    // what is shown as owned.
    const struct {
        Array<Dialog::Cost> costs;
        const char *required, *owned;
    } cases[] = {
        {{{Coin, 0}}, "[cus icon=icon_coin] 0", "[cus icon=icon_coin] 12,800"},
        {{{CP, 500, 0, true}}, "[cus icon=icon_cp] <color=#ff0000>500</color>", "[cus icon=icon_cp] 300"},
        {{{Ring, 5, 7, true}}, "[cus icon=icon_ring_10010045] 5", "[cus icon=icon_ring_10010045] 7"},
        {{{Coin, 900}, {Ring, 0}, {TicketGacha, 3}}, "[cus icon=icon_coin] 900  [cus icon=icon_ticket] 3",
            "[cus icon=icon_coin] 12,800"},
    };
    for (auto& c : cases) {
        open(Dialog::ArgumentType22("", c.costs, {}));
        EXPECT_EQ(shown("mRequiredValTxt"), c.required);
        EXPECT_EQ(shown("mOwnedValTxt"), c.owned);
        press("back");
    }

    auto paid = Dialog::ArgumentType16("", {Coin, 500}, {});
    // Turns the price into a deduction, so 500 reads as -500.
    paid->isCostNum = true;
    open(paid);
    EXPECT_EQ(shown("mRequiredValTxt"), "[cus icon=icon_coin] -500");

    press("back");
    // A dialog without costs, opened right after one with a cost, must not show the heading of the
    // one before.
    open(Dialog::ArgumentType1(""));
    EXPECT_EQ(shown("mRequiredTtlTxt"), "");
}

TEST(Dialog, hasAsManyButtonsAsItsCallerLikes) {
    open(New<Maintainance::Builder>());
    for (const char* answer : {"C", "Stop", "back"}) {
        auto dialog = New<DialogFlexible::Argument>();
        dialog->msg = "Which?";
        // B is shown switched off but keeps its place in the count, so C answers 2 and not 1.
        dialog->buttons = {{"A"}, {"B", true, false}, {"C"}};
        dialog->close_button = {"Stop"};
        dialog->closed = unbound([](int index) { gAnswers.push_back(index); });
        open(dialog);
        EXPECT_FALSE(usable("B"));
        press(answer);
        EXPECT_EQ(current(), "Maintainance");
    }
    // The close button and the back key both answer -1, which cannot be mistaken for an index into
    // the buttons.
    EXPECT_EQ(gAnswers, (std::vector{2, -1, -1}));
}

TEST(Dialog, congratulatesAndGoesOn) {
    open(New<Maintainance::Builder>());
    auto dialog = New<DialogAnime::Builder>();
    dialog->mBacePt = 1500;
    dialog->mNextDialog = unbound([] { gAnswers.push_back(1); });
    open(dialog);
    EXPECT_EQ(shown("mPtText"), "1,500 pt達成！");
    settle(60);
    EXPECT_EQ(Sound::PalvoSound::LastPlayed(), soundOf(se_sys::SE_SYSTEM_ITEM_GET));
    // The animation has run and its sound has played, yet the next step waits until the player
    // closes the dialog.
    EXPECT_TRUE(gAnswers.empty());
    press("mBkBtnObj");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(gAnswers.size(), 1);
}

TEST(Dialog, aNoticeLeadsOnOrCloses) {
    open(New<Maintainance::Builder>());
    std::string log;
    auto notice = New<NoticeDialog::Builder>();
    notice->mNoticeDialog = New<HttpRequest::SSvNoticeDialog>();
    notice->mNoticeDialog->img_name = "nobody's";
    notice->mNoticeDialog->dest_type = 5;
    notice->mNoticeDialog->dest_button_msg = "See it";
    notice->mOnCloseClickedCb = unbound([&] { log += "closed "; });
    open(notice);
    picture("notice");
    press("See it");
    // Without a callback for the next scene, the main button does the same as closing.
    EXPECT_EQ(log, "closed ") << "it leads nowhere";

    // The same notice is opened again, now with somewhere to go. Its main button then runs this
    // callback and not the one for closing.
    notice->mOnOkClickedNextSceneCb = unbound([&] { log += "led on "; });
    open(notice);
    press("mOkBtnPi");
    EXPECT_EQ(log, "closed led on ");

    // The notice is still open after leading on, since the callback here just writes to the log.
    // Closing it therefore adds one more entry.
    press("mCloseBtnPi");
    EXPECT_EQ(log, "closed led on closed ");
    EXPECT_EQ(current(), "Maintainance");
}

TEST(Dialog, looksCleanWhateverItHolds) {
    open(New<Maintainance::Builder>());
    const struct {
        int width, height, language;
    } phones[] = {
        {750, 1334, Base::Localize::Japanese},
        {360, 780, Base::Localize::English},
        {1334, 750, Base::Localize::TraditionalChinese},
    };
    for (auto& phone : phones) {
        engine::Window::openUnseen(phone.width, phone.height);
        // The language has to be set before the message is fetched and the dialogs are built,
        // because T gives the text as it stands in the current language. This is why the arguments
        // are made anew for each phone.
        Base::Localize::Manager::SetLanguage(phone.language);

        const String message = T("common_connect_unavailable");
        const String name = "Christopher Wellington-Fitzgerald";
        // Seven and eight digits with separators, to strain the width of the cost rows.
        const Dialog::Cost cost{Dialog::Resource::Coin, 1'234'567, 98'765'432, true}, ticket{Dialog::Resource::TicketGacha, 300};
        const Dialog::ArgumentRef all[] = {
            Dialog::ArgumentType0(message, {}, Dialog::OK()),
            Dialog::ArgumentType2("", {name, name, name, name}, {}),
            Dialog::ArgumentType6(message, {}, {message, message}),
            Dialog::ArgumentType7(message, cost, {}, {message}),
            Dialog::ArgumentType10(message, {}, {name, name, name}),
            Dialog::ArgumentType11({}, {name, message, "A", "B"}),
            Dialog::ArgumentType18(name, message, {}),
            Dialog::ArgumentType20(message + message + message + message + message),
            Dialog::ArgumentType22(message, {cost, ticket, ticket, ticket}, {}),
        };

        for (auto& dialog : all) {
            open(dialog);
            // An empty text means no flaws. The type and width tell which of the combinations
            // failed.
            EXPECT_EQ(flaws(), "") << dialog->type << " " << phone.width;
            press("back");
        }
    }
}
