#pragma once

#include "api/Request.h"

#include <functional>

namespace Palvo::Connection {

// (reply or none, result code, message or none); called once, whatever happens. -5 is a failure of the network.
using Reply = Ref<RORUR::Http::Response>;
using Finished = std::function<void(const Reply&, int code, const String& msg)>;

}  // namespace Palvo::Connection

namespace Palvo::Connection::Http {

// Gives a queued request the game's manners: the busy sign, nobody can tap or go back meanwhile, the server's refusals
// are shown, and what fails on the way can be tried again. With kRetryRefused, a refused request is sent again after the
// server's message.
constexpr bool kRetryRefused = true;
void Request(const Ref<RORUR::Http::Request>& request, const Finished& finished, bool retryRefused = false);

// Told the code of each refusal and failure before the user is: whatever plays by itself stops.
extern Callback<int> onTrouble;

}  // namespace Palvo::Connection::Http
