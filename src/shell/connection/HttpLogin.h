#pragma once

#include "shell/connection/Http.h"

// Sends the requests of the title screen, such as the login, as Http::Request sends those of the game. Nobody can go on
// without their replies, so a request that got lost can only be sent again. A client that is too old is led to the store, and
// during maintenance the user is led to a screen that says so; in both cases `finished` is not called.
namespace Palvo::Connection::HttpLogin {

// With Http::kRetryAfterRefusal, a refused request is sent again after the server's message.
void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused = false);
void OnResClientUpdateExec();  // asks for the newer client, and does so again when the user comes back from the store
void OnResMaintainanceExec();  // leads to the screen about the maintenance

}  // namespace Palvo::Connection::HttpLogin
