/*
 * Plays the way from launch to the home screen against the test server, with its windows for
 * consent, failures and purchases. start() brings the app to GameStart, reach() answers the
 * windows up to a given screen and returns their names, and enter() taps the title and goes on
 * home. The tests compare those names and count calls with sent(). Failures and answers are queued
 * on the server before the step that makes the call.
 */
#include "model/open/Start.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Prefs.h"
#include "engine/Settings.h"
#include "engine/T.h"
#include "engine/ui/Probe.h"
#include "engine/ui/Selectable.h"
#include "model/Context.h"
#include "shell/connection/Busy.h"
#include "shell/iap/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

// Boots when no screen is there yet. A second start in the same test goes back to GameStart within
// the running app, so the counts of sent() go on from the first.
void start() {
    if (current().empty()) {
        server();
        boot();
    }
    New<GameStart::Builder>()->ChangeSceneNoReturn();
    while (current() != "GameStart") settle(1);
}

// Waits for the screen, says yes to every window on the way, and tells which those were. What the servers take is none of
// the game's time.
std::string reach(const std::string& screen) {
    constexpr double kPatience = 120;  // seconds of game time
    std::string windows;
    // The screen waited for is left unanswered: reach("Dialog") stops in front of the dialog, and
    // the next reach() begins with it.
    for (double end = Clock::unscaledTime() + kPatience; current() != screen && !(screen == "HomeTop" && isHome());) {
        std::string window = current();
        if (Clock::unscaledTime() > end) throw std::runtime_error("waited for " + screen + " in vain, on " + window);

        if (Palvo::Connection::isBusy() && window != "Dialog") {  // the busy sign stays under a failure's dialog
            // Ten thousand rounds of waiting use up one second of the 120.
            pass(1e-4f);
        } else if (window == "Legal" || window == "Optout" || window == "Dialog") {
            if (window == "Legal") press("mAgreeAllTgl");
            // The flag serves as the index for press(): a dialog with two buttons gets the second,
            // index 1, and everything else index 0.
            bool hasWayOut = window == "Dialog" && !shown("mBtns", 1).empty();  // which is on the left
            press(window == "Legal" ? "mPiAgreeButton" : window == "Optout" ? "PiOkBtn" : "mBtns", hasWayOut);
            windows += window + " ";
        } else {
            settle(1);
        }
    }
    settle();
    return windows;
}

std::string enter() {
    press("btnGameStart");
    return reach("HomeTop");
}

// Counts by the beginning of the call. The ".do" matters: "Login.do" doesn't count "LoginApp.do"
// too.
int sent(const std::string& call) {
    int count = 0;
    for (auto& one : server().calls()) count += one.starts_with(call);
    return count;
}

TEST(Start, leadsHomeAndAsksAndDownloadsOnlyOnce) {
    start();
    EXPECT_EQ(reach("Title"), "Legal Optout ");
    EXPECT_EQ(enter(), "");
    EXPECT_EQ(sent("RegistAccount.do"), 1);
    EXPECT_EQ(sent("GetBaseData.do"), 5);

    start();
    EXPECT_EQ(reach("Title"), "");
    EXPECT_EQ(enter(), "");
    // These are totals over both starts: registration stays at 1 and GetBaseData.do at 5, so the
    // second start repeated neither.
    EXPECT_EQ(sent("CheckAccountDelete.do"), 1);
    EXPECT_EQ(sent("RegistAccount.do"), 1);
    EXPECT_EQ(sent("GetBaseData.do"), 5);
    EXPECT_EQ(sent("LoginApp.do"), 2);
}

TEST(Start, tellsWhatBecameOfAPurchaseThatWasLeftOpen) {
    using namespace RORUR::InAppPurchase;
    start();
    reach("Title");
    Manager::Instance()->PurchaseAbortedCallback(nullptr, PURCHASE_START_RESULT::DEFERRED);
    settle();
    EXPECT_EQ(shown("mMessageTxt"), T("iap_abort_deferred").view());
    press("OK");
    EXPECT_EQ(enter(), "");
}

// Each dead call costs one dialog, which reach() answers with the second button if there is one,
// and the start goes on from there.
TEST(Start, goesOnWhereverTheNetworkWasCut) {
    start();
    reach("Optout");
    server().next("common/GetUrl.do", "dead");
    EXPECT_EQ(reach("Title"), "Optout Dialog ");
    for (auto call : {"RegistAccount.do", "Login.do", "GetBaseData.do"}) server().next(call, "dead");
    EXPECT_EQ(enter(), "Dialog Dialog Dialog ");

    start();
    reach("Title");
    for (auto call : {"CheckAccountDelete.do", "LoginApp.do"}) server().next(call, "dead");
    EXPECT_EQ(enter(), "Dialog Dialog ");
}

TEST(Start, returnsToTheTitleWithoutWhatTheGameNeeds) {
    for (std::string call : {"GetBaseData.do", "LoginApp.do", "CheckAccountDelete.do"}) {
        start();
        reach("Title");
        server().next(call, "dead");
        press("btnGameStart");
        reach("Dialog");
        press("Cancel");
        // Giving up GetBaseData.do brings a second dialog before the title; the other two calls
        // lead there at once.
        if (call == "GetBaseData.do") {
            reach("Dialog");
            press("OK");
        }
        EXPECT_EQ(current(), "Title") << call;
        EXPECT_EQ(enter(), "") << call;
    }
}

TEST(Start, readsTheListOfFilesAgainAfterTheTap) {
    start();
    reach("Optout");
    // The ten errors bring no dialog before the title. The tap then shows one, its answer leads
    // back to the title, and the next tap gets home.
    for (int i = 0; i < 2 * 5; ++i) server().next("ab_list.txt", "error");
    EXPECT_EQ(reach("Title"), "Optout ");
    press("btnGameStart");
    reach("Dialog");
    EXPECT_EQ(reach("Title"), "Dialog ");
    EXPECT_EQ(enter(), "");
}

TEST(Start, knowsOfDeletedAccounts) {
    start();
    reach("Title");
    enter();
    start();
    reach("Title");
    answer("CheckAccountDelete", R"({"del_status":1,"dialog_msg":"It waits."})");
    press("btnGameStart");
    reach("Dialog");
    press("Close");
    EXPECT_EQ(current(), "Title");

    std::string photo = files::dataFolder() + "/RorizIrodi/dat_5/shot.png";
    files::write(photo, "of a person");
    // Status 1 led back to the title; status 2 clears the local files and starts over, with
    // consent and a second registration.
    answer("CheckAccountDelete", R"({"del_status":2,"dialog_msg":"It is gone."})");
    press("btnGameStart");
    EXPECT_EQ(reach("GameStart"), "Dialog ");
    EXPECT_FALSE(files::exists(photo));
    EXPECT_EQ(reach("Title"), "Legal Optout ");
    EXPECT_EQ(enter(), "");
    EXPECT_EQ(sent("RegistAccount.do"), 2);
}

struct FrenchPhone : Phone {
    String locale() override { return "fr_FR"; }
};

TEST(Consent, nobodyFollowsThoseWhoAreTooYoung) {
    // Years of 366 days are no shorter than six calendar years, so a child of 10 is at least 16
    // afterwards. The ll keeps the product, 189,734,400,000 ms, from overflowing an int.
    constexpr int64_t kNow = 1'600'000'000'000, kSixYears = 6 * 366ll * 24 * 3600 * 1000;
    FrenchPhone phone;
    Clock::setByHand(kNow);
    start();
    reach("Agegate");
    EXPECT_FALSE(usable("mBtnOK"));
    press("mDropDown");
    press("10");
    // Calls the handler directly, so that the stored age is checked before settle() lets the
    // window go on.
    engine::Probe::find("mBtnOK")->GetComponent<Button>()->onClick();
    EXPECT_EQ(Prefs::GetInt("gdprUserInputAge"), 10) << "even if the game ends before the window has gone";
    EXPECT_EQ(reach("Title"), "Legal Dialog ") << "of what he can't use";
    EXPECT_TRUE(Palvo::Context::IsGDPRRestriction());
    EXPECT_EQ(phone.taken(), "");

    Clock::setByHand(kNow + kSixYears);
    start();
    EXPECT_EQ(reach("Title"), "Optout ");
    EXPECT_FALSE(Palvo::Context::IsGDPRRestriction());
    EXPECT_NE(phone.taken().find("activate"), std::string::npos);
}

TEST(Consent, withoutItsServiceThePagesOfTheAppServe) {
    server();
    Settings::Set("consent.root", "https://127.0.0.1:1/");
    start();
    EXPECT_EQ(reach("Title"), "Legal Optout ");
    EXPECT_EQ(Palvo::Context::mGDPRTermsOfUseURL, "GDPR/en/TermsofUse.htm");
}

TEST(Start, asksForAgreementInJapanAfterTheTap) {
    // Has to be set before start() boots the app.
    Settings::Set("destination", "JAPAN");
    start();
    while (shown("m_logo_list", 1).empty()) pass(.1f);  // the prompt over the warning
    press("m_btn_skip");
    EXPECT_EQ(reach("Title"), "");

    press("btnGameStart");
    reach("AgreementConfirmWindow");
    press("m_btn_disagree");
    EXPECT_EQ(reach("Title"), "Dialog ");

    press("btnGameStart");
    reach("AgreementConfirmWindow");
    press("m_btn_agree");
    EXPECT_EQ(reach("HomeTop"), "");

    // Replaces the version agreed to a moment ago, so that the next tap has to ask again.
    Prefs::SetString("agreed_agreement_version", "0.9");
    New<Title::Builder>()->ChangeSceneNoReturn();
    reach("Title");
    press("btnGameStart");
    EXPECT_EQ(reach("AgreementConfirmWindow"), "Dialog ") << "the terms have changed";
}

}  // namespace
