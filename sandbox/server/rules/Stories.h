#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest::User {
struct UserDramaPlayResponse;
}

// The stories between the screens: on the way home, and to a match.
namespace sandbox {

class World;

void tellStory(World& world, int place, Palvo::HttpRequest::User::UserDramaPlayResponse& reply);  // refuses when none is due
// Home is about to be seen. Whether a story has just been told on the way: that is news enough for one visit.
bool hasJustHeardStory(World& world, bool goesOnByItself);

}  // namespace sandbox
