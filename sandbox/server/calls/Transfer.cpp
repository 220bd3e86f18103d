// Accounts that are tied to a login with an outside service, and taken over by it. The services are pretended too: nobody
// here could say whether a login is real.
#include "api/FwLogin.h"
#include "api/FwTransfer.h"
#include "api/SignInWithApple.h"
#include "sandbox/server/Answers.h"

using namespace RORUR::HttpRequest::Login;
using namespace Palvo::HttpRequest::SignInWithApple;

namespace sandbox {

constexpr const char *kFacebook = "facebook ", *kTwitter = "twitter ", *kApple = "apple ";

static int untie(World& world, const char* service) {
    Array<String>& logins = world->outside_logins;
    int before = logins.size();
    logins = logins.where([&](auto& login) { return !login.startsWith(service); });
    return before - logins.size();
}

static void tie(World& world, const char* service, const String& user, const String& uuid, const String& secureId) {
    world.identify(uuid, secureId);
    String account = world->account_id;
    String login = service + user;
    // If an account has this login already, takeOver() opens it. When that is another account, the refusal opens this one again.
    bool isTied = !user.empty() && world.takeOver(login);
    bool isTiedToOther = isTied && world->account_id != account;
    if (user.empty() || isTiedToOther) refuse("ACCESS_RESTRICTION", "このログインは別のアカウントで使われています。");
    untie(world, service);
    world->outside_logins.add(login);
}

static void takeOver(World& world, const String& login, AccountTransferResponse& reply) {
    if (!world.takeOver(login)) refuse("TRANSFER_DATA_NO_ACCOUNT", "このログインに結び付いたアカウントはありません。");
    copySameFields(*world, reply);
}

static void answer(World& world, const AccountTransferFacebookRequest& request, AccountTransferResponse& reply) {
    takeOver(world, kFacebook + request.fb_user_id, reply);
}
static void answer(World& world, const AccountTransferTwitterRequest& request, AccountTransferResponse& reply) {
    takeOver(world, kTwitter + request.tw_user_id, reply);
}
static void answer(World& world, const AccountTransferSignInWithAppleRequest& request, AccountTransferResponse& reply) {
    takeOver(world, kApple + request.siwa_user_id, reply);
}

static void answer(World& world, const AccountTransferFacebookRegistRequest& request, AccountTransferFacebookRegistResponse&) {
    tie(world, kFacebook, request.fb_user_id, request.uuid, request.secure_id);
}
static void answer(World& world, const AccountTransferTwitterRegistRequest& request, AccountTransferTwitterRegistResponse&) {
    tie(world, kTwitter, request.tw_user_id, request.uuid, request.secure_id);
}
static void answer(
    World& world, const AccountTransferSignInWithAppleRegistRequest& request, AccountTransferSignInWithAppleRegistResponse&) {
    tie(world, kApple, request.siwa_user_id, request.uuid, request.secure_id);
}

static void answer(
    World& world, const AccountTransferFacebookUnregistRequest& request, AccountTransferFacebookUnregistResponse& reply) {
    world.identify(request.uuid, request.secure_id);
    reply.deleted_num = untie(world, kFacebook);
}

static void answer(World& world, const AccountTransferSignInWithAppleUnregistRequest& request,
    AccountTransferSignInWithAppleUnregistResponse& reply) {
    world.identify(request.uuid, request.secure_id);
    reply.deleted_num = untie(world, kApple);
}

static void answer(
    World& world, const AccountTransferSignInWithAppleCheckRequest& request, AccountTransferSignInWithAppleCheckResponse& reply) {
    bool isTied = world.takeOver(kApple + request.siwa_user_id);  // opens the account that the reply tells about
    if (!isTied) return;
    reply.already_registered = 1;
    reply.account_id = world->account_id;
    reply.user_name = world.career().club->club_name;
}

static void answer(World& world, const CheckSignInWithAppleRequest&, CheckSignInWithAppleResponse& reply) {
    reply.siwa_status = world->outside_logins.find([](auto& login) { return login.startsWith(kApple); }) != nullptr;
}

// This call names no account. It is about the one of the call before, which is still open.
static void answer(World& world, const RevokeSignInWithAppleRequest&, RevokeSignInWithAppleResponse&) { untie(world, kApple); }

ANSWERS(FwTransferCalls, SignInWithAppleCalls)

}  // namespace sandbox
