#pragma once

#include "engine/Callback.h"

namespace Palvo::HttpRequest::PvPArena {
struct SSvPvPArenaInfo;
}
namespace Palvo::Scene {
class Base;
}

namespace Palvo::Scenes::MatchPvP {

// Offers to refill the battle points for coins. `arena` takes what the server answers, then `refilled` is called.
void RecoverBp(Palvo::Scene::Base& scene, const Ref<HttpRequest::PvPArena::SSvPvPArenaInfo>& arena, const Callback<>& refilled);

}  // namespace Palvo::Scenes::MatchPvP
