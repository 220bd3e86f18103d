/*
 * Packs motions into bytes and unpacks them, works out where a bone is between two keys, and moves
 * nodes accordingly. In the player, begin() looks up one node for each track and notes its pose;
 * pose() then reads mBones and the tracks by the same index, so a new motion must be set through
 * begin(). On each frame the time moves on first, then a motion that follows may take over, and
 * then the bones are posed.
 */
#include "engine/space/Motion.h"

#include "engine/Clock.h"
#include "engine/space/File.h"

#include <algorithm>
#include <cmath>

namespace engine {

constexpr std::string_view kBegin = "palvo motion 2\n";

Motion::Key Motion::Key::between(const Key& a, const Key& b, float share) {
    return {a.position + (b.position - a.position) * share, Quat::between(a.rotation, b.rotation, share)};
}

// Mirrors at the plane where x is 0. A place (2, 1, 0) becomes (-2, 1, 0); turns about y and z
// change direction, while those about x stay.
Motion::Key Motion::Key::mirrored() const {
    return {{-position.x, position.y, position.z}, {rotation.x, -rotation.y, -rotation.z, rotation.w}};
}

// A key times its inverse leaves every point where it was. The move has to be turned back too,
// since operator* turns before it moves.
Motion::Key Motion::Key::inverse() const { return {rotation.inverse() * -position, rotation.inverse()}; }

Vec3 Motion::Track::scaleAt(float share) const {
    if (scales.empty()) return {1, 1, 1};
    // The scales are spread over the length on their own, so there may be more or fewer of them
    // than keys. With 5 scales, a share of 0.3 gives place 1.2: a fifth of the way from scales[1]
    // to scales[2].
    float place = std::clamp(share, 0.f, 1.f) * float(scales.size() - 1);
    auto first = size_t(place);
    if (first + 1 >= scales.size()) return scales.back();
    return scales[first] + (scales[first + 1] - scales[first]) * (place - float(first));
}

// Needs at least one key, which fromFile() makes sure of. With 3 keys, a share of 0.75 gives place
// 1.5, halfway between the last two; at a share of 1 there is no next key, and the last one is
// returned.
Motion::Key Motion::Track::at(float share) const {
    float place = std::clamp(share, 0.f, 1.f) * float(keys.size() - 1);
    auto first = size_t(place);
    return first + 1 < keys.size() ? Key::between(keys[first], keys[first + 1], place - float(first)) : keys.back();
}

std::string Motion::toFile() const {
    file::Writer out;
    out << name << length << uint8_t(loops) << uint32_t(tracks.size());
    for (auto& track : tracks) {
        std::vector<float> places, turns;
        for (auto& [p, r] : track.keys) {
            places.insert(places.end(), {p.x, p.y, p.z});
            turns.insert(turns.end(), {r.x, r.y, r.z, r.w});
        }
        out << track.bone;
        out.numbers(places);
        out.numbers(turns);
        out.list(track.scales);  // not packed like the numbers above: few motions have any
    }
    return out.finish(kBegin);
}

Ref<Motion> Motion::fromFile(std::string_view bytes) {
    file::Reader in(bytes, kBegin);
    auto made = New<Motion>();
    // Read as a number, since a bool must not be filled with a byte other than 0 or 1.
    uint8_t loops = 0;
    in >> made->name >> made->length >> loops;
    made->loops = loops;
    // Refuses NaN as well, since it compares as false.
    in.check(made->length >= 0);

    for (uint32_t left = in.count(); left && in.good(); --left) {
        Track& track = made->tracks.emplace_back();
        in >> track.bone;

        std::vector<float> places = in.numbers();
        std::vector<float> turns = in.numbers();
        in.list(track.scales);
        size_t keys = places.size() / 3;  // three numbers for each place, four for each turn
        // The division rounds down, so the products are compared: 7 numbers give 2 keys, but 2 * 3
        // isn't 7.
        in.check(keys > 0 && places.size() == keys * 3 && turns.size() == keys * 4);

        // After a failed check the lists may be too short, so no key is built from them.
        for (size_t i = 0; in.good() && i < keys; ++i)
            track.keys.push_back({{places[i * 3], places[i * 3 + 1], places[i * 3 + 2]},
                {turns[i * 4], turns[i * 4 + 1], turns[i * 4 + 2], turns[i * 4 + 3]}});
    }

    return in.whole() ? made : nullptr;
}

}  // namespace engine

using engine::Motion;

// Poses at once, without waiting for the next frame. With a fade, this first pose is the one the
// bones had already.
void MotionPlayer::Play(const Ref<Motion>& motion, float fade, const Ref<Motion>& then) {
    begin(motion, fade);
    mThen = then;
    pose();
}

// Leaves mThen alone: Play() sets it afterwards, and OnFrame() has emptied it before.
void MotionPlayer::begin(const Ref<Motion>& motion, float fade) {
    mMotion = motion;
    mTime = 0;
    mFaded = 0;
    mFade = fade;
    mBones.clear();
    if (!motion) return;
    for (auto& track : motion->tracks) {
        Node* bone = node().FindBelow(track.bone);
        // A track whose bone isn't found still gets an entry, or the later ones would no longer
        // match their tracks.
        mBones.push_back({bone, bone ? Motion::Key{bone->localPosition(), bone->localRotation()} : Motion::Key()});
    }
}

void MotionPlayer::Stop() { mMotion = mThen = nullptr; }

void MotionPlayer::SetTime(float time) {
    mTime = time;
    pose();
}

// Looks the bones up by name on each call and leaves the motion that plays untouched. A time past
// the end gives the last key, even for a motion that loops.
void MotionPlayer::Sample(const Motion& motion, float time) {
    float share = motion.length > 0 ? time / motion.length : 0;
    for (auto& track : motion.tracks) {
        Node* bone = node().FindBelow(track.bone);
        if (!bone) continue;
        auto key = track.at(share);
        bone->SetLocalPosition(key.position);
        bone->SetLocalRotation(key.rotation);
        if (!track.scales.empty()) bone->SetLocalScale(track.scaleAt(share));
    }
}

void MotionPlayer::OnFrame() {
    if (!mMotion) return;
    mTime += Clock::deltaTime() * speed;
    // Not multiplied by `speed`, so a blend takes equally long at any speed.
    mFaded += Clock::deltaTime();

    auto isOver = [this] { return !mMotion->loops && mTime >= mMotion->length; };
    if (isOver() && mThen) {
        // Emptied here, so that the motion that follows is begun only once.
        Ref<Motion> next = std::exchange(mThen, nullptr);
        constexpr float kNoFade = 0;
        begin(next, kNoFade);
    }
    pose();
    // Asked again after posing, because the motion may have changed above, and so that the last
    // pose is shown before the motion is dropped.
    if (isOver()) mMotion = nullptr;
}

void MotionPlayer::pose() {
    if (!mMotion) return;
    float length = mMotion->length;
    // A loop of 2 seconds stands at 1 after 5 seconds. Without a loop, at() holds the last key
    // once the time is past the length.
    float time = mMotion->loops && length > 0 ? std::fmod(mTime, length) : mTime;
    float share = length > 0 ? time / length : 0;
    // False when the fade is 0, which also keeps the division below from dividing by zero.
    bool fading = mFaded < mFade;
    for (size_t i = 0; i < mBones.size(); ++i) {
        Node* bone = mBones[i].node.get();
        if (!bone) continue;
        auto key = mMotion->tracks[i].at(share);
        // Blends from the pose noted in begin(), not from the current one: after 0.1 of 0.4
        // seconds, a bone is a quarter of the way.
        if (fading) key = Motion::Key::between(mBones[i].from, key, mFaded / mFade);
        bone->SetLocalPosition(key.position);
        bone->SetLocalRotation(key.rotation);
        // The scale takes no part in the blend and applies in full from the first pose.
        if (!mMotion->tracks[i].scales.empty()) bone->SetLocalScale(mMotion->tracks[i].scaleAt(share));
    }
}
