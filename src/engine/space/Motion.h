#pragma once

#include "engine/Bundle.h"
#include "engine/Matrix.h"
#include "engine/Node.h"

#include <vector>

namespace engine {

// How bones move: a place and a turn for each of them at each key. The keys of a bone are spread evenly over the length.
class Motion : public Object {
public:
    struct Key {  // where a bone is, as its parent sees it
        Vec3 position;
        Quat rotation;
        static Key between(const Key& a, const Key& b, float share);
        Key mirrored() const;  // as the bone on the other side moves
        Key inverse() const;
        Vec3 operator*(Vec3 point) const { return position + rotation * point; }
        Key operator*(const Key& child) const { return {*this * child.position, rotation * child.rotation}; }
    };
    struct Track {  // the keys of one bone
        String bone;
        std::vector<Key> keys;      // a single one when it doesn't move
        std::vector<Vec3> scales;   // empty when the motion doesn't change the scale
        Key at(float share) const;  // `share` is that of the length, from 0 to 1
        Vec3 scaleAt(float share) const;
    };
    String name;
    float length = 0;    // seconds
    bool loops = false;  // the last key is the same as the first
    std::vector<Track> tracks;

    static constexpr AssetKind kind = AssetKind::Motion;
    static Ref<Motion> fromFile(std::string_view bytes);
    static Ref<Motion> standIn() { return New<Motion>(); }
    std::string toFile() const;
};

}  // namespace engine

// Moves the nodes below its own by a motion, and blends from one to the next.
class MotionPlayer : public Component {
public:
    float speed = 1;

    // Begins a motion; for `fade` seconds the bones blend into it from where they are. `then` follows when it has ended.
    void Play(const Ref<engine::Motion>& motion, float fade = 0, const Ref<engine::Motion>& then = nullptr);
    void Stop();                                                   // the bones stay where they are
    void Sample(const engine::Motion& motion, float time);         // poses the bones at once, without playing the motion
    const Ref<engine::Motion>& motion() const { return mMotion; }  // the motion that plays, or none
    float time() const { return mTime; }
    void SetTime(float time);

    void OnFrame() override;

private:
    struct Bone {
        Handle<Node> node;
        engine::Motion::Key from;  // where it was when the motion began
    };
    void begin(const Ref<engine::Motion>& motion, float fade);
    void pose();
    Ref<engine::Motion> mMotion, mThen;
    std::vector<Bone> mBones;  // one for each track
    float mTime = 0;
    float mFade = 0, mFaded = 0;  // seconds that the blend from the pose before takes, and how many of them have passed
};
