/*
 * Tests the two ways of asking for an age, one by lists and one by typing, and the trip to the
 * offer wall and back. A small shop is opened beneath each window, since the window's result goes
 * to the scene below it. The shop leaves that result in gResult, where the test reads it.
 */
#include "model/open/Shop.h"

#include "common/Digest.h"
#include "engine/Format.h"
#include "engine/Settings.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Base.h"
#include "shell/PellaWeb.h"
#include "shell/Webview.h"
#include "shell/login/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;

namespace {

std::string gResult;

// A shop that only notes what it is told.
struct Shop : RORUR::Scene::Base {
    void ReceiveResult(const String&, const String&, const Box& result) override {
        auto date = result.get<AgeVerification::Result>();
        // A result without a date becomes "nothing", which keeps it apart from the empty string
        // that means no result came at all.
        gResult = date ? std::string(Format::text("{0}/{1}/{2}", date->year, date->month, date->day)) : "nothing";
    }
};
SCENE_CLASS(kShop) = {"TestShop", []() -> Ref<RORUR::Scene::Base> { return New<Shop>(); }};
struct ShopBuilder : Page<"TestShop"> {};

void openWindow(int year, int month) {
    auto builder = New<AgeVerificationWindow::Builder>();
    builder->year = year;
    builder->month = month;
    open(builder);
}

TEST(Purchase, asksForTheMonthOfBirth) {
    open(New<ShopBuilder>());
    openWindow(1985, 7);
    EXPECT_EQ(shown("mDropDownYear"), "1985年");

    press("mDropDownMonth");
    // Rows count from 0, so row 10 is November and the result is 1985/11/1. The day is 1 because
    // only year and month are asked for here.
    press("mToggle", 10);
    press("OK");
    EXPECT_EQ(gResult, "1985/11/1");

    // Both values lie outside the lists: the year 2030 comes down to 2018, and month 0 goes up to
    // 1.
    openWindow(2030, 0);
    press("OK");
    EXPECT_EQ(gResult, "2018/1/1") << "the nearest that can be chosen";
    openWindow(0, 1);
    EXPECT_EQ(shown("mDropDownYear"), "1900年");

    gResult = "";
    press("back");
    EXPECT_EQ(gResult, "");
    EXPECT_EQ(current(), "TestShop");
}

TEST(Purchase, takesOnlyADateThatIsTyped) {
    open(New<ShopBuilder>());
    open(New<AgeVerification::Args>());
    type("_inputYear", "19a0");
    press("OK");
    EXPECT_EQ(current(), "AgeVerification");
    type("_inputYear", "1990");
    type("_inputMonth", "");
    press("OK");
    EXPECT_EQ(current(), "AgeVerification");
    type("_inputMonth", "5");
    type("_inputDay", "3");
    press("OK");
    EXPECT_EQ(gResult, "1990/5/3");
}

TEST(Purchase, offersOpenInTheBrowserAndTheShopIsBack) {
    boot();
    logIn();
    Phone phone;
    Settings::Set("pellaweb_media_id", "7");
    Settings::Set("pellaweb_secret_key", "secret");
    String wall = Palvo::Base::ConstUrl::s_PELLAWEB_URL = String(server().pages()).replace("http:", "https:") + "offers/";
    open(New<ShopBuilder>());
    open(New<PellaWeb::Builder>());
    String account = RORUR::Login::Manager::Account();
    // The digest runs over the account, the 2 that is also sent as pf, and the key set above, in
    // this order.
    String signature = digest::toHex(digest::sha256(account + "2secret"));
    EXPECT_EQ(Webview::address(), wall + "offer?user_id=" + account + "&m_id=7&pf=2&crypt=" + signature);

    PellaWebExtentions::OnMsgRevCallback("webview://other.example/?" + wall + "adredirect");
    press("mLinkBtn(Clone)");
    EXPECT_EQ(phone.taken(), std::string("open=" + wall + "adredirect?id=1 "));
    press("mButtomBtnPi");
    EXPECT_EQ(current(), "TestShop");
}

}  // namespace
