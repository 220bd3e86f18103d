/*
 * Finds the game server and logs this device's account in there, in steps that each need the
 * result of the one before. GetUrl has to come first, as its reply brings the server addresses and
 * the server id, which ends the key of each saved account string. Login then uses the saved
 * account, or registers a new one, saves it and logs in with it. The steps hand the account on
 * through the preferences, not as arguments.
 */
#include "shell/login/Manager.h"

#include "api/Common.h"
#include "api/FwLogin.h"
#include "api/http/Manager.h"
#include "chara3d/PhotoHead.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "engine/Prefs.h"
#include "engine/T.h"
#include "framework/ConstUrl.h"
#include "framework/Localize.h"
#include "framework/ab/Manager.h"
#include "shell/connection/HttpLogin.h"
#include "shell/login/Util.h"
#include "shell/scene/Base.h"

namespace RORUR::Login {

using namespace HttpRequest::Login;
using namespace Palvo::Base;
using Palvo::Connection::Reply;
using Palvo::Connection::Http::kRetryAfterRefusal;
namespace HttpLogin = Palvo::Connection::HttpLogin;

constexpr bool kIsNewUser = true;

// Once GetUrl's reply changes this id, the same getters read another account, so the account
// should not be read before that reply.
static String gServerId = "";

// With the server id 7, Uuid() reads rorur_login_uuid_7. The prefixes must match those in
// SaveAccountData, or a saved account isn't found again.
static String kept(const char* what) { return Prefs::GetString(what + gServerId); }

String Manager::Account() { return kept("rorur_login_account_"); }
String Manager::Uuid() { return kept("rorur_login_uuid_"); }
String Manager::TransferId() { return kept("rorur_login_transfer_id_"); }
bool Manager::IsAccountSaveDataExist() { return !Account().empty(); }
String Manager::GetAccountForDraw() { return IsAccountSaveDataExist() ? Account() : "-"; }

void Manager::SaveAccountData(const String& account, const String& uuid, const String& transferId) {
    Prefs::SetString("rorur_login_account_" + gServerId, account);
    Prefs::SetString("rorur_login_uuid_" + gServerId, uuid);
    Prefs::SetString("rorur_login_transfer_id_" + gServerId, transferId);
    Prefs::Save();
}

// The accounts of other servers go as well, as they lie in the same preferences. gServerId stays,
// so a new account is saved under the same keys.
void Manager::DeleteAccount() {
    Palvo::Base::PhotoVantu::Head::DeleteAll();  // the heads of players who go with the account
    Prefs::DeleteAll();
    Prefs::Save();
}

void Manager::GetUrl(const UrlFinished& finished) {
    Http::Manager::SetServerRoot("root", ConstUrl::s_DEFAULT_URL());
    auto request = GetUrlRequest::Create(
        {.check_code = ConstParam::CHECK_CODE(), .platform = kPlatform, .language = Localize::Manager::Language()});

    HttpLogin::Request(
        request,
        [finished](const Reply& any, int code, const String& msg) {
            // Without such a reply, the addresses and the server id stay as they were, and
            // `finished` gets null as its reply.
            auto reply = any.as<GetUrlResponse>();
            if (reply) {
                ConstUrl::Take(*reply);
                Http::Manager::SetServerRoot("sim", reply->base_data_url);
                Ab::Manager::Initialize(reply->asset_bundle_url, reply->asset_bundle_version, Localize::Manager::LanguageAb());
                gServerId = reply->server_id ? reply->server_id : "";
            }
            finished(code, msg, reply);
        },
        kRetryAfterRefusal);
}

// Writes the account to the disk. If that fails, the player is told and the login ends: nothing else leads back to an account.
static bool saveOrEnd(const Manager::LoginFinished& finished) {
    // On false, `finished` has already been called, so the caller must return without calling it
    // again.
    if (Prefs::Save()) return true;
    String told = T("option_download_downloading_write_error");
    Palvo::Scene::Base::QuickDialog(told);
    constexpr int kNotSent = -1;
    finished(!kIsNewUser, kNotSent, told);
    return false;
}

void Manager::Login(const LoginFinished& finished) {
    if (!saveOrEnd(finished)) return;  // tried before a new account is made
    if (IsAccountSaveDataExist()) LogIn(!kIsNewUser, finished);
    else RegistAccount(finished);
}

void Manager::RegistAccount(const LoginFinished& finished) {
    HttpLogin::Request(
        RegistAccountRequest::Create(kPlatform),
        [finished](const Reply& any, int code, const String& msg) {
            // The reply is read only after this test, as the lines below use it without a check
            // for null.
            if (code != 0) return finished(!kIsNewUser, code, msg);
            auto reply = any.as<RegistAccountResponse>();
            // Has to come before LogIn, which reads the account and the uuid back from the
            // preferences.
            SaveAccountData(reply->account_id, reply->uuid, reply->transfer_id);
            if (saveOrEnd(finished)) LogIn(kIsNewUser, finished);
        },
        kRetryAfterRefusal);
}

void Manager::LogIn(bool isNewUser, const LoginFinished& finished) {
    auto request = LoginRequest::Create({.account = Account(),
        .uuid = Uuid(),
        .secure_id = GetLoginSecureID(Account()),
        .check_code = ConstParam::CHECK_CODE(),
        .lang = Localize::Manager::Language(),
        .platform = kPlatform});

    HttpLogin::Request(
        request,
        [isNewUser, finished](const Reply& any, int code, const String& msg) {
            if (code == 0) {
                // The key and the versions are set before `finished` runs, so that whatever it
                // starts finds those of this login.
                Http::Manager::AccountEncryptKey = Account();
                TakeBaseDataVersions(any.as<LoginResponse>()->basedata_version);
            }
            finished(isNewUser, code, msg);
        },
        kRetryAfterRefusal);
}

void Manager::CheckAccountDeleteRequest(const DeleteChecked& finished) {
    auto request = Palvo::HttpRequest::Common::CheckAccountDeleteRequest::Create({.account = Account(),
        .secure_id = GetLoginSecureID(Account()),
        .check_code = ConstParam::CHECK_CODE(),
        .uuid = Uuid(),
        .platform = kPlatform,
        .language = Localize::Manager::Language()});
    Palvo::Connection::Http::Request(request, [finished](const Reply& reply, int code, const String& msg) {
        finished(reply.as<Palvo::HttpRequest::Common::CheckAccountDeleteResponse>(), code, msg);
    });
}

// The 16 bytes of the digest become 32 hex digits in capitals.
static String upperMd5(const String& text) { return String(digest::toHex(digest::md5(text))).upper(); }

// Transfer.cpp also uses this for the ids of Facebook and Twitter users. Another form of digest
// would make them unknown to the server.
String GetPasswordDigest(const String& password) { return upperMd5(password); }

// The game server works it out in the same way, with the account twice.
String GetLoginSecureID(const String& account) { return upperMd5(account + account + ConstParam::s_LOGIN_DIGEST_SALT()); }

}  // namespace RORUR::Login
