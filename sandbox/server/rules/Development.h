#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Grow {
struct SSvPlayerMultiEnhanceInfo;
}
}  // namespace Palvo::HttpRequest

// How players get better at what they can do.
namespace sandbox {

class World;

constexpr int kMostLevel = 5;  // of skills, and of what a play style adds

// What it takes to bring all of it to this level, and what comes of it. 0 is one step for each.
Ref<Palvo::HttpRequest::Grow::SSvPlayerMultiEnhanceInfo> enhancementOf(
    World& world, const Palvo::HttpRequest::SSvPlayerDetail& player, int level);
void enhance(World& world, Palvo::HttpRequest::SSvPlayerDetail& player, int level);  // refuses without the money

// All levels that he has still to reach.
Array<Ref<Palvo::HttpRequest::Grow::SSvPlayerMultiEnhanceInfo>> enhancementsOf(
    World& world, const Palvo::HttpRequest::SSvPlayerDetail& player);

}  // namespace sandbox
