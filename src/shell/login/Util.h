#pragma once

#include "engine/String.h"

namespace RORUR::Login {

constexpr int kPlatform = 2;  // of the client, as the server counts them

String GetPasswordDigest(const String& password);
String GetLoginSecureID(const String& account);  // proves to the server that this client knows their salt

}  // namespace RORUR::Login
