#pragma once

#include "api/Skit.h"

namespace sandbox {

class World;
struct Played;

// A match of the club leaves players hurt, booked and banned, and changes their condition. In those who have shown what their
// play style asks for, it bursts: until the next match they are better at what it is about.
void changeForm(World& world, const Played& played);
Ref<Palvo::HttpRequest::SSvDramaInfo> storyOfBurst(World& world);  // none when there is nothing to tell

}  // namespace sandbox
