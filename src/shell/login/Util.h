#pragma once

#include "engine/String.h"

namespace RORUR::Login {

constexpr int kPlatform = 2;  // the platform of this client, as the server numbers them

// ---- Manager.cpp
String GetPasswordDigest(const String& password);
String GetLoginSecureID(const String& account);  // proves to the server that this client knows its salt

}  // namespace RORUR::Login
