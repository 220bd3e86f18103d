// How a staged scene is written down: who goes where, with which gestures, and from where it is seen.
// Seconds, metres and degrees; x is to the right, z ahead.
#pragma once

#include "sandbox/content/figures/Acting.h"

namespace content {

// clang-format off
enum class Gesture : uint8_t {
    None, Attention, ArmsFolded, HandOnHeart, Wave, Applaud, ApplaudCrowd, Handshake, HighFive, Stretch, Beckon, Talk,
    Cheer, Jump, FistPump, Punch, Aeroplane, KneeSlide, PointUp, PointAhead, Salute, Dance, Cradle, Archer, Flex, Somersault,
    Hug, Dejected, HandsOnHead, Despair, Sit, Winded, Plead, Protest, Hurt, Tend,
    Whistle, Pocket, ShowCard, SendOff, HoldTrophy, LiftTrophy,
    Count
};
// clang-format on

inline float inFrames(float seconds) { return seconds * 30; }  // an Action counts frames

struct Cue {
    float time;  // it lasts until the next one
    Gesture gesture;
};

// Where somebody is at a moment, and which way he looks: 0 is ahead, 90 to the right.
struct Step {
    float time = 0, x = 0, z = 0, turn = 0;
};

// What one person does. Its functions are in Gestures.cpp.
struct Part {
    sandbox::matches::Action action;
    std::vector<Cue> cues;
    float floor = 0;  // how high he stands

    Part() = default;
    Part(std::vector<Step> path, std::vector<Cue> cues = {});  // after his last step he stays where he is
    Vec3 placeAt(float time) const { return action.actor.at(inFrames(time)).place(); }
    Ref<engine::Motion> clip(const String& name, float length, int keysASecond = 30) const;
};

// The camera glides from one place to another while it looks at something. The next shot begins with a cut.
struct Shot {
    float time;
    std::function<Vec3(float time)> subject;
    Vec3 from, to;                             // the camera's way, in metres from the subject
    std::function<Vec3(float time)> aim = {};  // what it looks at, where that is not the subject
    float fov = 63;
    float endFov = fov;
};

// ---- Shots.cpp

std::function<Vec3(float)> fixed(Vec3 place);
std::function<Vec3(float)> following(const Part& part, float height = 1.15f);  // a point so high above somebody's feet

// Moves the node "camera", whose x scale is the field of view.
Ref<engine::Motion> cameraClip(const String& name, const std::vector<Shot>& shots, float length);

}  // namespace content
