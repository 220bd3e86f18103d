#pragma once

#include "shell/connection/Http.h"

// The same for requests before the game proper. Without them nobody can go on, so a failure on the way can only be tried
// again, and the server may close the door: a client that is too old is led to the store, and maintenance to its screen.
// Those who are sent there are not called back.
namespace Palvo::Connection::HttpLogin {

void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retry = false);
void OnResClientUpdateExec();  // a message that comes back each time, and the store behind it
void OnResMaintainanceExec();

}  // namespace Palvo::Connection::HttpLogin
