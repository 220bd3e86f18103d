#pragma once

#include "api/SavedFriends.h"

// The other users, whom the account may follow and play against.
namespace sandbox {

class World;

SavedFriends& friendsOf(World& world);
String ownFriendCode(World& world);  // by which others find the user

}  // namespace sandbox
