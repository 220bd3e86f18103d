#pragma once

#include "engine/String.h"

// What the many players abroad are called. The stars of the catalogue have names of their own.
namespace sandbox {

constexpr int kJapan = 1;

bool hasNames(int country);  // false for Japan, whose names stand elsewhere
String nameAbroad(int country, int index);
String fullName(int country, const String& given, const String& family);  // in the order that the country uses
String familyOf(const String& name);

}  // namespace sandbox
