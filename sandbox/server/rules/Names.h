#pragma once

#include "engine/String.h"

// What players are called. Those of the catalogue from abroad have names of their own there.
namespace sandbox {

constexpr int kJapan = 1;

String nameAtHome(int person, int family);  // of the 140 people at home whom the user can have
bool hasNames(int country);
String nameOfRival(int country, int club, int place);
String fullName(int country, const String& given, const String& family);  // in the order that the country uses
String familyOf(const String& name);

}  // namespace sandbox
