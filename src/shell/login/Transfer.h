#pragma once

#include "api/Request.h"
#include "engine/device/Services.h"

namespace RORUR::Login {

// A request about an account, and the proof that the account is the user's. If he proves it by a login with an outside service,
// that login begins as soon as this object is made.
struct AccountTransfer : Object {
    engine::OutsideUser user;  // with a password: the transfer id, and the password's digest as token
    Ref<Http::Request> (*CreateRequest)(const engine::OutsideUser& user) = nullptr;

    bool IsRequestReady() const { return !user.id.empty(); }
    bool IsRequestError() const { return !user.error.empty(); }
};

// Take the account over to this device.
Ref<AccountTransfer> AccountTransferExecPassword(const String& transferId, const String& password);
Ref<AccountTransfer> AccountTransferExecFacebook();
Ref<AccountTransfer> AccountTransferExecTwitter();
Ref<AccountTransfer> AccountTransferExecSignInWithApple();

// Tie the proof to the account of this device.
Ref<AccountTransfer> AccountTransferRegistPassword(const String& transferId, const String& password);
Ref<AccountTransfer> AccountTransferRegistFacebook();
Ref<AccountTransfer> AccountTransferRegistTwitter();
Ref<AccountTransfer> AccountTransferRegistSignInWithApple();

// Untie the login from the account of this device.
Ref<AccountTransfer> AccountTransferUnregistFacebook();

}  // namespace RORUR::Login
