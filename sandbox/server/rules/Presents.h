#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// The present box, where prizes wait until the user takes them.
namespace sandbox {

class World;

void present(World& world, const Ref<Palvo::HttpRequest::SSvPrize>& prize, const String& name, const String& cause);
bool isPerson(const Palvo::HttpRequest::SSvPrize& prize);  // a player or a head coach; they have a tab of their own

}  // namespace sandbox
