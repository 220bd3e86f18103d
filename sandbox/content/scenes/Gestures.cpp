// What people do with arms, head and trunk while their feet follow a path.
#include "sandbox/content/figures/People.h"
#include "sandbox/content/scenes/Staging.h"

#include <numbers>
#include <optional>

namespace content {
namespace {

using engine::BonePose;
using enum Shape;

constexpr float kBlend = .3f;        // seconds from one gesture to the next
constexpr float kSomersault = .85f;  // seconds
constexpr float kTurn = 2 * std::numbers::pi_v<float>;

// How a hand is turned: as the forearm carries it, with the fingers up and the palm ahead, or below a trophy.
enum Grip : uint8_t { Loose, Upright, Trophy };

struct Hand {
    std::optional<Vec3> place;  // none: as the body has it
    Vec3 swing;                 // metres to either side of its place
    Grip grip = Loose;
};
struct GestureRow {
    Shape shape = Run;  // Run: as he stands or moves anyway
    Vec3 chest, head;   // their angles, added to those of the shape
    Hand left, right;
    float beats = 1.5f;  // swings a second. Four seconds must hold whole ones, since a ceremony is repeated after that time
    float hop = 0;       // metres into the air
    Vec3 sway;           // how far the chest turns to either side
};

// clang-format off
constexpr Vec3 kNo = {0, 0, 0};
constexpr Hand kFree = {};
constexpr Hand at(float x, float y, float z, Vec3 swing = kNo, Grip grip = Loose) { return {Vec3(x, y, z), swing, grip}; }
const GestureRow kGestures[] = {
    //                  shape        chest         head          left hand                                right hand, beats, hop, sway
    /* None         */ {},
    /* Attention    */ {Run,         {-3, 0, 0},   {-3, 0, 0},   at(-.1f, 1, -.17f),                      at(.1f, 1, -.17f)},
    /* ArmsFolded   */ {Run,         {-3, 0, 0},   kNo,          at(-.02f, 1.25f, .19f),                  at(.02f, 1.19f, .2f)},
    /* HandOnHeart  */ {Run,         {-4, 0, 0},   {-7, 0, 0},   kFree,                                   at(.05f, 1.27f, .17f)},
    /* Wave         */ {Run,         {-3, 0, 3},   {-8, 10, 0},  kFree,                                   at(.42f, 1.8f, .14f, {.1f, 0, 0}, Upright)},
    /* Applaud      */ {Run,         kNo,          kNo,          at(-.08f, 1.25f, .3f, {.05f, 0, 0}),     at(.08f, 1.25f, .3f, {-.05f, 0, 0}), 3},
    /* ApplaudCrowd */ {Run,         {-5, 0, 0},   {-2, 0, 0},   at(-.11f, 1.88f, .27f, {.06f, 0, 0}),    at(.11f, 1.88f, .27f, {-.06f, 0, 0}), 2.5f},
    /* Handshake    */ {Run,         {6, -8, 0},   {0, 8, 0},    kFree,                                   at(.07f, 1.14f, .36f, {0, .025f, 0}), 2.5f},
    /* HighFive     */ {Run,         {3, 0, 0},    {-5, 0, 0},   at(-.27f, 1.75f, .32f, kNo, Upright),    at(.27f, 1.75f, .32f, kNo, Upright)},
    /* Stretch      */ {Run,         kNo,          kNo,          at(-.3f, 1.92f, .04f),                   at(.3f, 1.92f, .04f), .5f, 0, {0, 0, 22}},
    /* Beckon       */ {Run,         {0, 18, 0},   {0, 40, 0},   kFree,                                   at(.5f, 1.6f, .1f, {.04f, .06f, .2f}), 2},
    /* Talk         */ {Run,         {3, 0, 0},    kNo,          kFree,                                   at(.22f, 1.25f, .36f, {.03f, .06f, 0}), 2},
    /* Cheer        */ {Run,         {-7, 0, 0},   {4, 0, 0},    at(-.44f, 1.84f, .1f, {0, .05f, 0}),     at(.44f, 1.84f, .1f, {0, .05f, 0})},
    /* Jump         */ {Stand,       {-5, 0, 0},   {2, 0, 0},    at(-.42f, 1.76f, .12f, {0, .12f, 0}),    at(.42f, 1.76f, .12f, {0, .12f, 0}), 1.5f, .24f},
    /* FistPump     */ {Ready,       {-10, 0, 0},  {8, 0, 0},    at(-.28f, 1.2f, .24f, {0, .09f, 0}),     at(.28f, 1.3f, .26f, {0, .16f, 0}), 2, 0, {-6, 0, 0}},
    /* Punch        */ {Stand,       {-6, -10, 6}, {2, 0, 0},    at(-.32f, 1.15f, .1f),                   at(.32f, 1.68f, .18f, {0, .28f, 0}), 1, .42f},
    /* Aeroplane    */ {Run,         {-4, 0, 0},   {-8, 0, 0},   at(-.72f, 1.44f, -.04f),                 at(.72f, 1.44f, -.04f), .5f, 0, {0, 0, 22}},
    /* KneeSlide    */ {Despair,     {-48, 0, 0},  {-12, 0, 0},  at(-.6f, 1.68f, .04f),                   at(.6f, 1.68f, .04f)},
    /* PointUp      */ {Run,         {-9, 0, 0},   {-26, 0, 0},  at(-.33f, 1.92f, .16f, kNo, Upright),    at(.33f, 1.92f, .16f, kNo, Upright)},
    /* PointAhead   */ {Run,         {0, -14, 0},  {0, 12, 0},   kFree,                                   at(.32f, 1.52f, .5f)},
    /* Salute       */ {Stand,       {-6, 0, 0},   {-3, 0, 0},   kFree,                                   at(.25f, 1.62f, .12f)},
    /* Dance        */ {Ready,       {-12, 0, 0},  {8, 0, 0},    at(-.34f, 1.4f, .24f, {0, .24f, 0}),     at(.34f, 1.4f, .24f, {0, -.24f, 0}), 1.5f, 0, {0, 22, 12}},
    /* Cradle       */ {Stand,       {6, 0, 0},    {10, 0, 0},   at(-.08f, 1.14f, .3f, {.15f, 0, 0}),     at(.08f, 1.12f, .3f, {.15f, 0, 0}), 1, 0, {0, 20, 0}},
    /* Archer       */ {Ready,       {-20, 0, -14}, {2, -40, 0}, at(-.66f, 1.68f, .1f),                   at(.08f, 1.42f, .24f)},
    /* Flex         */ {Ready,       {-16, 0, 0},  {6, 0, 0},    at(-.42f, 1.66f, .04f, {.02f, 0, 0}),    at(.42f, 1.66f, .04f, {-.02f, 0, 0})},
    /* Somersault   */ {Crouch,      {14, 0, 0},   {14, 0, 0},   at(-.2f, 1.05f, .34f),                   at(.2f, 1.05f, .34f)},
    /* Hug          */ {Run,         {6, 0, 0},    kNo,          at(-.42f, 1.46f, .34f),                  at(.42f, 1.46f, .34f, {0, .03f, 0}), 3},
    /* Dejected     */ {Run,         {9, 0, 0},    {26, 0, 0},   at(-.22f, 1.05f, .04f),                  at(.22f, 1.05f, .04f), .5f, 0, {0, 5, 0}},
    /* HandsOnHead  */ {Run,         {-4, 0, 0},   {-2, 0, 0},   at(-.23f, 1.7f, 0),                      at(.23f, 1.7f, 0), .5f, 0, {0, 7, 0}},
    /* Despair      */ {Despair,     kNo,          kNo,          at(-.1f, 1.44f, .26f),                   at(.1f, 1.44f, .26f), .5f, 0, {3, 0, 0}},
    /* Sit          */ {Sit,         kNo,          {18, 0, 0},   kFree,                                   kFree, .5f, 0, {2, 0, 0}},
    /* Winded       */ {Tired,       kNo,          {16, 0, 0},   kFree,                                   kFree, 1, 0, {3, 0, 0}},
    /* Plead        */ {Run,         {4, 0, 0},    {-4, 0, 6},   at(-.42f, 1.14f, .26f, {0, .04f, 0}),    at(.42f, 1.14f, .26f, {0, .04f, 0}), 2},
    /* Protest      */ {Run,         {8, 0, 0},    {-8, 0, 0},   at(-.08f, 1.28f, .2f),                   at(.36f, 1.36f, .3f, {.1f, .12f, 0}), 2, 0, {0, 6, 0}},
    /* Hurt         */ {Sit,         {20, 0, 0},   {4, 0, 0},    at(.04f, 1.24f, .42f),                   at(.22f, 1.24f, .42f), .75f, 0, {8, 0, 4}},
    /* Tend         */ {Kneel,       kNo,          {22, 0, 0},   kFree,                                   at(.24f, 1.34f, .46f, {0, .02f, 0})},
    /* Whistle      */ {Run,         kNo,          kNo,          at(-.03f, 1.46f, .22f),                  kFree},
    /* Pocket       */ {Run,         kNo,          {14, 0, 0},   kFree,                                   at(.02f, 1.27f, .18f)},
    /* ShowCard     */ {Run,         {-4, 0, 4},   {-2, 0, 0},   kFree,                                   at(.3f, 1.97f, .14f, kNo, Upright)},
    /* SendOff      */ {Run,         {-4, 0, 4},   {0, -14, 0},  at(-.7f, 1.48f, .14f),                   at(.3f, 1.97f, .14f, kNo, Upright)},
    /* HoldTrophy   */ {Ready,       kNo,          {12, 0, 0},   at(-.09f, .94f, .2f),                    at(.08f, .92f, .2f, kNo, Trophy)},
    /* LiftTrophy   */ {Run,         {-7, 0, 0},   {4, 0, 0},    at(-.12f, 1.84f, .27f, {0, .06f, 0}),    at(.06f, 1.84f, .27f, {0, .06f, 0}, Trophy), .75f},
};
// clang-format on
static_assert(std::size(kGestures) == size_t(Gesture::Count));

// Somebody who moves like this, and has been making a gesture for so many seconds.
Stance gestured(const Stance& moving, Gesture gesture, float seconds) {
    const GestureRow& row = kGestures[int(gesture)];
    float wave = std::sin(seconds * row.beats * kTurn);

    Stance made = stanceOf(row.shape, moving);
    made.chest = made.chest + row.chest + row.sway * wave;
    made.head = made.head + row.head;
    for (auto [side, hand] : {std::pair{0, row.left}, {1, row.right}})
        if (hand.place) made.hands[side] = *hand.place + hand.swing * wave;

    // Into the air, and deep into the knees between two hops.
    constexpr float kToesDown = 250, kMostDown = 45;  // degrees: for each metre in the air, and at most
    float air = row.hop * std::max(wave, 0.f);
    made.hips.y += air + row.hop * .45f * std::min(wave, 0.f);
    for (int side : {0, 1}) {
        made.soles[side].y += air * 1.1f;  // a little more than the hips, so that the knees bend
        made.feet[side].x += std::min(air * kToesDown, kMostDown);
    }

    if (gesture == Gesture::Somersault)  // with the legs drawn up
        for (Vec3& sole : made.soles) sole.y += .4f;
    return made;
}

// Turns a hand if its grip asks for it, as far as `weight` says. `heading` is where he looks, in degrees.
void turnHand(BonePose& pose, Bone hand, Grip grip, float weight, float heading) {
    if (grip == Loose) return;
    float side = hand == LHand ? -1.f : 1.f;
    // In degrees. The hand is modelled with its fingers outwards and 50 degrees down, so a turn by 140 makes them point up.
    Vec3 fingersUp = {0, heading - 90 * side, 140 * side};
    Vec3 belowTrophy = {0, heading, 170};
    Quat wanted = Quat::euler(grip == Upright ? fingersUp : belowTrophy);
    skeleton().turnTo(pose, hand, Quat::between(skeleton().placeOf(pose, hand).rotation, wanted, weight));
}

void somersault(BonePose& pose, float seconds) {
    constexpr float kHeight = .75f;  // metres that he rises
    float share = std::clamp(seconds / kSomersault, 0.f, 1.f);
    pose[Bip].position.y += 4 * kHeight * share * (1 - share);
    pose[Bip].rotation = pose[Bip].rotation * Quat::euler({360 * ramp(0, 1, share), 0, 0});
}

}  // namespace

Part::Part(std::vector<Step> path, std::vector<Cue> cues) : cues(std::move(cues)) {
    for (auto& step : path) action.actor.path.push_back({inFrames(step.time), step.x, step.z, step.turn});
}

Ref<engine::Motion> Part::clip(const String& name, float length, int keysASecond) const {
    // If his path ends more than a frame before the clip, he stays where he is.
    auto whole = action;
    float end = inFrames(length);
    auto last = whole.actor.path.back();
    if (last.frame < end - 1) whole.actor.path.push_back({end, last.x, last.z, last.turn});

    Acting acting(whole);
    float ownBeat = float(Dice(name.view()).roll(100)) / 100;  // so that no two breathe and look about alike
    auto pose = [&](float share) {
        float time = share * length;

        // The gesture of this moment, and the one before it, which it replaces little by little.
        Cue before = {0, Gesture::None};
        Cue now = before;
        for (const Cue& cue : cues) {
            if (cue.time > time) continue;
            before = now;
            now = cue;
        }
        float weight = now.time > 0 ? ramp(now.time, now.time + kBlend, time) : 1;  // the first one is there at once

        // Nobody stands quite still.
        Stance moving = acting.stanceAt(inFrames(time));
        moving.chest.x += std::sin((time * .5f + ownBeat) * kTurn) * 1.2f;
        moving.head.y += std::sin((time * .25f + ownBeat) * kTurn) * 4;

        Stance old = gestured(moving, before.gesture, time - before.time);
        Stance current = gestured(moving, now.gesture, time - now.time);
        BonePose made = acting.poseAt(inFrames(time), old.between(current, weight));

        // A hand that is turned alike in both gestures stays so while one gives way to the other.
        float heading = whole.actor.at(inFrames(time)).turn;
        auto turn = [&](Bone hand, Grip from, Grip to) {
            turnHand(made, hand, from, from == to ? 1 : 1 - weight, heading);
            turnHand(made, hand, to, weight, heading);
        };
        const GestureRow& was = kGestures[int(before.gesture)];
        const GestureRow& is = kGestures[int(now.gesture)];
        turn(LHand, was.left.grip, is.left.grip);
        turn(RHand, was.right.grip, is.right.grip);

        if (now.gesture == Gesture::Somersault) somersault(made, time - now.time);
        made[Bip].position.y += floor;  // the floor that this Part stands on
        return made;
    };

    constexpr bool kLoops = true;
    return bake(name, length, !kLoops, pose, int(std::lround(length * float(keysASecond))));
}

}  // namespace content
