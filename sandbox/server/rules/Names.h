#pragma once

#include "engine/String.h"

// What players are called. Those of the catalogue from abroad have names of their own there.
namespace sandbox {

constexpr int kJapan = 1;

// The name of one of the 140 people at home whom the user can have. `family` may be any number: surnames are repeated.
String nameAtHome(int person, int family);
bool hasNames(int country);
String nameOfRival(int country, int club, int place);                     // of the player in this place of the club's squad
String fullName(int country, const String& given, const String& family);  // in the order that the country uses
String familyOf(const String& name);

}  // namespace sandbox
