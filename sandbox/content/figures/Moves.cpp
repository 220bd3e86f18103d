#include "sandbox/content/figures/Moves.h"

#include "sandbox/content/figures/Flesh.h"

namespace content {
namespace {

using engine::Motion;

constexpr float kRate = 30;            // keys a second
constexpr float kDegrees = 57.29578f;  // in a radian

bool isLeft(int bone) { return (bone >= LShoulder && bone <= LHand) || (bone >= LThigh && bone <= LFoot); }
bool isArm(int bone) { return bone == LUpperArm || bone == RUpperArm; }
bool isBelowArm(int bone) { return bone == LForearm || bone == RForearm || bone == LHand || bone == RHand; }

// The same bone of the other arm or leg; the trunk's bones are their own.
int otherSide(int bone) {
    constexpr int kArm = RShoulder - LShoulder, kLeg = RThigh - LThigh;
    if (bone < LShoulder) return bone;
    if (bone < LThigh) return isLeft(bone) ? bone + kArm : bone - kArm;
    return isLeft(bone) ? bone + kLeg : bone - kLeg;
}

// Turns an arm from where it was modelled to where it hangs.
Quat drop(int bone) {
    float side = isLeft(bone) ? -1 : 1;
    Vec3 arm = restPlace(RForearm) - restPlace(RUpperArm);  // as it was modelled
    return Quat::euler({0, 0, -side * std::atan2(arm.x, -arm.y) * kDegrees});
}

// The angles of a pose count from hanging arms, and are the same for left and right: outwards is always positive.
Quat turnOf(int bone, Vec3 t) {
    float side = isLeft(bone) ? -1 : 1;
    Quat turn = Quat::euler({t.x, t.y * side, t.z * side});
    if (isArm(bone)) return turn * drop(bone);

    if (!isBelowArm(bone)) return turn;

    // Forearm and hand drop with the upper arm. So, from right to left, they are dropped, turned as they hang, and lifted back.
    Quat lift = drop(bone).inverse();
    return lift * turn * drop(bone);
}

// A Catmull-Rom spline: from b to c while t goes from 0 to 1. What comes before and after them, a and d, makes the curve smooth.
float spline(float a, float b, float c, float d, float t) {
    return b + .5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}
Vec3 spline(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    return {spline(a.x, b.x, c.x, d.x, t), spline(a.y, b.y, c.y, d.y, t), spline(a.z, b.z, c.z, d.z, t)};
}

}  // namespace

Pose& Pose::turn(int bone, Vec3 degrees) {
    turns[bone] = turns[bone] + degrees;
    return *this;
}

Pose& Pose::both(int bone, Vec3 degrees) { return turn(bone, degrees).turn(otherSide(bone), degrees); }

Pose& Pose::arm(int upperArm, Vec3 raise, float elbow, Vec3 hand) {
    // An arm that is raised far, ahead or sideways, takes its shoulder along.
    constexpr float kFreeAhead = 50, kFreeSideways = 40;  // degrees that the arm rises alone
    constexpr float kShare = .3f;                         // of what is beyond, for the shoulder
    constexpr float kMostLift = 32;                       // degrees
    float beyond = std::max(std::fabs(raise.x) - kFreeAhead, raise.z - kFreeSideways);
    float shoulderLift = std::clamp(beyond * kShare, 0.f, kMostLift);

    // The bones of an arm follow each other: shoulder, upper arm, forearm, hand.
    turns[upperArm - 1] = {0, 0, shoulderLift};
    turns[upperArm] = raise;
    turns[upperArm + 1] = {-elbow, 0, 0};
    turns[upperArm + 2] = hand;
    return *this;
}

Pose& Pose::twist(int upperArm, float inwards) {
    int forearm = upperArm + 1;
    turns[forearm].y = -inwards;
    return *this;
}

Pose& Pose::arms(Vec3 raise, float elbow, Vec3 hand) {
    return arm(LUpperArm, raise, elbow, hand).arm(RUpperArm, raise, elbow, hand);
}

Pose& Pose::move(Vec3 metres) {
    shift = shift + metres;
    return *this;
}

// Thigh and calf are nearly equally long, so that the knee bends twice as far as hip and ankle.
Pose& Pose::crouch(float metres) {
    float leg = restPlace(RThigh).y - restPlace(RFoot).y;
    float bend = std::acos(std::clamp(1 - metres / leg, 0.f, 1.f)) * kDegrees;
    return move({0, -metres, 0}).both(RThigh, {-bend, 0, 0}).both(RCalf, {bend * 2, 0, 0}).both(RFoot, {-bend, 0, 0});
}

Pose between(const Pose& a, const Pose& b, float share) {
    Pose made;
    for (int i = 0; i < kBones; ++i) made.turns[i] = a.turns[i] + (b.turns[i] - a.turns[i]) * share;
    made.shift = a.shift + (b.shift - a.shift) * share;
    return made;
}

Pose mirrored(const Pose& pose) {
    Pose made;
    for (int i = 0; i < kBones; ++i) {
        Vec3 t = pose.turns[otherSide(i)];
        bool isTrunk = i < LShoulder;  // the angles of limbs are the same for left and right
        made.turns[i] = isTrunk ? Vec3(t.x, -t.y, -t.z) : t;
    }
    made.shift = {-pose.shift.x, pose.shift.y, pose.shift.z};
    return made;
}

Ref<Motion> moveBody(const String& name, float length, bool loops, const std::function<Pose(float)>& pose) {
    auto made = New<Motion>();
    made->name = name;
    made->length = length;
    made->loops = loops;

    int count = std::max(2, int(std::lround(length * kRate)) + 1);  // with a key at either end
    for (auto& row : kSkeleton) made->tracks.push_back({row.name, {}});

    for (int i = 0; i < count; ++i) {
        Pose now = pose(float(i) / float(count - 1));
        for (int bone = 0; bone < kBones; ++bone) {
            Vec3 parent = kSkeleton[bone].parent < 0 ? Vec3() : restPlace(kSkeleton[bone].parent);
            Vec3 shift = bone == Bip ? now.shift : Vec3();  // the hips carry all other bones along
            made->tracks[size_t(bone)].keys.push_back({restPlace(bone) - parent + shift, turnOf(bone, now.turns[bone])});
        }
    }
    return made;
}

Ref<Motion> moveBody(const String& name, float length, bool loops, const std::vector<PoseKey>& keys) {
    // Beyond the first and the last key, a motion that loops goes on at its other end, and another one stays at this key.
    auto key = [&](int i) -> const PoseKey& {
        int count = int(keys.size());
        return keys[size_t(loops ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };

    return moveBody(name, length, loops, [&](float share) {
        float time = share * length;
        int i = int(keys.size()) - 1;
        while (i > 0 && keys[size_t(i)].time > time) --i;

        float from = key(i).time;
        float to = i + 1 < int(keys.size()) ? key(i + 1).time : length;
        float t = to > from ? std::min(1.f, (time - from) / (to - from)) : 0;

        const Pose& a = key(i - 1).pose;
        const Pose& b = key(i).pose;
        const Pose& c = key(i + 1).pose;
        const Pose& d = key(i + 2).pose;

        Pose made;
        for (int bone = 0; bone < kBones; ++bone)
            made.turns[bone] = spline(a.turns[bone], b.turns[bone], c.turns[bone], d.turns[bone], t);
        made.shift = spline(a.shift, b.shift, c.shift, d.shift, t);
        return made;
    });
}

Ref<Motion> moveFace(const String& name, float length, bool loops, const std::function<Mien(float)>& mien) {
    auto made = New<Motion>();
    made->name = name;
    made->length = length;
    made->loops = loops;

    constexpr float kFaceRate = 20;
    constexpr int kFirstPart = Skull + 1;  // the skull itself never moves
    int count = int(length * kFaceRate) + 1;
    for (int part = kFirstPart; part < kFaceParts; ++part) made->tracks.push_back({kFace[part].name, {}});

    for (int i = 0; i < count; ++i) {
        Mien m = mien(length * float(i) / float(count - 1));
        auto add = [&](int part, Vec3 offset, float slant = 0) {
            made->tracks[size_t(part - kFirstPart)].keys.push_back({kFace[part].place + offset, Quat::euler({0, 0, slant})});
        };

        // By how many metres each part moves when the mien is at its strongest, and by how many degrees a brow slants.
        for (auto [lid, brow, corner, side] : {std::tuple{LLid, LBrow, LCorner, -1.f}, {RLid, RBrow, RCorner, 1.f}}) {
            add(lid, {0, -kLidTravel * m.lids, .0022f * m.lids});
            add(brow, {0, .0045f * m.brows, 0}, side * m.slant * 9);
            add(corner, {side * (.0022f * m.smile - .007f * m.purse), .0042f * m.smile - .002f * m.open, -.001f * m.smile});
        }
        add(Lip, {0, .0012f * m.open, 0});
        add(Jaw, {0, -.022f * m.open, -.003f * m.open});
    }
    return made;
}

}  // namespace content
