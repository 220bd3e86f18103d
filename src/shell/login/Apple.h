#pragma once

#include "engine/device/Services.h"

namespace RORUR::SignInWithApple {

struct SignInWithAppleControl {
    static bool IsEnable();                                            // whether it can be offered on this device
    static void Login(const Callback<engine::OutsideUser>& answered);  // gets the user with all his data, or only an error
};

struct SignInWithAppleRevokeExtension {
    static void CheckSIWARegistration(const Callback<int>& answered);  // 1 or more: the account is tied to such a login
    // Logs in again, unties the account and gives the result code. If the user leaves that login, `answered` isn't called.
    static void RequestSIWARevoke(const Callback<int>& answered);
};

}  // namespace RORUR::SignInWithApple
