#include "sandbox/content/figures/Acting.h"

#include "matchcore/Bones.h"
#include "matchcore/Pitch.h"
#include "sandbox/content/figures/Flesh.h"

namespace content {
namespace {

using engine::BonePose;
using engine::Motion;
using sandbox::matches::Action;
using sandbox::matches::Beat;
using sandbox::matches::Contact;
using sandbox::matches::Limb;
using sandbox::matches::turned;
using sandbox::matches::Waypoint;

constexpr float kFullPace = .13f;  // metres a frame at which he runs with all his body
constexpr float kSwing = 5;        // frames before and after a contact that belong to it

int footOf(Limb limb) { return limb == Limb::LeftFoot ? 0 : limb == Limb::RightFoot ? 1 : -1; }
bool isHand(Limb limb) { return limb == Limb::Hands || limb == Limb::RightHand; }
float near(float frame, float contact) { return ramp(kSwing, 0, std::abs(frame - contact)); }

// Steps take 7 frames, both when he runs and when he only shifts his feet, and up to 12 when he walks.
float framesOfStep(float pace) { return pace < .01f ? 7 : 7 + 5 * ramp(.08f, .04f, pace) * ramp(.02f, .04f, pace); }

}  // namespace

Acting::Acting(const Action& action, bool isRival)
    : mAction(action), mIsRival(isRival), mMovement(isRival ? action.rival : action.actor) {
    auto& poses = mMovement.poses;
    float last = mMovement.path.back().frame;
    if (poses.empty() || poses.front().frame > mMovement.begins()) poses.insert(poses.begin(), {mMovement.begins(), Shape::Run});
    if (poses.back().frame < last) poses.push_back({last, Shape::Run});
    std::vector<Plant> plants = planSteps();
    for (int side : {0, 1}) layFoot(plants, side);
    for (const Contact& contact : mAction.contacts)
        if (isMine(contact)) meetBall(contact);
}

bool Acting::isMine(const Contact& contact) const { return contact.limb != Limb::None && contact.byRival == mIsRival; }

// ---- Feet

// While one foot plays the ball the other stands; the steps between are spread evenly.
std::vector<Acting::Plant> Acting::planSteps() const {
    std::vector<Plant> plants;
    for (const Contact& contact : mAction.contacts) {
        if (!isMine(contact) || footOf(contact.limb) < 0) continue;
        Plant next = {contact.frame, 1 - footOf(contact.limb), &contact};

        if (!plants.empty()) {
            // An even number of steps leads back to the same foot, an odd one to the other.
            Plant last = plants.back();
            int odd = last.side != next.side;
            float frames = next.frame - last.frame;
            float wanted = frames / framesOfStep(mMovement.paceAt(last.frame));
            int steps = std::max(2 * int(std::lround((wanted - float(odd)) / 2)) + odd, 2 - odd);
            for (int i = 1; i < steps; ++i)
                plants.push_back({last.frame + frames * float(i) / float(steps), (last.side + i) % 2});
        }

        plants.push_back(next);
    }

    if (plants.empty()) plants.push_back({mMovement.begins() + 2, 0});  // he plays no ball: any step will do to begin with

    // He comes running and runs on: the steps reach a few frames beyond both ends of his path.
    auto step = [&](const Plant& from, float way) {
        return Plant{from.frame + way * framesOfStep(mMovement.paceAt(from.frame)), 1 - from.side};
    };
    constexpr float kBeyond = 14;
    while (plants.front().frame > mMovement.begins() - kBeyond) plants.insert(plants.begin(), step(plants.front(), -1));
    while (plants.back().frame < mMovement.path.back().frame + kBeyond) plants.push_back(step(plants.back(), 1));
    return plants;
}

void Acting::layFoot(const std::vector<Plant>& plants, int side) {
    float sign = side ? 1 : -1;
    float lifted = 0;
    Vec3 last;
    bool isFirst = true;
    for (size_t i = 0; i < plants.size(); ++i) {
        const Plant& plant = plants[i];
        if (plant.side != side) continue;
        // Beyond its ends the path goes on straight, so that he is in his stride there.
        float within = std::clamp(plant.frame, mMovement.begins(), mMovement.path.back().frame);
        float pace = mMovement.paceAt(within);
        float inwards = within + (plant.frame < within ? 1 : -1);
        Waypoint body = mMovement.at(within);
        Vec3 beyond = (body.place() - mMovement.at(inwards).place()) * std::abs(plant.frame - within);
        float wide = pace > .05f && !plant.meanwhile ? .09f : .15f;  // who stands or kicks has his feet further apart
        Vec3 place = body * Vec3(sign * wide, 0, .09f) + beyond;

        // What this foot did with the ball before it came down, and what it will do next: the other foot stood meanwhile.
        const Contact* before = i > 0 ? plants[i - 1].meanwhile : nullptr;
        const Contact* after = i + 1 < plants.size() ? plants[i + 1].meanwhile : nullptr;
        // Half of the time that the foot is on the ground.
        float half = std::min(.32f / std::max(pace, .01f), .56f * framesOfStep(pace));
        float lands = plant.frame - half;
        float lifts = plant.frame + half;
        if (before) lands = std::min(std::max(lands, before->frame + kSwing), plant.frame - .5f);
        if (after) lifts = std::max(std::min(lifts, after->frame - kSwing), plant.frame + .5f);

        // The foot's way here: a kick, or a step, whose height grows with its length and his pace.
        float yaw = body.turn + sign * 7;
        if (before) {
            swingAt(*before, side);
        } else if (!isFirst) {
            float height = std::min((place - last).length() * (.06f + .11f * ramp(.05f, kFullPace, pace)), .3f);
            mSoles[side].add(lifted + .35f * (lands - lifted), last + (place - last) * .2f + Vec3(0, height, 0));
            mSoles[side].add(lifted + .75f * (lands - lifted), last + (place - last) * .82f + Vec3(0, .55f * height, 0));
            mFeet[side].add(lifted + .35f * (lands - lifted), {300 * height, yaw, 0});
        }

        // On the ground the foot stays where it is; at the end its heel rises.
        for (float frame : {lands, lifts}) mSoles[side].add(frame, place);
        for (float frame : {lands, plant.frame}) mFeet[side].add(frame, {0, yaw, 0});
        mFeet[side].add(lifts, {40 * ramp(0, .09f, pace), yaw, 0});

        last = place;
        lifted = lifts;
        isFirst = false;
    }
}

// Where a foot meets the ball: behind it, as seen from where a kick sends it. A mere touch has no power; there it is his side of it.
Vec3 Acting::footTarget(const Contact& contact) const {
    Vec3 ball = mAction.placeOf(contact);
    Vec3 way = (ball - mMovement.at(contact.frame).place()) * Vec3(1, 0, 1);
    way = contact.power > 0 ? turned({0, 0, 1}, mAction.aim) : unit(way);
    return ball - way * (Pitch::kBallRadius + .02f) - Vec3(0, .07f, 0);
}

void Acting::swingAt(const Contact& contact, int side) {
    float power = contact.power;  // 0 is a touch, up to .5 a low pass, and above that a hard kick
    float heading = mMovement.at(contact.frame).turn;
    float opened = heading + (side ? 1 : -1) * (power > .5f ? 12 : power > 0 ? 55 : 25);  // a pass is played with the inside

    Vec3 meets = footTarget(contact);
    Vec3 way = turned({0, 0, 1}, (mAction.aim + heading) / 2);

    // The foot is drawn back, meets the ball, and swings through. The harder the kick, the wider the swing.
    if (power > 0) {
        Vec3 back = meets - way * (.4f + .6f * power);
        mSoles[side].add(contact.frame - 2.5f, {back.x, .1f + .4f * power, back.z});
        mFeet[side].add(contact.frame - 2.5f, {30 + 80 * power, heading, 0});
    }

    mSoles[side].add(contact.frame, meets);
    mFeet[side].add(contact.frame, {power > .5f ? 40.f : 5.f, opened, 0});

    if (power == 0) return;
    mSoles[side].add(contact.frame + 2.5f, meets + way * (.25f + .55f * power) + Vec3(0, .6f * power, 0));
    mFeet[side].add(contact.frame + 2.5f, {-25 * power, opened, 0});
}

// ---- The body

Stance Acting::running(float frame) const {
    Waypoint body = mMovement.at(frame);
    float effort = ramp(.02f, kFullPace, mMovement.paceAt(frame));
    Stance legs;
    for (int side : {0, 1}) {
        legs.soles[side] = body.sees(mSoles[side].at(frame));
        legs.feet[side] = mFeet[side].at(frame) - Vec3(0, body.turn, 0);
    }

    // The arms go against the legs.
    float swing = std::clamp((legs.soles[1].z - legs.soles[0].z) / .85f, -1.f, 1.f);
    Stance made = stanceOf(Shape::Stand, legs);
    Stance fast = made;
    fast.hips.y = -.085f + .3f * std::min({legs.soles[0].y, legs.soles[1].y, .15f});
    fast.tilt = {10, -7 * swing, 0};
    fast.chest = {4, 17 * swing, 0};
    fast.head = {-4, -10 * swing, 0};

    for (int side : {0, 1}) {
        float ahead = side ? -swing : swing;
        made.hands[side].z += .2f * ahead;
        fast.hands[side] = {(side ? 1 : -1) * (.25f - .05f * ahead), 1.12f + .1f * ahead, .12f + .23f * ahead};
    }
    return made.between(fast, effort);
}

Stance Acting::shaped(float frame) const {
    Stance run = running(frame);
    auto stance = [&](const Beat& beat) {
        return beat.mirrored ? stanceOf(beat.shape, run.mirrored()).mirrored() : stanceOf(beat.shape, run);
    };
    auto next = std::ranges::find_if(mMovement.poses, [&](const Beat& beat) { return beat.frame > frame; });
    if (next == mMovement.poses.end()) return stance(mMovement.poses.back());
    if (next == mMovement.poses.begin()) return stance(*next);
    return stance(next[-1]).between(stance(*next), ramp(next[-1].frame, next->frame, frame));
}

void Acting::reachForBall(Stance& stance, float frame) const {
    float weights[2] = {};  // how near each hand is to the ball: 0 is free, 1 is on it
    float held = frame;     // the nearest moment at which the hands have the ball

    for (size_t i = 0; i < mAction.contacts.size(); ++i) {
        const Contact& contact = mAction.contacts[i];
        if (!isMine(contact) || !isHand(contact.limb)) continue;
        bool holds = mAction.isHeld(i);
        bool goesOnWithBoth = holds && mAction.contacts[i + 1].limb == Limb::Hands;
        float nearest = std::clamp(frame, contact.frame, holds ? mAction.contacts[i + 1].frame : contact.frame);
        if (near(frame, nearest) > weights[1]) held = nearest;
        weights[1] = std::max(weights[1], near(frame, nearest));
        if (contact.limb == Limb::Hands) weights[0] = std::max(weights[0], near(frame, goesOnWithBoth ? nearest : contact.frame));
    }

    if (weights[1] == 0) return;

    // A stance says where hands would be if he stood upright, so the ball is looked for in the same way.
    Vec3 ball = skeleton().placeOf(solve(stance), Spine1).inverse() * mMovement.at(held).sees(mAction.ballAt(held)) + at(Spine1);
    for (int side : {0, 1}) {
        Vec3 inwards = unit(at(kSides[side].arm) - ball);  // the wrist is short of the palm
        Vec3 grip = ball + unit(Vec3(kSides[side].side, 0, 0) + inwards * .6f) * (Pitch::kBallRadius + .035f);
        stance.hands[side] = stance.hands[side] + (grip - stance.hands[side]) * weights[side];
    }
}

Stance Acting::stanceAt(float frame) const {
    Stance stance = shaped(frame);
    for (const Fix& fix : mFixes) {
        float weight = near(frame, fix.frame);
        stance.hips = stance.hips + fix.hips * weight;
        for (int side : {0, 1}) stance.soles[side] = stance.soles[side] + fix.soles[side] * weight;
    }
    reachForBall(stance, frame);
    return stance;
}

// A foot goes to the ball by itself; for what it can't reach, and for all other limbs, the hips move.
void Acting::meetBall(const Contact& contact) {
    constexpr int kRounds = 4;            // each time the hips move, the limb moves a little differently
    constexpr float kCloseEnough = .04f;  // metres
    Waypoint body = mMovement.at(contact.frame);
    Fix& fix = mFixes.emplace_back(Fix{contact.frame});
    int foot = footOf(contact.limb);
    if (foot >= 0) fix.soles[foot] = body.sees(footTarget(contact)) - stanceAt(contact.frame).soles[foot];
    auto point = pointOf(contact.limb);
    for (int round = 0; round < kRounds; ++round) {
        Vec3 way = contact.ball - skeleton().placeOf(solve(stanceAt(contact.frame)), skeleton().find(point.bone)) * point.offset;
        float gap = way.length() - Pitch::kBallRadius;
        if (gap > kCloseEnough || (gap < 0 && foot < 0)) fix.hips = fix.hips + unit(way) * (gap - kCloseEnough / 2);
    }
}

BonePose Acting::poseAt(float frame, const Stance& own) const {
    Waypoint body = mMovement.at(frame);
    BonePose pose = solve(own);
    pose[Bip] = Motion::Key{body.place(), Quat::euler({0, body.turn, 0})} * pose[Bip];
    return pose;
}

BonePose Acting::poseAt(float frame) const { return poseAt(frame, stanceAt(frame)); }

Ref<Motion> Acting::clip(const String& name) const {
    float frames = mMovement.path.back().frame;
    return bake(name, frames / 30, false, [&](float share) { return poseAt(std::max(share * frames, mMovement.begins())); });
}

Ref<Motion> ballClip(const String& name, const Action& action) {
    auto made = New<Motion>();
    float frames = action.contacts.back().frame;
    made->name = name;
    made->length = frames / 30;
    auto& track = made->tracks.emplace_back(Motion::Track{kBallBone});
    for (int frame = 0; frame <= int(frames); ++frame) track.keys.push_back({action.ballAt(float(frame))});
    return made;
}

}  // namespace content
