#include "engine/space/Skeleton.h"

#include "engine/space/Vectors.h"

namespace engine {
namespace {

// The name of the same bone on the other side; "" for a bone in the middle.
std::string twinOf(std::string_view name) {
    constexpr std::string_view kSides = "LRlr";  // two pairs, at the places 0 and 1, and 2 and 3
    size_t side = name.size() > 1 && name[1] == '_' ? kSides.find(name[0]) : kSides.npos;
    if (side == kSides.npos) return "";
    size_t otherSide = side ^ 1;  // the other place of the pair
    return kSides[otherSide] + std::string(name.substr(1));
}

// Lays a bone along `to`, and rolls it until the hinge of its joint lies along `hingeTo`. `from` and `hingeFrom` are where the two
// lie while the bone isn't turned. All four are directions of length 1.
Quat lay(Vec3 from, Vec3 hingeFrom, Vec3 to, Vec3 hingeTo) {
    Vec3 axis = cross(from, to);
    float angle = std::atan2(axis.length(), dot(from, to));
    if (axis.length() <= 1e-6f) axis = hingeFrom;  // the bone stays, or turns right round: then any axis across it will do
    Quat swing = Quat::around(axis, angle * kDegreesPerRadian);

    // The angle by which the bone has to turn around itself. Its sign says which way.
    Vec3 hinge = swing * hingeFrom;
    float roll = std::atan2(dot(cross(hinge, hingeTo), to), dot(hinge, hingeTo));
    return Quat::around(to, roll * kDegreesPerRadian) * swing;
}

}  // namespace

Skeleton::Skeleton(const Node& root, std::span<const char* const> names) {
    for (const char* name : names) {
        Node* node = root.FindBelow(name);
        if (!node) continue;
        auto parent = std::ranges::find_if(mBones, [&](const Bone& bone) { return bone.node.get() == node->parent(); });
        add(name, parent == mBones.end() ? -1 : int(parent - mBones.begin()), node);
    }
}

void Skeleton::add(const String& name, int parent, Node* node) {
    int own = size();  // the place that this bone gets
    std::string other = twinOf(name);
    int twin = other.empty() ? own : find(other);  // -1 when the twin is still to come
    bool isSecond = twin >= 0 && twin != own;
    if (isSecond) mBones[twin].twin = own;
    mBones.push_back({name, parent, twin, node});
}

int Skeleton::find(std::string_view name) const {
    for (int i = 0; i < size(); ++i)
        if (std::string_view(mBones[i].name) == name) return i;
    return -1;
}

BonePose Skeleton::read() const {
    BonePose pose(mBones.size());
    for (int i = 0; i < size(); ++i)
        if (Node* node = mBones[i].node.get()) pose[i] = {node->localPosition(), node->localRotation()};
    return pose;
}

void Skeleton::write(const BonePose& pose) const {
    for (int i = 0; i < size(); ++i) {
        Node* node = mBones[i].node.get();
        if (!node) continue;
        node->SetLocalPosition(pose[i].position);
        node->SetLocalRotation(pose[i].rotation);
    }
}

void Skeleton::sample(const Motion& motion, float time, BonePose& pose) const {
    float share = motion.length > 0 ? time / motion.length : 0;
    if (motion.loops) share -= std::floor(share);
    for (int i = 0; i < int(motion.tracks.size()); ++i) {
        const Motion::Track& track = motion.tracks[i];
        bool isInOrder = i < size() && mBones[i].name == track.bone;  // as in most motions, which spares a search
        int bone = isInOrder ? i : find(track.bone);
        if (bone >= 0) pose[bone] = track.at(share);
    }
}

void Skeleton::mirror(BonePose& pose) const {
    for (int i = 0; i < size(); ++i) {
        int twin = mBones[i].twin;
        if (twin < i) continue;  // there is none, or both have changed places already
        Motion::Key own = pose[i];
        pose[i] = pose[twin].mirrored();
        pose[twin] = own.mirrored();
    }
}

Motion::Key Skeleton::placeOf(const BonePose& pose, int bone) const {
    Motion::Key place;
    for (; bone >= 0; bone = mBones[bone].parent) place = pose[bone] * place;
    return place;
}

void Skeleton::turnTo(BonePose& pose, int bone, const Quat& rotation) const {
    pose[bone].rotation = placeOf(pose, mBones[bone].parent).rotation.inverse() * rotation;
}

void Skeleton::reach(BonePose& pose, int end, Vec3 target, Vec3 pole, Vec3 bend) const {
    int middle = mBones[end].parent;
    int top = mBones[middle].parent;

    Quat kept = placeOf(pose, end).rotation;
    Vec3 upper = pose[middle].position;  // the upper bone as it lies while it isn't turned
    Vec3 lower = pose[end].position;     // the lower one
    Vec3 way = target - placeOf(pose, top).position;

    float a = upper.length();  // from `top` to `middle`
    float b = lower.length();  // from `middle` to `end`
    if (a * b == 0 || way.length() == 0) return;

    // The limb is never quite folded or stretched, where its joint would suddenly turn over.
    float span = std::clamp(way.length(), std::abs(a - b) + .1f * b, .9995f * (a + b));
    Vec3 along = unit(way);
    Vec3 hinge = unit(cross(along, pole));
    float toJoint = (a * a - b * b + span * span) / (2 * span);  // the part of the way that lies before the joint
    Vec3 joint = along * toJoint + cross(hinge, along) * std::sqrt(std::max(0.f, a * a - toJoint * toJoint));

    // The hinge as each bone has it while it isn't turned.
    Vec3 upperHinge = unit(cross(upper, bend));
    Vec3 lowerHinge = unit(cross(lower, bend));

    Vec3 fromJoint = along * span - joint;  // to the end of the limb
    turnTo(pose, top, lay(unit(upper), upperHinge, unit(joint), hinge));
    turnTo(pose, middle, lay(unit(lower), lowerHinge, unit(fromJoint), hinge));
    turnTo(pose, end, kept);
}

float degreesBetween(const Quat& a, const Quat& b) {
    Quat turn = a * b.inverse();
    return 2 * std::atan2(Vec3(turn.x, turn.y, turn.z).length(), std::abs(turn.w)) * kDegreesPerRadian;
}

}  // namespace engine
