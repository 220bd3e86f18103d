#pragma once

#include "engine/ui.h"
#include "shell/login/Manager.h"
#include "shell/login/Transfer.h"
#include "shell/scene/Base.h"

// What the screens share that move an account to another device.
namespace Palvo::Scenes {

// The length of the password that was set on this device; nobody keeps the password itself.
inline constexpr const char* kPasswordLength = "PASSWORD_COUNT";

// Shows those of the outside logins that can be used here; false when there is none.
bool ShowLogins(Button& facebook, Button& apple);

// Takes an account over, unless the screen is left before it is proved whose it is. It is this device's from then on: the
// user is told, and begins at the title.
void TakeOver(Palvo::Scene::Base& screen, const Ref<RORUR::Login::AccountTransfer>& proof, const char* message);

}  // namespace Palvo::Scenes
