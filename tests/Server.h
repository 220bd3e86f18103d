#pragma once

#include "sandbox/server/host/Server.h"

#include <string>

// The local game server of this test. It starts when it is first asked for, and the client finds it.
sandbox::Server& server();

// Replaces the reply to the next such call: "UserProfileView", R"({…})".
void answer(const std::string& call, const std::string& reply);
std::string lastSent();  // as "UserProfileTitleSet.do title_id=2"

// The manager of the bundles as a login leaves it, and what the local host has.
void openBundles(bool readList = true);
