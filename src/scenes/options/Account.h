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

// Takes an account over to this device once the user has proved that it is his. Then he is told so, and begins at the title.
// If he leaves the screen before he has proved it, nothing happens.
void TakeOver(Palvo::Scene::Base& screen, const Ref<RORUR::Login::AccountTransfer>& proof, const char* message);

}  // namespace Palvo::Scenes
