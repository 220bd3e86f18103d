#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest::User {
struct UserDramaPlayResponse;
}

// The stories between the screens: on the way home, and to a match.
namespace sandbox {

class World;

// Refuses when no story is due at this place, a DRAMA_PLAY_PHASE of GameDef.
void tellStory(World& world, int place, Palvo::HttpRequest::User::UserDramaPlayResponse& reply);
// Called when the screen behind the story is seen: if the game closes before that, the story is told again.
void endStoryBeforeMatch(World& world);
void endStoryOfSeason(World& world);  // the review that follows is shown again, too, if the game closes before it is left
// Called when the next season begins: if the last one's story is still to be told, only its present comes.
void dropStoryOfSeason(World& world);
void noteStoryOfGroups(World& world, const char* story);  // how the groups of a cup have ended; told on the next way home
void rememberWinter(World& world);  // remembers a winter that went by without a match, so that the next month tells of it
// Called when home is seen. True if the user has just read a story on the way there: then home has no other news for him.
bool endStoryAtHome(World& world, bool goesOnByItself);

}  // namespace sandbox
