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

constexpr float kFullPace = .13f;  // metres a frame; from this pace on he leans and swings his arms as far as he ever does
constexpr float kSwing = 5;        // frames before and after a contact that belong to it
constexpr float kFrameRate = 30;   // frames a second

// 0 is the left foot, 1 the right one, and -1 any other limb.
int footOf(Limb limb) { return limb == Limb::LeftFoot ? 0 : limb == Limb::RightFoot ? 1 : -1; }
bool isHand(Limb limb) { return limb == Limb::Hands || limb == Limb::RightHand; }
float nearness(float frame, float contact) { return ramp(kSwing, 0, std::abs(frame - contact)); }  // 1 at the contact

// Steps take 7 frames, both when he runs and when he only shifts his feet, and up to 12 when he walks.
float framesOfStep(float pace) {
    float slowness = ramp(.08f, .04f, pace);  // from 0, when he runs, to 1
    float headway = ramp(.02f, .04f, pace);   // from 0, when he only shifts his feet, to 1
    return 7 + 5 * slowness * headway;
}

}  // namespace

Acting::Acting(const Action& action, bool isRival)
    : mAction(action), mIsRival(isRival), mMovement(isRival ? action.rival : action.actor) {
    // He runs before his first pose and after the last one.
    auto& poses = mMovement.poses;
    float last = mMovement.path.back().frame;
    if (poses.empty() || poses.front().frame > mMovement.begins()) poses.insert(poses.begin(), {mMovement.begins(), Shape::Run});
    if (poses.back().frame < last) poses.push_back({last, Shape::Run});

    std::vector<Footstep> footsteps = planSteps();
    for (int side : {0, 1}) layFoot(footsteps, side);
    for (const Contact& contact : mAction.contacts)
        if (isMine(contact)) meetBall(contact);
}

bool Acting::isMine(const Contact& contact) const { return contact.limb != Limb::None && contact.byRival == mIsRival; }

// ---- Feet

// While one foot plays the ball, the other stands. The steps from one contact to the next are spread evenly.
std::vector<Acting::Footstep> Acting::planSteps() const {
    std::vector<Footstep> footsteps;
    for (const Contact& contact : mAction.contacts) {
        if (!isMine(contact) || footOf(contact.limb) < 0) continue;
        Footstep next = {contact.frame, 1 - footOf(contact.limb), &contact};

        if (!footsteps.empty()) {
            Footstep last = footsteps.back();
            float frames = next.frame - last.frame;
            float usualSteps = frames / framesOfStep(mMovement.paceAt(last.frame));

            // An even number of steps leads back to the same foot, an odd one to the other: the nearest such number is taken.
            int odd = last.side != next.side;
            int fewest = odd ? 1 : 2;
            int steps = std::max(2 * int(std::lround((usualSteps - float(odd)) / 2)) + odd, fewest);
            for (int i = 1; i < steps; ++i)
                footsteps.push_back({last.frame + frames * float(i) / float(steps), (last.side + i) % 2});
        }

        footsteps.push_back(next);
    }

    if (footsteps.empty()) {
        // He plays no ball: any step will do to begin with.
        constexpr float kSoon = 2;  // frames
        constexpr int kLeft = 0;
        footsteps.push_back({mMovement.begins() + kSoon, kLeft});
    }

    // He comes running and runs on: the steps reach a few frames beyond both ends of his path.
    constexpr float kBefore = -1, kAfter = 1;
    auto stepFrom = [&](const Footstep& other, float when) {
        return Footstep{other.frame + when * framesOfStep(mMovement.paceAt(other.frame)), 1 - other.side};
    };
    constexpr float kBeyond = 14;
    float first = mMovement.begins() - kBeyond;
    float last = mMovement.path.back().frame + kBeyond;
    while (footsteps.front().frame > first) footsteps.insert(footsteps.begin(), stepFrom(footsteps.front(), kBefore));
    while (footsteps.back().frame < last) footsteps.push_back(stepFrom(footsteps.back(), kAfter));
    return footsteps;
}

void Acting::layFoot(const std::vector<Footstep>& footsteps, int side) {
    float sign = side ? 1 : -1;

    // When and where the foot has left the ground after its last step.
    float lifted = 0;
    Vec3 last;
    bool isFirst = true;

    for (size_t i = 0; i < footsteps.size(); ++i) {
        const Footstep& step = footsteps[i];
        if (step.side != side) continue;

        // Where his body is: on the path, or some frames beyond one of its ends. There the path goes on straight and at the same
        // pace, so that he is in his stride.
        float onPath = std::clamp(step.frame, mMovement.begins(), mMovement.path.back().frame);
        float framesBeyond = std::abs(step.frame - onPath);  // 0 for a step on the path
        float pace = mMovement.paceAt(onPath);
        Waypoint body = mMovement.at(onPath);
        float nextInside = onPath + (step.frame < onPath ? 1 : -1);
        Vec3 beyond = (body.place() - mMovement.at(nextInside).place()) * framesBeyond;
        float wide = pace > .05f && !step.meanwhile ? .09f : .15f;  // who stands or kicks has his feet further apart
        constexpr float kAhead = .09f;                              // the ball of a foot lies before the body's middle
        Vec3 place = body * Vec3(sign * wide, 0, kAhead) + beyond;

        // Steps change sides. So the ball that is played during the step before this one, or after it, is played by this foot.
        const Contact* before = i > 0 ? footsteps[i - 1].meanwhile : nullptr;
        const Contact* after = i + 1 < footsteps.size() ? footsteps[i + 1].meanwhile : nullptr;

        // When it lands and lifts off again. On the ground it stays a little longer than a step takes, or until he has gone on
        // too far. A kick shortens this time, but not to less than a frame.
        constexpr float kTooFar = .32f;  // metres
        float half = std::min(kTooFar / std::max(pace, .01f), .56f * framesOfStep(pace));
        float lands = step.frame - half;
        float lifts = step.frame + half;
        if (before) lands = std::min(std::max(lands, before->frame + kSwing), step.frame - .5f);
        if (after) lifts = std::max(std::min(lifts, after->frame - kSwing), step.frame + .5f);

        // The foot's way here: a kick, or a step, whose height grows with its length and his pace. In a step, the foot is highest
        // early on, and goes furthest after that.
        constexpr float kToesOut = 7;  // degrees
        float yaw = body.turn + sign * kToesOut;
        auto inAir = [&](float share) { return lifted + share * (lands - lifted); };  // a frame on the way
        if (before) {
            swingAt(*before, side);
        } else if (!isFirst) {
            float height = std::min((place - last).length() * (.06f + .11f * ramp(.05f, kFullPace, pace)), .3f);
            mSoles[side].add(inAir(.35f), last + (place - last) * .2f + Vec3(0, height, 0));
            mSoles[side].add(inAir(.75f), last + (place - last) * .82f + Vec3(0, .55f * height, 0));
            float heelUp = 300 * height;  // degrees
            mFeet[side].add(inAir(.35f), {heelUp, yaw, 0});
        }

        // On the ground the foot stays where it is; at the end its heel rises.
        for (float frame : {lands, lifts}) mSoles[side].add(frame, place);
        for (float frame : {lands, step.frame}) mFeet[side].add(frame, {0, yaw, 0});
        mFeet[side].add(lifts, {40 * ramp(0, .09f, pace), yaw, 0});

        last = place;
        lifted = lifts;
        isFirst = false;
    }
}

// Where a foot meets the ball. A kick comes from behind the ball, as seen from its aim, and a touch from where he stands.
Vec3 Acting::footTarget(const Contact& contact) const {
    constexpr Vec3 kSole = {0, -.07f, 0};  // seen from the point of the foot that meets the ball
    constexpr float kApart = .02f;         // metres between this point and the ball
    Vec3 ball = mAction.placeOf(contact);
    Vec3 fromHim = (ball - mMovement.at(contact.frame).place()) * Vec3(1, 0, 1);  // without the height
    Vec3 way = contact.power > 0 ? turned({0, 0, 1}, mAction.aim) : unit(fromHim);
    return ball - way * (Pitch::kBallRadius + kApart) + kSole;
}

void Acting::swingAt(const Contact& contact, int side) {
    float power = contact.power;  // 0 is a touch, up to .5 a low pass, and above that a hard kick
    float heading = mMovement.at(contact.frame).turn;

    // How far the foot is turned outwards: a low pass is played with its inside.
    float outwards = 25;
    if (power > 0) outwards = 55;
    if (power > .5f) outwards = 12;
    float opened = heading + (side ? 1 : -1) * outwards;

    Vec3 meets = footTarget(contact);

    // His leg swings between where he looks and where he aims. These are never far apart: he turns to his aim as he kicks.
    Vec3 way = turned({0, 0, 1}, (mAction.aim + heading) / 2);

    // The foot is drawn back, meets the ball, and swings through. The harder the kick, the wider the swing.
    constexpr float kHalfSwing = 2.5f;  // frames, before and after the ball
    if (power > 0) {
        Vec3 back = meets - way * (.4f + .6f * power);
        mSoles[side].add(contact.frame - kHalfSwing, {back.x, .1f + .4f * power, back.z});
        mFeet[side].add(contact.frame - kHalfSwing, {30 + 80 * power, heading, 0});
    }

    mSoles[side].add(contact.frame, meets);
    mFeet[side].add(contact.frame, {power > .5f ? 40.f : 5.f, opened, 0});

    if (power == 0) return;
    mSoles[side].add(contact.frame + kHalfSwing, meets + way * (.25f + .55f * power) + Vec3(0, .6f * power, 0));
    mFeet[side].add(contact.frame + kHalfSwing, {-25 * power, opened, 0});
}

// ---- The body

Stance Acting::strideAt(float frame) const {
    Waypoint body = mMovement.at(frame);
    float effort = ramp(.02f, kFullPace, mMovement.paceAt(frame));
    Stance legs;
    for (int side : {0, 1}) {
        legs.soles[side] = body.sees(mSoles[side].at(frame));
        legs.feet[side] = mFeet[side].at(frame) - Vec3(0, body.turn, 0);
    }

    // The arms go against the legs. When he is fast he leans forward, and his hips rise while both feet are in the air.
    constexpr float kFullStride = .85f;  // metres between his feet at which the arms swing fully
    float swing = std::clamp((legs.soles[1].z - legs.soles[0].z) / kFullStride, -1.f, 1.f);
    Stance slow = stanceOf(Shape::Stand, legs);
    Stance fast = slow;
    float flight = std::min({legs.soles[0].y, legs.soles[1].y, .15f});  // how high both feet are
    fast.hips.y = -.085f + .3f * flight;
    fast.tilt = {10, -7 * swing, 0};
    fast.chest = {4, 17 * swing, 0};
    fast.head = {-4, -10 * swing, 0};

    for (int side : {0, 1}) {
        float ahead = side ? -swing : swing;
        slow.hands[side].z += .2f * ahead;
        fast.hands[side] = {(side ? 1 : -1) * (.25f - .05f * ahead), 1.12f + .1f * ahead, .12f + .23f * ahead};
    }
    return slow.between(fast, effort);
}

Stance Acting::shapedAt(float frame) const {
    Stance run = strideAt(frame);

    // A mirrored shape is laid on mirrored legs, and then all is turned back.
    auto stance = [&](const Beat& beat) {
        return beat.mirrored ? stanceOf(beat.shape, run.mirrored()).mirrored() : stanceOf(beat.shape, run);
    };
    auto next = std::ranges::find_if(mMovement.poses, [&](const Beat& beat) { return beat.frame > frame; });
    if (next == mMovement.poses.end()) return stance(mMovement.poses.back());
    if (next == mMovement.poses.begin()) return stance(*next);
    return stance(next[-1]).between(stance(*next), ramp(next[-1].frame, next->frame, frame));
}

void Acting::reachForBall(Stance& stance, float frame) const {
    float weights[2] = {};   // how near each hand is to the ball: 0 is free, 1 is on it
    float whenHeld = frame;  // the nearest moment at which he has the ball in his hands

    for (size_t i = 0; i < mAction.contacts.size(); ++i) {
        const Contact& contact = mAction.contacts[i];
        if (!isMine(contact) || !isHand(contact.limb)) continue;
        bool holds = mAction.isHeld(i);  // until the next contact, which there is then
        bool goesOnWithBoth = holds && mAction.contacts[i + 1].limb == Limb::Hands;
        float nearest = std::clamp(frame, contact.frame, holds ? mAction.contacts[i + 1].frame : contact.frame);

        // The right hand takes part whenever he plays the ball by hand.
        if (nearness(frame, nearest) > weights[1]) whenHeld = nearest;
        weights[1] = std::max(weights[1], nearness(frame, nearest));

        // The left hand lets go where the right one alone goes on.
        if (contact.limb != Limb::Hands) continue;
        float nearestOfLeft = goesOnWithBoth ? nearest : contact.frame;
        weights[0] = std::max(weights[0], nearness(frame, nearestOfLeft));
    }

    if (weights[1] == 0) return;

    // Where the ball would be if he stood upright: that is how a stance tells the places of hands.
    Motion::Key chest = skeleton().placeOf(solve(stance), Spine1);
    Vec3 ball = chest.inverse() * mMovement.at(whenHeld).sees(mAction.ballAt(whenHeld)) + restPlace(Spine1);
    for (int side : {0, 1}) {
        // Each hand holds the ball from its own side. A hand's place is its wrist, which is nearer to him.
        constexpr float kToWrist = .035f;  // metres from the ball
        Vec3 towardsHim = unit(restPlace(kSides[side].arm) - ball);
        Vec3 wayToWrist = unit(Vec3(kSides[side].sign, 0, 0) + towardsHim * .6f);
        Vec3 grip = ball + wayToWrist * (Pitch::kBallRadius + kToWrist);
        stance.hands[side] = stance.hands[side] + (grip - stance.hands[side]) * weights[side];
    }
}

Stance Acting::stanceAt(float frame) const {
    Stance stance = shapedAt(frame);
    for (const Fix& fix : mFixes) {
        float weight = nearness(frame, fix.frame);
        stance.hips = stance.hips + fix.hips * weight;
        for (int side : {0, 1}) stance.soles[side] = stance.soles[side] + fix.soles[side] * weight;
    }
    reachForBall(stance, frame);
    return stance;
}

// A foot goes to the ball by itself; for what it can't reach, and for all other limbs, the hips move.
void Acting::meetBall(const Contact& contact) {
    constexpr int kRounds = 4;            // each time the hips move, the limb moves a little differently
    constexpr float kCloseEnough = .04f;  // metres from the ball; a limb that is further away is brought to half of that
    Waypoint body = mMovement.at(contact.frame);
    Fix& fix = mFixes.emplace_back(Fix{contact.frame});  // from now on stanceAt() counts it, as far as it is known
    int foot = footOf(contact.limb);
    if (foot >= 0) fix.soles[foot] = body.sees(footTarget(contact)) - stanceAt(contact.frame).soles[foot];
    auto point = pointOf(contact.limb);
    for (int round = 0; round < kRounds; ++round) {
        BonePose pose = solve(stanceAt(contact.frame));
        Vec3 way = contact.ball - skeleton().placeOf(pose, skeleton().find(point.bone)) * point.offset;
        float gap = way.length() - Pitch::kBallRadius;
        bool isInBall = gap < 0 && foot < 0;  // a foot has gone to the ball by itself
        if (gap > kCloseEnough || isInBall) fix.hips = fix.hips + unit(way) * (gap - kCloseEnough / 2);
    }
}

BonePose Acting::poseAt(float frame, const Stance& stance) const {
    Waypoint body = mMovement.at(frame);
    BonePose pose = solve(stance);
    pose[Bip] = Motion::Key{body.place(), Quat::euler({0, body.turn, 0})} * pose[Bip];
    return pose;
}

BonePose Acting::poseAt(float frame) const { return poseAt(frame, stanceAt(frame)); }

Ref<Motion> Acting::clip(const String& name) const {
    // A path may begin after frame 0: until then he waits.
    float frames = mMovement.path.back().frame;
    constexpr bool kLoops = true;
    return bake(
        name, frames / kFrameRate, !kLoops, [&](float share) { return poseAt(std::max(share * frames, mMovement.begins())); });
}

Ref<Motion> ballClip(const String& name, const Action& action) {
    auto made = New<Motion>();
    float frames = action.contacts.back().frame;
    made->name = name;
    made->length = frames / kFrameRate;
    auto& track = made->tracks.emplace_back(Motion::Track{kBallBone});
    for (int frame = 0; frame <= int(frames); ++frame) track.keys.push_back({action.ballAt(float(frame))});
    return made;
}

}  // namespace content
