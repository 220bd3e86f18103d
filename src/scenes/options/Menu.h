#pragma once

// What the menus of options share.
namespace Palvo::Scenes {

void OpenSystemSettings();  // the system's page about this game

}  // namespace Palvo::Scenes
