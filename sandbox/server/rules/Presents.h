#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
namespace Home {
struct SSvPresent;
}
}  // namespace Palvo::HttpRequest

// The present box, where prizes wait until the user takes them.
namespace sandbox {

class World;

// Puts a prize into the present box, where it waits for so many days; 0: for ever.
void present(World& world, const Ref<Palvo::HttpRequest::SSvPrize>& prize, const String& name, const String& cause, int days = 0);
String nameOf(World& world, const Palvo::HttpRequest::SSvPrize& prize);
String infoOf(World& world, const Palvo::HttpRequest::SSvPrize& prize);  // what an item does, or who somebody is
// The second career has no draws, wears or building materials: what only the main one can use is kept for it.
bool isOfUse(World& world, const Palvo::HttpRequest::SSvPrize& prize);
Array<Ref<Palvo::HttpRequest::Home::SSvPresent>> waitingPresents(World& world);
// Whether it is a player or a head coach; these have a tab of their own.
bool isPerson(const Palvo::HttpRequest::SSvPrize& prize);

}  // namespace sandbox
