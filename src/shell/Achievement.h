#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

namespace Palvo::HttpRequest {
struct SSvAchievement;
}

namespace Palvo::Base::Achievement {

enum class InitResult { SUCCESS, FAILURE };

// The platform's service for players: signed in to at every start, unless the player signed out or it failed before.
class Manager {
public:
    static void BeginAutoSignIn();
    static bool IsBusyAutoSignIn();
    static InitResult GetAutoSignInResult();
    static void AutoSignInClearResult();

    static void ManualSignIn(const Callback<InitResult>& finished);
    static void SignOut();
    static bool IsAvailable();
    static bool IsAuth();

    static void Report(const Array<Ref<HttpRequest::SSvAchievement>>& reached);  // takes them as replies name them
};

}  // namespace Palvo::Base::Achievement
