#pragma once

#include "matchcore/SceneActors.h"
#include "sandbox/content/scenes/Staging.h"

#include <map>

namespace content {

class Packer;

// An event scene. A part is used only if the scene's SceneActorAssign lets that role take part.
struct Script {
    float length = 0;  // seconds
    std::map<SCENE_ACTORTYPE_ID, Part> parts;
    std::vector<Shot> shots;
    Vec3 ball = {0, .15f, 0};  // where the ball lies
};

// How a scorer celebrates: on his way, and when he has arrived.
struct Celebration {
    Gesture running, finale;
    ACTOR_HAND_SHAPE hands = ACTOR_HAND_SHAPE::ORIGINAL;
};
inline constexpr float kFinale = 1.9f;  // seconds until the finale begins

enum class Lens : uint8_t { Usual, Long };  // a long one sees the same from further away

Script scriptOf(const SceneActorAssign& scene);  // the script of a built-in scene
Script celebration(const Celebration& how, Lens lens);
Script hurryBack();  // for a team that is still behind

inline constexpr float kPodiumHeight = .48f;  // metres; winners stand on it at the ceremony

void packSceneProps(Packer& to);  // in Props.cpp
void packHighlights(Packer& to);  // in Highlights.cpp

}  // namespace content
