#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

namespace Palvo::HttpRequest {
struct SSvAchievement;
}

namespace Palvo::Base::Achievement {

enum class InitResult { SUCCESS, FAILURE };

// The platform's service for players. The game signs in at every start, unless the player has signed out or the last
// attempt has failed.
class Manager {
public:
    static void BeginAutoSignIn();
    static bool IsBusyAutoSignIn();
    static InitResult GetAutoSignInResult();
    static void AutoSignInClearResult();

    static void ManualSignIn(const Callback<InitResult>& finished);
    static void SignOut();
    static bool IsAvailable();  // the platform has the service
    static bool IsAuth();       // the player is signed in

    // Tells the platform what the player has reached, as a reply of the server lists it. Does nothing while he is signed out.
    static void Report(const Array<Ref<HttpRequest::SSvAchievement>>& reached);
};

}  // namespace Palvo::Base::Achievement
