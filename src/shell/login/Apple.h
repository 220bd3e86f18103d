#pragma once

#include "engine/device/Services.h"

namespace RORUR::SignInWithApple {

struct SignInWithAppleControl {
    static bool IsEnable();  // whether it can be offered on this device
    static void Login(const Callback<engine::OutsideUser>& answered);
};

struct SignInWithAppleRevokeExtension {
    static void CheckSIWARegistration(const Callback<int>& answered);  // 1 or more: the account is tied to such a login
    // Logs in again and unties the account; the result code. Whoever leaves that login hears nothing and may start again.
    static void RequestSIWARevoke(const Callback<int>& answered);
};

}  // namespace RORUR::SignInWithApple
