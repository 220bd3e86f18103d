/*
 * Drives the account screens as a player would: setting a password for the transfer, taking the
 * account over by ID or another service, and deleting it. Every test boots and logs in first, then
 * presses named widgets and reads the texts they show. Phone stands in for the device's login
 * dialogs, and answer supplies what the server returns.
 */
#include "model/open/Options.h"

#include "engine/Prefs.h"
#include "framework/ConstUrl.h"
#include "shell/login/Manager.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using RORUR::Login::Manager;

namespace {

void openSetting() {
    open(New<AccountTakeoverSetting::Builder>());
    press("OK");  // what does not move with an account
}

// The message is read before OK is pressed, since that press closes it and leaves the screen ready
// for the next password.
std::string answerTo(const char* password) {
    type("mPassInputField", password);
    press("mDecideButton");
    std::string answer = shown("mMessageTxt");
    press("OK");
    return answer;
}

TEST(Account, movesByIdAndPassword) {
    boot();
    logIn();
    openSetting();
    EXPECT_FALSE(usable("mDecideButton"));

    // The lengths 3 and 17 lie just outside what the message allows, or well below it. The next
    // two have a permitted length and fail for a space and for a full-width letter.
    EXPECT_EQ(answerTo("abc"), "パスワードは8～16文字で入力してください。");
    EXPECT_EQ(answerTo("abcdefgh12345678x"), "パスワードは8～16文字で入力してください。");
    EXPECT_EQ(answerTo("ab cdefghi"), "パスワードには半角英数字だけを使えます。");
    EXPECT_EQ(answerTo("ａbcdefghi"), "パスワードには半角英数字だけを使えます。");
    EXPECT_EQ(answerTo("Secret1234"), "引き継ぎパスワードを設定しました。");
    EXPECT_EQ(current(), "TestStart");

    openSetting();
    // Ten stars, as many as Secret1234 has characters; the password itself is not shown again.
    EXPECT_EQ(shown("mPassInputField"), "**********");
    EXPECT_FALSE(usable("mDecideButton"));
    EXPECT_FALSE(usable("mFbButton")) << "not on this device";
    press("back");

    // Both are copied before SaveAccountData overwrites the login, so the check after the takeover
    // can tell that the old account really came back.
    String account = Manager::Account();
    String id = Manager::TransferId();
    Manager::SaveAccountData("another", "x", "y");
    // Set beforehand so that its absence below shows that a successful takeover removes the key.
    Prefs::SetInt("PASSWORD_COUNT", 10);

    open(New<AccountTakeover::Builder>());
    press("mIdBtn");
    press("mPositiveBtnPI");
    EXPECT_EQ(shown("mMessageTxt"), "引き継ぎIDを入力してください。");
    press("OK");

    type("mIdInputField", id);
    type("mPassInputField", "Secret1234");
    press("mPositiveBtnPI");
    EXPECT_EQ(Manager::Account(), account);
    EXPECT_FALSE(Prefs::HasKey("PASSWORD_COUNT"));
    press("OK");
    EXPECT_EQ(current(), "Title");
}

TEST(Account, movesByALoginWithAnotherService) {
    boot();
    logIn();
    Phone phone;
    openSetting();
    press("mIdCopyButton");
    EXPECT_EQ(phone.taken(), std::string("copy=" + Manager::TransferId() + " "));

    press("mFbButton");
    // A login that ends in an error leaves the player on the same screen.
    phone.login({.error = "left"});
    settle();
    EXPECT_EQ(current(), "AccountTakeoverSetting");

    // The reply is prepared before the login finishes, because finishing it is what leads to the
    // request.
    answer("common/siwa/AccountTransferSignInWithAppleRegist", R"({"res_code":0})");
    press("mAppleButton");
    phone.login({.id = "u", .token = "t", .code = "c"});
    settle();
    EXPECT_EQ(shown("mMessageTxt"), "Appleと連携しました。");
    press("OK");

    // Set before the screen is opened; it turns off the Apple button and leaves the Facebook one
    // usable.
    Palvo::Base::ConstUrl::s_TRANSFER_APPLE_CLOSE_FORCE = 1;
    open(New<AccountTakeover::Builder>());
    EXPECT_FALSE(usable("mSignInWithAppleBtn"));
    EXPECT_TRUE(usable("mFacebookBtn"));
}

TEST(Account, isDeletedOnceItIsUntied) {
    boot();
    logIn();
    Phone phone;
    open(New<AccountDelete::Builder>());
    EXPECT_FALSE(usable("mOkBtnPi"));

    press("mCheckTgl");
    press("mOkBtnPi");
    answer("common/siwa/CheckSignInWithApple", R"({"siwa_status":1})");
    answer("common/siwa/RevokeSignInWithApple", R"({"res_code":0})");
    press("削除する");
    // At this point only the check has been sent. The deletion follows once the login on the phone
    // is done, so an account tied to Apple is not deleted before that.
    EXPECT_EQ(lastSent(), "common/siwa/CheckSignInWithApple.do");

    phone.login({.id = "u", .token = "t", .code = "c"});
    settle();
    EXPECT_EQ(lastSent(), "AccountDeleteEntry.do");
    EXPECT_NE(shown("mMessageTxt").find("に削除されます"), std::string::npos);
}

}  // namespace
