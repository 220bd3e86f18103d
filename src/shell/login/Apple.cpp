/*
 * Logs the player in through the device's Apple login and unties an account from it. Login() turns
 * what the device answers into either a whole user or an error alone. RequestSIWARevoke() goes
 * through Login() first, because its request to the server carries the code from that login.
 * CheckSIWARegistration() asks only the server and opens no login.
 */
#include "shell/login/Apple.h"

#include "api/FwTransfer.h"
#include "api/SignInWithApple.h"
#include "engine/Log.h"
#include "framework/Localize.h"
#include "shell/connection/Http.h"

namespace RORUR::SignInWithApple {

using engine::OutsideUser;
using Palvo::Base::Localize::Manager;
using Palvo::Connection::Reply;

static engine::OutsideLogin* login() { return engine::Device::get().outsideLogin(engine::OutsideService::Apple); }

bool SignInWithAppleControl::IsEnable() { return login() != nullptr; }

void SignInWithAppleControl::Login(const Callback<OutsideUser>& answered) {
    if (!IsEnable()) return answered({.error = "not on this device"});
    logInfo("[SignInWithAppleControl] : Login Start !!!");
    auto take = [answered](OutsideUser user) {
        // A user with an id and a token but no code counts as failed. An error text that came
        // along is kept; otherwise it becomes "error", since callers recognise failure by that
        // field.
        bool isWhole = !user.id.empty() && !user.token.empty() && !user.code.empty();
        if (!isWhole && user.error.empty()) user.error = "error";
        if (!user.error.empty()) logInfo("[SignInWithAppleControl] : Login Error -> ", user.error);
        answered(user.error.empty() ? user : OutsideUser{.error = user.error});
    };
    Callback<bool> covered;  // none: the game goes on below the screen of the login
    login()->logIn(unbound(take), covered);
}

void SignInWithAppleRevokeExtension::CheckSIWARegistration(const Callback<int>& answered) {
    using namespace Palvo::HttpRequest::SignInWithApple;
    Palvo::Connection::Http::Request(CheckSignInWithAppleRequest::Create(), [answered](const Reply& any, int, const String&) {
        auto reply = any.as<CheckSignInWithAppleResponse>();
        // No reply gives 0, just like an account that isn't tied.
        answered(reply ? reply->siwa_status : 0);
    });
}

void SignInWithAppleRevokeExtension::RequestSIWARevoke(const Callback<int>& answered) {
    SignInWithAppleControl::Login(unbound([answered](OutsideUser user) {
        if (!user.error.empty()) return logInfo("Signin With Apple Failed or Cancelled!");
        auto request = HttpRequest::Login::RevokeSignInWithAppleRequest::Create(user.code, Manager::Language());
        Palvo::Connection::Http::Request(request, [answered](auto&, int code, const String&) { answered(code); });
    }));
}

}  // namespace RORUR::SignInWithApple
