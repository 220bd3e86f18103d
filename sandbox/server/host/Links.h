#pragma once

#include <string>
#include <vector>

namespace sandbox {

// Tells this user's desktop that the game's links open it by this command, as installing an app does on a phone.
// The last word of the command is the path of the game.
void registerLinks(const std::vector<std::string>& command);

// Calls the game that runs already to the front; false when no window of it is open.
bool callGame();

}  // namespace sandbox
