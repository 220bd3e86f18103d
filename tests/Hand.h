#pragma once

#include "engine/Object.h"

#include <string>
#include <string_view>

namespace Palvo::Open {
class Builder;
}
namespace sandbox {
class Server;
}

// What a person does and sees. Elements go by their name or by the text on them; `row` counts in a list, from 0.

// Taps it, once it can be reached, and settles. "back" is the back key. Fails with what lies over it.
void press(std::string_view what, int row = 0);
std::string shown(std::string_view what, int row = 0);      // the text on it; "" when it isn't there
bool usable(std::string_view what, int row = 0);            // there, switched on, and under nothing
void settle(int frames = 30);
void picture(std::string_view name);                        // build/pictures/<name>.png, to look at

// The game with a local server of its own. What is worked at elsewhere, by the server or a worker, takes none of its time.
void boot();                                                // to an empty screen
void logIn();
void open(const Ref<Palvo::Open::Builder>& screen);         // the same and both before it, for tests of one screen
void answer(const std::string& call, const std::string& reply);   // "UserProfileView", and JSON or a fault of Server::next
std::string lastSent();                                     // "UserProfileTitleSet.do title_id=2"
sandbox::Server& server();
void pass(float seconds);                                   // in one frame, whoever is waited for
