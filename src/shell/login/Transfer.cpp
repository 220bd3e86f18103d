#include "shell/login/Transfer.h"

#include "api/FwLogin.h"
#include "api/FwTransfer.h"
#include "common/AppSettings.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "framework/Localize.h"
#include "shell/connection/Http.h"
#include "shell/login/Apple.h"
#include "shell/login/Manager.h"
#include "shell/login/Util.h"

namespace RORUR::Login {

using namespace HttpRequest::Login;
using namespace Palvo::Base;
using engine::OutsideService, engine::OutsideUser;
using Palvo::Connection::Reply;
using Request = Ref<Http::Request>;

namespace {

constexpr int kNotSent = -1;  // the result code when the user hasn't proved that the account is his

using Create = Request (*)(const OutsideUser& user);

Ref<AccountTransfer> make(Create create) {
    auto transfer = New<AccountTransfer>();
    transfer->CreateRequest = create;
    return transfer;
}

// The game's time stands still while the screen of the other service covers it.
void pauseWhileCovered(bool isCovered) {
    static float before = 1;  // how fast the game's time passed before
    if (isCovered && Clock::timeScale() > 0) before = Clock::timeScale();
    Clock::SetTimeScale(isCovered ? 0 : before);
}

// The game's server knows Facebook's and Twitter's users by a digest of their id, and Apple's by the id itself.
Ref<AccountTransfer> logIn(OutsideService service, Create create) {
    auto transfer = make(create);
    auto answered = bind(transfer.get(), [t = transfer.get()](OutsideUser user) {
        if (user.id.empty()) t->user.error = user.error.empty() ? "error" : user.error;
        else t->user.id = GetPasswordDigest(user.id);
    });
    auto* login = engine::Device::get().outsideLogin(service);
    if (login) login->logIn(answered, [](bool isCovered) { pauseWhileCovered(isCovered); });
    else transfer->user.error = "not on this device";
    return transfer;
}

Ref<AccountTransfer> logInWithApple(Create create) {
    auto transfer = make(create);
    SignInWithApple::SignInWithAppleControl::Login(
        bind(transfer.get(), [t = transfer.get()](OutsideUser user) { t->user = user; }));
    return transfer;
}

Ref<AccountTransfer> withPassword(const String& transferId, const String& password, Create create) {
    auto transfer = make(create);
    transfer->user.id = transferId;
    transfer->user.token = GetPasswordDigest(password);
    return transfer;
}

}  // namespace

// ---- Take over: the secure id stays empty, as it comes from the account, which isn't known yet

Ref<AccountTransfer> AccountTransferExecPassword(const String& transferId, const String& password) {
    return withPassword(transferId, password, [](auto& user) -> Request {
        return AccountTransferRequest::Create(
            {.transfer_id = user.id, .password = user.token, .secure_id = "", .platform = kPlatform});
    });
}

Ref<AccountTransfer> AccountTransferExecFacebook() {
    return logIn(OutsideService::Facebook, [](auto& user) -> Request {
        return AccountTransferFacebookRequest::Create(
            {.fb_user_id = user.id, .secure_id = "", .platform = kPlatform, .language = Localize::Manager::Language()});
    });
}

Ref<AccountTransfer> AccountTransferExecTwitter() {
    return logIn(OutsideService::Twitter, [](auto& user) -> Request {
        return AccountTransferTwitterRequest::Create({.tw_user_id = user.id, .secure_id = "", .platform = kPlatform});
    });
}

Ref<AccountTransfer> AccountTransferExecSignInWithApple() {
    return logInWithApple([](auto& user) -> Request {
        constexpr int kAgreed = 1;  // the only answer that is ever sent
        int build = AppSettings::Manager::Instance()->RomType();
        int language = Localize::Manager::Language();
        return AccountTransferSignInWithAppleRequest::Create({.siwa_user_id = user.id,
            .secure_id = "",
            .jwt = user.token,
            .platform = kPlatform,
            .romtype = build,
            .is_agree = kAgreed,
            .lang = language});
    });
}

// ---- Tie and untie

static String secureId() { return GetLoginSecureID(Manager::Account()); }

Ref<AccountTransfer> AccountTransferRegistPassword(const String& transferId, const String& password) {
    return withPassword(transferId, password, [](auto& user) -> Request {
        return AccountTransferPasswordRegistRequest::Create({.account = Manager::Account(),
            .transfer_id = user.id,
            .password = user.token,
            .uuid = Manager::Uuid(),
            .secure_id = secureId()});
    });
}

Ref<AccountTransfer> AccountTransferRegistFacebook() {
    return logIn(OutsideService::Facebook, [](auto& user) -> Request {
        return AccountTransferFacebookRegistRequest::Create(
            {.fb_user_id = user.id, .uuid = Manager::Uuid(), .secure_id = secureId()});
    });
}

Ref<AccountTransfer> AccountTransferRegistTwitter() {
    return logIn(OutsideService::Twitter, [](auto& user) -> Request {
        return AccountTransferTwitterRegistRequest::Create(
            {.tw_user_id = user.id, .uuid = Manager::Uuid(), .secure_id = secureId()});
    });
}

Ref<AccountTransfer> AccountTransferRegistSignInWithApple() {
    return logInWithApple([](auto& user) -> Request {
        return AccountTransferSignInWithAppleRegistRequest::Create(
            {.siwa_user_id = user.id, .uuid = Manager::Uuid(), .secure_id = secureId(), .jwt = user.token});
    });
}

Ref<AccountTransfer> AccountTransferUnregistFacebook() {
    return logIn(OutsideService::Facebook, [](auto& user) -> Request {
        return AccountTransferFacebookUnregistRequest::Create(
            {.fb_user_id = user.id, .uuid = Manager::Uuid(), .secure_id = secureId()});
    });
}

// ---- Sending the request

static Routine send(Ref<AccountTransfer> transfer, Manager::TransferFinished finished) {
    // A user who leaves the login with the other service gives no answer. The wait then ends when his screen has gone, to which
    // `finished` belongs.
    co_await until([transfer, finished] { return transfer->IsRequestReady() || transfer->IsRequestError() || !finished; });
    if (!transfer->IsRequestReady()) {
        finished(nullptr, kNotSent, transfer->user.error);
        co_return;
    }

    Request request = transfer->CreateRequest(transfer->user);
    Palvo::Connection::Http::Request(request, [transfer, finished](const Reply& any, int code, const String& msg) {
        if (auto reply = any.as<AccountTransferResponse>()) {
            // With a password, the reply leaves out the transfer id, which the user has typed.
            String transferId = reply->transfer_id ? reply->transfer_id : transfer->user.id;
            Manager::SaveAccountData(reply->account_id, reply->uuid, transferId);
        }
        finished(any, code, msg);
    });
}

void Manager::RequestAccountTransferAsync(const Ref<AccountTransfer>& transfer, const TransferFinished& finished) {
    send(transfer, finished);
}

}  // namespace RORUR::Login
