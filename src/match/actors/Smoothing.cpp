#include "match/actors/Smoothing.h"

#include "matchcore/Gait.h"

#include <algorithm>
#include <numbers>

using engine::BonePose;
using engine::Motion;

namespace {

constexpr float kFastestHips = 11;     // metres a second
constexpr float kTooFarToBlend = .7f;  // metres

constexpr float kGround = .012f;    // a sole below this is down
constexpr float kUpright = .55f;    // hips below this slide or lie
constexpr float kLanding = .04f;    // a sole above this is still on its way down, whatever the clip says
constexpr float kStepAt = .16f;     // metres that the body may leave a foot behind before the foot takes a step
constexpr float kStepAtOnce = .3f;  // metres that it may leave a foot behind whose twin isn't held, and so can't carry him
constexpr float kStepSeconds = .17f;
constexpr float kStepHeight = .07f;      // metres
constexpr float kReleaseSeconds = .05f;  // in which a lifted foot makes up most of its offset

}  // namespace

void PoseBlend::cut(const BonePose& pose) {
    mShown = pose;
    mHipVelocity = {};
    mTime = mDuration = 0;
}

bool PoseBlend::begin(const BonePose& pose, float duration, float secondsSinceLast) {
    bool isFirst = mShown.size() != pose.size();

    // From the new pose to where the hips would be by now if they had gone on.
    Vec3 gap = isFirst ? Vec3() : mShown[0].position + mHipVelocity * secondsSinceLast - pose[0].position;
    if (isFirst || gap.length() > kTooFarToBlend) {
        cut(pose);
        return false;
    }

    mOffsets.resize(pose.size());
    for (size_t i = 0; i < pose.size(); ++i) mOffsets[i] = {{}, mShown[i].rotation * pose[i].rotation.inverse()};
    mOffsets[0].position = gap;
    mTime = 0;
    mDuration = duration;
    return true;
}

void PoseBlend::limitHips(Motion::Key& hips, float seconds, float fastestTurn) const {
    Vec3 way = hips.position - mShown[0].position;
    float most = kFastestHips * seconds;
    float degrees = engine::degreesBetween(hips.rotation, mShown[0].rotation);
    if (way.length() > most) hips.position = mShown[0].position + way * (most / way.length());
    if (degrees <= fastestTurn * seconds) return;

    // A negative w would mean the long way round.
    Quat turn = hips.rotation * mShown[0].rotation.inverse();
    Vec3 axis = Vec3(turn.x, turn.y, turn.z) * (turn.w < 0 ? -1 : 1);
    hips.rotation = Quat::around(axis, fastestTurn * seconds) * mShown[0].rotation;
}

void PoseBlend::apply(BonePose& pose, float seconds, float fastestTurn) {
    if (mShown.size() != pose.size()) cut(pose);
    mTime += seconds;
    if (mTime < mDuration) {
        float done = mTime / mDuration;
        float left = 1 - done * done * (3 - 2 * done);  // of the difference: from 1 to 0, gently at both ends
        for (size_t i = 0; i < pose.size(); ++i)
            pose[i].rotation = Quat::between({}, mOffsets[i].rotation, left) * pose[i].rotation;
        pose[0].position = pose[0].position + mOffsets[0].position * left;
    }
    limitHips(pose[0], seconds, fastestTurn);
    constexpr Vec3 kLevel = {1, 0, 1};  // leaves out how fast they rise or sink
    if (seconds > 0) mHipVelocity = (pose[0].position - mShown[0].position) * kLevel * (1 / seconds);
    mShown = pose;
}

void Footing::cut() {
    for (Foot& foot : mFeet) foot = {foot.bone, foot.inClip, foot.isDown};  // what noteClip() has found stays
}

void Footing::noteClip(const engine::Skeleton& skeleton, const BonePose& clip) {
    for (int side : {0, 1}) {
        Foot& foot = mFeet[side];
        foot.bone = skeleton.find(side ? "R_Foot" : "L_Foot");
        if (foot.bone < 0) continue;
        foot.inClip = skeleton.placeOf(clip, foot.bone) * Gait::kSole;
        foot.isDown = foot.inClip.y < kGround && clip[0].position.y > kUpright;
    }
}

void Footing::move(Foot& foot, const Foot& other, Vec3 sole, float seconds) {
    // A held foot stays until the body has left it too far behind.
    if (foot.isPinned && foot.isDown) {
        foot.offset = foot.pin - sole;
        float behind = Vec2{foot.offset.x, foot.offset.z}.length();
        if (behind < (other.isPinned ? kStepAt : kStepAtOnce)) return;
        foot.stepping = kStepSeconds;
    }

    // A free foot comes back to where the pose has it, in a step or in the air.
    foot.isPinned = false;
    if (!foot.isDown) foot.stepping = 0;
    if (foot.stepping > 0) {
        float left = std::max(foot.stepping - seconds, 0.f);
        foot.offset = foot.offset * (left / foot.stepping);
        foot.offset.y = kStepHeight * std::sin(left / kStepSeconds * std::numbers::pi_v<float>);
        foot.stepping = left;
    } else {
        foot.offset = foot.offset * std::exp(-seconds / kReleaseSeconds);
    }

    // A foot that has come down is held from now on.
    if (!foot.isDown || foot.stepping > 0 || sole.y > kLanding) return;
    foot.isPinned = true;
    foot.pin = sole + foot.offset;
    foot.pin.y = 0;
    foot.offset = foot.pin - sole;
}

void Footing::apply(const engine::Skeleton& skeleton, BonePose& pose, float seconds, bool aims) {
    for (int side : {0, 1}) {
        Foot& foot = mFeet[side];
        int shin = skeleton.parent(foot.bone);
        int thigh = skeleton.parent(shin);
        if (thigh < 0) continue;

        // Where the foot is to be, as seen from where the pose has it.
        Motion::Key ankle = skeleton.placeOf(pose, foot.bone);
        Vec3 sole = ankle * Gait::kSole;
        move(foot, mFeet[1 - side], sole, seconds);
        Vec3 offset = {foot.offset.x, std::max(foot.offset.y, -sole.y), foot.offset.z};  // never into the grass
        // The offset of a lifted foot fades within moments. From then on, the foot is just where the clip has it.
        if (aims && !foot.isDown) offset = offset + foot.inClip - sole;
        constexpr float kUnseen = .001f;  // metres
        if (offset.length() < kUnseen) continue;

        // The leg reaches there, and its knee keeps pointing where it does now.
        constexpr Vec3 kKnee = {0, 0, 1};  // the way it bends, as seen from the thigh
        Vec3 kneePoints = skeleton.placeOf(pose, thigh).rotation * kKnee;
        skeleton.reach(pose, foot.bone, ankle.position + offset, kneePoints, kKnee);
    }
}
