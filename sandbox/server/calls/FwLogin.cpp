/*
 * Tells the client where its data and assets are, creates accounts and signs users in. The
 * addresses and a login need the expected check code, while creating an account doesn't ask for
 * one. A login must pass `identify` before `signIn`, since `identify` is what opens the account in
 * `world`.
 */
#include "api/FwLogin.h"

#include "common/AppSettings.h"
#include "common/Digest.h"
#include "sandbox/server/Answers.h"

using namespace RORUR::HttpRequest::Login;

namespace sandbox {

// Opens the account if the sender knows what only its device can know.
static void identify(World& world, const String& account, const String& uuid, const String& secureId) {
    // The digest covers the account twice and then the salt: account "ab" with salt "s" gives the
    // md5 of "ababs", compared as upper-case hex.
    String salt = Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT();
    String digest = digest::toHex(digest::md5((account + account + salt).view()));
    if (secureId != digest.upper()) refuse("SECURE_ID_CHECK_FAILURE", "アカウントを確認できませんでした");
    // `open` has to stay on the left, so that `world->uuid` is compared only once the account is
    // open.
    if (!world.open(account) || world->uuid != uuid) refuse("UUID_CHECK_FAILURE", "アカウントを確認できませんでした");
}

static void checkClient(const String& checkCode) {
    if (checkCode != Palvo::Base::ConstParam::CHECK_CODE()) refuse("CLIENT_VERSION_UPDATE", "新しいバージョンがあります");
}

static void answer(World& world, const GetUrlRequest& request, GetUrlResponse& reply) {
    checkClient(request.check_code);
    reply.base_data_url = world.root;
    reply.server_id = "1";
    reply.asset_bundle_url = world.root + "assets/";
    reply.asset_bundle_version = "1";
}

static void answer(World& world, const RegistAccountRequest&, RegistAccountResponse& reply) {
    world.create();
    copySameFields(*world.operator->(), reply);
}

static void answer(World& world, const LoginRequest& request, LoginResponse& reply) {
    checkClient(request.check_code);
    identify(world, request.account, request.uuid, request.secure_id);
    world.signIn();
    reply.sid = world->session;
}

ANSWERS(FwLogin)

}  // namespace sandbox
