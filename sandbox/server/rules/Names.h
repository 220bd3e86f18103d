#pragma once

#include "engine/String.h"

// What players are called. Only the names of players from abroad who can be scouted or drawn stand elsewhere, in Catalogue.cpp.
namespace sandbox {

constexpr int kJapan = 1;

// The name of one of the 140 people at home whom the user can have. `family` may be any number: surnames are repeated.
String nameAtHome(int person, int family);
bool hasNames(int country);                                               // whether nameOfRival() knows any for it
String nameOfRival(int country, int club, int place);                     // of the player in this place of the club's squad
String fullName(int country, const String& given, const String& family);  // in the order that the country uses
String familyOf(const String& name);

}  // namespace sandbox
