/*
 * Moves accounts between devices by password and by outside login, then revokes such logins and
 * reports achievements. Answers arrive through callbacks that write into gEnd, and end() reads and
 * empties it, so an empty string means that no answer has come yet. With an outside login the
 * order is fixed: first the request, then phone.login() to answer it, then settle() so that the
 * reply can arrive.
 */
#include "shell/login/Transfer.h"

#include "api/http/Manager.h"
#include "engine/Clock.h"
#include "shell/SocialPlatform.h"
#include "shell/login/Apple.h"
#include "shell/login/Manager.h"
#include "shell/login/Util.h"
#include "tests/Log.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace RORUR::Login;

namespace {

// Shared by the tests because an answer may come long after transfer() has returned, for instance
// at a press of OK. Read it with end(), or an old answer passes for a new one.
std::string gEnd;
std::string end() { return std::exchange(gEnd, ""); }

// Code and message are joined without a gap: success with no message reads "0", a failed login
// "-1error".
void transfer(const Ref<AccountTransfer>& proof) {
    Manager::RequestAccountTransferAsync(
        proof, [](Ref<RORUR::Http::Response>, int code, String msg) { gEnd = std::to_string(code) + std::string(msg); });
    settle();
}

TEST(Transfer, movesTheAccountToAnotherDeviceAndLogsNoSecret) {
    boot();
    logIn();
    String account = Manager::Account();
    String uuid = Manager::Uuid();
    String id = Manager::TransferId();
    transfer(AccountTransferRegistPassword(id, "Secret123"));
    EXPECT_EQ(end(), "0");

    // Deleting the account and logging in again gives a fresh account, so the same process can
    // play the second device.
    Manager::DeleteAccount();
    logIn();
    EXPECT_NE(Manager::Account(), account);
    transfer(AccountTransferExecPassword(id, "wrong"));
    // A refusal shows a message first. The callback runs only after OK, with a code other than 0,
    // and the account stays as it was.
    EXPECT_EQ(end(), "");
    press("OK");
    EXPECT_NE(end().substr(0, 1), "0");
    EXPECT_NE(Manager::Account(), account);
    transfer(AccountTransferExecPassword(id, "Secret123"));
    EXPECT_EQ(end(), "0");
    EXPECT_EQ(Manager::Account(), account);
    EXPECT_EQ(Manager::TransferId(), id);
    logIn();
    EXPECT_EQ(RORUR::Http::Manager::AccountEncryptKey, account);

    std::string log = takeLog();
    String password = "Secret123", session = "session=";
    // The digest and the secure id are made from the secrets, so they must stay out of the log as
    // well.
    for (String secret : {account, uuid, id, password, GetPasswordDigest(password), GetLoginSecureID(account), session})
        EXPECT_EQ(log.find(secret), log.npos) << secret.c_str();
    // Guards the loop above: an empty log would hold no secret either.
    EXPECT_NE(log.find("onFinished"), log.npos);
}

TEST(Transfer, sendsTheLoginThatWasJustMade) {
    boot();
    logIn();
    Phone phone;
    // The reply has to be in place before the login arrives, since that login sends the request.
    // Its account_id "a" becomes the account.
    answer("common/facebook/AccountTransferFacebook", R"({"account_id":"a","uuid":"b","transfer_id":"c"})");
    transfer(AccountTransferExecFacebook());

    phone.covered(true);
    EXPECT_EQ(Clock::timeScale(), 0) << "the game stands still under another's screen";
    phone.covered(false);
    EXPECT_EQ(Clock::timeScale(), 1);
    EXPECT_EQ(end(), "");

    phone.login({.id = "12345"});
    settle();
    EXPECT_EQ(end(), "0");
    // The user id 12345 does not go out as it is but as a string of 32 hex digits.
    EXPECT_EQ(lastSent(),
        "common/facebook/AccountTransferFacebook.do "
        "fb_user_id=827CCB0EEA8A706C4C34A16891F84E7B secure_id= platform=2 language=0");
    EXPECT_EQ(Manager::Account(), "a");

    // Both logins that follow are incomplete, and the count must not change: they fail with
    // -1error before anything is sent.
    size_t calls = server().calls().size();
    transfer(AccountTransferRegistFacebook());
    EXPECT_EQ(end(), "") << "the login before it is none of its own";
    phone.login({});
    settle();
    EXPECT_EQ(end(), "-1error");
    transfer(AccountTransferExecSignInWithApple());
    // An id and a token without a code are not enough for this way of logging in.
    phone.login({.id = "u", .token = "t"});
    settle();
    EXPECT_EQ(end(), "-1error") << "half a login";
    EXPECT_EQ(server().calls().size(), calls);
}

TEST(Transfer, anOutsideLoginTakesOverTheAccountThatIsTiedToIt) {
    boot();
    logIn();
    Phone phone;
    // Runs one whole transfer with an outside login. The request goes first because the phone's
    // login answers whichever request is waiting.
    auto by = [&](const Ref<AccountTransfer>& proof, const char* user) {
        transfer(proof);
        phone.login({.id = user});
        settle();
        return end();
    };
    String account = Manager::Account();
    EXPECT_EQ(by(AccountTransferRegistFacebook(), "me"), "0");

    Manager::DeleteAccount();
    logIn();
    EXPECT_NE(Manager::Account(), account);
    // "me" is already tied to the first account, so tying it to the second is refused, and that
    // answer again waits for OK.
    EXPECT_EQ(by(AccountTransferRegistFacebook(), "me"), "") << "it belongs to the other one";

    press("OK");
    EXPECT_NE(end().substr(0, 1), "0");
    EXPECT_EQ(by(AccountTransferExecFacebook(), "me"), "0");
    EXPECT_EQ(Manager::Account(), account);
}

TEST(SignInWithApple, revokesWithAFreshLogin) {
    using RORUR::SignInWithApple::SignInWithAppleRevokeExtension;
    boot();
    logIn();
    Phone phone;
    auto revoke = [] { SignInWithAppleRevokeExtension::RequestSIWARevoke([](int code) { gEnd = std::to_string(code); }); };

    revoke();
    // Leaving the login gives no answer at all, not even an error code.
    phone.login({.error = "left"});
    settle();
    EXPECT_EQ(end(), "");

    answer("common/siwa/RevokeSignInWithApple", R"({"res_code":0})");
    revoke();
    // Of the three values only the code is sent on; id and token do not appear in the request.
    phone.login({.id = "u", .token = "t", .code = "fresh"});
    settle();
    EXPECT_EQ(lastSent(), "common/siwa/RevokeSignInWithApple.do code=fresh lang=0");
    EXPECT_EQ(end(), "0");

    auto check = [](const char* reply) {
        answer("common/siwa/CheckSignInWithApple", reply);
        SignInWithAppleRevokeExtension::CheckSIWARegistration([](int status) { gEnd = std::to_string(status); });
        settle();
    };
    check(R"({"siwa_status":2})");
    EXPECT_EQ(end(), "2");
    // An error reply shows its message, and after OK the caller hears status 0, the same as for an
    // account without a registration.
    check(R"({"res_code":5,"msg":"No."})");
    press("OK");
    EXPECT_EQ(end(), "0") << "as if there were none";
}

TEST(SocialPlatform, reportsWhatIsNotYetKnownAsComplete) {
    using RORUR::SocialPlatform::Manager;
    EXPECT_FALSE(Manager::ReportAchievements({"a"})) << "this computer has no such service";
    Phone phone;
    EXPECT_FALSE(Manager::ReportAchievements({"a"})) << "nobody has signed in";
    Manager::Auth();
    EXPECT_FALSE(Manager::ReportAchievements({"a"})) << "the list is on its way";
    // "a" is complete and "b" is not, while "c" is missing from the list. Known complete ones are
    // skipped, so the first report succeeds without reaching the phone, and the second passes on
    // "b" and "c".
    phone.achievements({{"a", true}, {"b", false}});
    EXPECT_TRUE(Manager::ReportAchievements({"a"}));
    EXPECT_EQ(phone.taken(), "");
    EXPECT_TRUE(Manager::ReportAchievements({"a", "b", "c"}));
    EXPECT_EQ(phone.taken(), "report=b report=c ");
    EXPECT_TRUE(Manager::IsAchievementBusy());
}

}  // namespace
