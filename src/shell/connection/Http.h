#pragma once

#include "api/Request.h"

#include <functional>

namespace Palvo::Connection {

using Reply = Ref<RORUR::Http::Response>;
// Called once when a request has ended, whatever happened. After a failure there is no reply, after a success no message. Code -5
// stands for a failure of the network.
using Finished = std::function<void(const Reply&, int code, const String& msg)>;

}  // namespace Palvo::Connection

namespace Palvo::Connection::Http {

// Sends a request. Meanwhile the busy sign is shown, and nobody can tap or go back. If the server refuses, the user is told; if
// something fails on the way, he can try again. With kRetryAfterRefusal, a refused request is sent again after the server's message.
constexpr bool kRetryAfterRefusal = true;
void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused = false);

// Told the code of each refusal and failure before the user is: whatever plays by itself stops.
extern Callback<int> onTrouble;

}  // namespace Palvo::Connection::Http
