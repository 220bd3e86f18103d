// The ways to the developers' tools from inside a running game.
#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

namespace Palvo::DebugMenu {

// Logs in and loads the list of files and the master data, without the title's questions. `finished` gets false when that has
// failed, and the log says why.
void ForceLogin(const Callback<bool>& finished);
void OpenTool(const String& sceneId);  // needs a login; without one it leads to the title
void StartDebugMenu();                 // makes the menu, with a page that opens every tool

}  // namespace Palvo::DebugMenu
