// What players do between scenes, and the packages of all motions of a match.
#include "matchcore/Gait.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/PlayerMotions.h"
#include "matchcore/Playset.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/figures/Acting.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/matches/Playsets.h"

#include <numbers>

namespace content {
namespace {

using engine::Motion;
using sandbox::matches::Beat;
using sandbox::matches::Curve;
using sandbox::matches::turned;
using Id = PLAYER_MOTION_ID;

// Where a foot lands and where it lifts off again, in metres ahead of the hips.
constexpr float kLands = .4f;
constexpr float kLifts = kLands - Gait::kFootTravel;

// Swings once within a cycle, from 1 to -1 and back.
float wave(float share) { return std::cos(share * 2 * std::numbers::pi_v<float>); }

// A foot's way through the air. Keys are shares of that way, each with the foot's pitch, height and distance ahead of the hips.
Curve swingOf(std::initializer_list<std::pair<float, Vec3>> keys) {
    Curve curve;
    for (auto& [share, key] : keys) curve.add(share, key);
    return curve;
}

// Puts both feet where they are at a share of the cycle: each is on the ground first, then in the air. `wide` is how far each is
// from the middle.
void placeFeet(Stance& stance, const Gait& gait, const Curve& swing, float share, float wide) {
    float pitchAtLift = swing.at(0).x;
    for (int side : {0, 1}) {
        float footShare = share + (side ? 0 : .5f);  // the left foot is half a cycle away from the right one
        footShare -= std::floor(footShare);

        // On the ground, a foot goes back evenly, while its heel begins to rise.
        float down = footShare / gait.stance;  // the share of its time on the ground; above 1 it is in the air
        Vec3 onGround = {pitchAtLift * ramp(.45f, 1, down), 0, kLands - Gait::kFootTravel * down};
        Vec3 key = down <= 1 ? onGround : swing.at((footShare - gait.stance) / (1 - gait.stance));

        stance.soles[side] = {side ? wide : -wide, key.y, key.z};
        stance.feet[side] = {key.x, side ? 5.f : -5.f, 0};  // the toes point a little outwards
    }
}

// Turns somebody who runs straight ahead into one who runs another way, in degrees from where he looks. Feet and hips go that way;
// chest and head turn back, as far as they can.
Stance towards(Stance stance, float way) {
    float back = std::clamp(-way, -105.f, 105.f);  // a little of it is turned by the hips, more by the chest, most by the head
    stance.hips = turned(stance.hips, way);
    stance.tilt.y += way + .15f * back;
    stance.chest.y += .3f * back;
    stance.head.y += .5f * back;
    for (int side : {0, 1}) {
        stance.soles[side] = turned(stance.soles[side], way);
        stance.feet[side].y += way;
    }
    return stance;
}

// Breathing, and the weight that goes from foot to foot.
Stance alive(Stance stance, float share, float strength) {
    stance.hips = stance.hips + Vec3(.008f * wave(share + .25f), .006f * wave(share), 0) * strength;
    stance.chest.x += strength * wave(share);
    for (Vec3& hand : stance.hands) hand.y += .005f * strength * wave(share - .1f);
    return stance;
}

// A motion on the spot, which goes from pose to pose.
struct Standing {
    Id id;
    std::vector<Beat> poses;  // their `frame` is a share of the clip
    float life = 0;           // how strongly he breathes and sways
    float looksAway = 0;      // degrees by which he has turned his head and chest at the end
};

using enum Shape;
const Standing kStanding[] = {
    // motion, poses as {share, shape, mirrored}, life, looksAway
    {Id::E_GOAL027_PAUSE, {{0, Cheer}}},
    {Id::E_LOSE_01_PAUSE, {{0, Tired}}},
    {Id::E_LOSE_02_PAUSE, {{0, HandsOnHead}}},
    {Id::E_LOSE_04_PAUSE, {{0, HandsOnHips}}},
    {Id::E_LOSE_06_PAUSE, {{0, Despair}}},
    {Id::G_IDLE_XF, {{0, KeeperReady}}, 2},
    {Id::G_JUMP_RW_MISS, {{0, Sit}}},
    {Id::P_GETUP_BF, {{0, Supine}, {.35f, Sit}, {.7f, Kneel}, {1, Ready}}},
    {Id::P_GETUP_FF, {{0, Prone}, {.15f, Prone}, {.6f, Kneel}, {1, Ready}}},
    {Id::P_IDLE_XF, {{0, Stand}}, .7f},
    {Id::P_IDLEFATIGUE_OFF, {{0, Tired}, {1, Stand}}},
    {Id::P_IDLEFATIGUE_ON, {{0, Stand}, {1, Tired}}},
    {Id::P_IDLEFATIGUE_XF, {{0, Tired}}, 2.5f},
    {Id::P_IDLEREADY_ON, {{0, Stand}, {1, Ready}}},
    {Id::P_IDLEREADY_XF, {{0, Ready}}, 1.3f},
    {Id::P_RUNSTOP_BF, {{0, Crouch}, {1, Ready}}},
    {Id::P_RUNSTOP_FF, {{0, Touch}, {1, Ready}}},
    {Id::P_RUNSTOP_LF, {{0, Feint}, {1, Ready}}},
    {Id::P_RUNSTOP_RF, {{0, Feint, true}, {1, Ready}}},
    {Id::P_WALLIDLE_XF, {{0, Wall}}, 1},
    {Id::P_WALLJUMP_XF, {{0, Wall}, {.1f, Crouch}, {.4f, WallJump}, {.72f, Crouch}, {1, Wall}}},
    {Id::P_WALLJUMPROTE_XB, {{0, Wall}, {.1f, Crouch}, {.4f, WallJump}, {.72f, Crouch}, {1, Wall}}, 0, 100},
};

float secondsOf(Id id) { return float(GetPlayerMotionInfo(id)->endFrame) / 30; }  // 30 frames a second

Ref<Motion> standingClip(const Standing& row) {
    auto stance = [](const Beat& beat) { return beat.mirrored ? stanceOf(beat.shape).mirrored() : stanceOf(beat.shape); };
    return bake(GetPlayerMotionName(row.id), secondsOf(row.id), GetPlayerMotionInfo(row.id)->loop, [&](float share) {
        Stance now = stance(row.poses[0]);
        for (size_t i = 1; i < row.poses.size(); ++i)
            now = now.between(stance(row.poses[i]), ramp(row.poses[i - 1].frame, row.poses[i].frame, share));
        now.chest.y += .4f * row.looksAway * share;
        now.head.y += .6f * row.looksAway * share;
        return solve(alive(now, share, row.life));
    });
}

void add(Packer& to, const Ref<Motion>& clip) { to.add(clip->name + ".anim", *clip); }

void packFreeMotions(Packer& to) {
    constexpr float kWays[] = {180, 0, -90, 90};  // degrees: back, ahead, left and right, as the ids follow each other
    constexpr float kStartLean = 9;               // degrees
    for (int i = 0; i < 4; ++i)
        for (Id first : {Id::P_RUN_BF, Id::P_RUNSTART_BF, Id::P_WALK_BF}) {
            Id id = Id(int(first) + i);
            bool runs = first != Id::P_WALK_BF;
            float lean = first == Id::P_RUNSTART_BF ? kStartLean : 0;
            add(to, strideClip(GetPlayerMotionName(id), secondsOf(id), runs, kWays[i], lean));
        }
    for (const Standing& row : kStanding) add(to, standingClip(row));
}

}  // namespace

Stance running(float share, float way) {
    static const Curve swing = swingOf({{0, {48, 0, kLifts}}, {.2f, {100, .27f, -.56f}}, {.48f, {78, .3f, -.16f}},
        {.74f, {15, .22f, .4f}}, {.9f, {-6, .09f, .52f}}, {1, {0, 0, kLands}}});
    float ahead = wave(share - .88f);      // 1 when the right leg is in front, -1 when the left one is
    float rise = wave(2 * (share - .4f));  // 1 in the middle of each flight, when no foot is on the ground
    Stance stance = {.hips = {0, -.065f + .032f * rise, 0},
        .tilt = {10, -8 * ahead, 2 * wave(share - .15f)},
        .chest = {4, 19 * ahead, 0},
        .head = {-10, -11 * ahead, 0}};
    stance.hands[0] = {-.24f + .06f * ahead, 1.13f + .11f * ahead, .12f + .24f * ahead};
    stance.hands[1] = {.24f + .06f * ahead, 1.13f - .11f * ahead, .12f - .24f * ahead};
    placeFeet(stance, kRun, swing, share, .08f);
    return towards(stance, way);
}

Stance walking(float share, float way) {
    static const Curve swing =
        swingOf({{0, {38, 0, kLifts}}, {.3f, {42, .06f, -.17f}}, {.75f, {-6, .06f, .3f}}, {1, {0, 0, kLands}}});

    // Going back, he keeps facing the play, lower and on guard. His steps are those of walking ahead, played backwards. Every clip
    // begins when the right foot lands: backwards, that is the moment in which it lifts off.
    bool backpedals = std::abs(way) > 135;
    if (backpedals) share = kWalk.stance - share;

    float ahead = wave(share);
    Stance stance = stanceOf(backpedals ? Shape::Ready : Shape::Stand);

    // Halfway through each step, one leg stands alone: the hips are over it, and highest.
    float sway = wave(share - .28f);
    float rise = wave(2 * (share - .28f));
    stance.hips = {.015f * sway, stance.hips.y - .012f + .016f * rise, 0};

    stance.tilt.y = -6 * ahead;
    stance.chest.y = 11 * ahead;
    stance.head.y = -5 * ahead;
    stance.hands[0] = stance.hands[0] + Vec3(0, .03f + .03f * ahead, .17f * ahead);
    stance.hands[1] = stance.hands[1] + Vec3(0, .03f - .03f * ahead, -.17f * ahead);

    placeFeet(stance, kWalk, swing, share, backpedals ? .14f : .1f);
    return backpedals ? stance : towards(stance, way);
}

Ref<Motion> strideClip(const String& name, float seconds, bool runs, float way, float lean) {
    constexpr bool kLoops = true;
    constexpr int kKeys = 50;  // so many that there is one wherever a foot lands or lifts
    auto pose = [&](float share) {
        Stance stance = runs ? running(share, way) : walking(share, way);
        stance.tilt.x += lean;
        stance.head.x -= lean;
        return solve(stance);
    };
    return bake(name, seconds, kLoops, pose, kKeys);
}

void makeMatchMotions(const std::string& folder) {
    using namespace sandbox::matches;
    constexpr bool kIsRival = true;
    auto nameOf = [](const Scene& scene, Role role) { return String(scene.name) + GetActorRoleAdditiveString(role); };
    Packer to(folder);

    to.begin(MATCH_MOTION_PACKAGE);
    packFreeMotions(to);
    for (const Scene& scene : scenes()) {
        add(to, Acting(scene).clip(nameOf(scene, actorOf(scene.family))));
        if (scene.hasRival()) add(to, Acting(scene, kIsRival).clip(nameOf(scene, rivalOf(scene.family))));
    }
    to.end();

    to.begin(MATCH_BALL_MOTION_PACKAGE);
    for (const Scene& scene : scenes())
        if (scene.hasBall()) add(to, ballClip(nameOf(scene, Role::BAL), scene));
    to.end();
}

}  // namespace content
