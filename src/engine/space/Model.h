#pragma once

#include "engine/Bundle.h"
#include "engine/space/Mesh.h"

namespace engine {

// How bones move: a place and a turn for each of them at each key, and between the keys.
class Motion : public Object {
public:
    struct Key {
        float time;
        Vec3 position;
        Quat rotation;
    };
    struct Track {
        String bone;
        std::vector<Key> keys;           // by time
        Key at(float time) const;
    };
    String name;
    float length = 0;
    bool loops = false;
    std::vector<Track> tracks;
};

// A tree of named nodes with meshes on some of them, and motions for it.
class Model : public Object {
public:
    struct Part {
        String name;
        int parent = -1;                 // comes before it
        Vec3 position;
        Quat rotation;
        Vec3 scale = {1, 1, 1};
        int mesh = -1;
    };
    struct Surface {
        Ref<Mesh> mesh;
        std::vector<int> bones;          // parts
        std::vector<String> materials;
    };
    std::vector<Part> parts;
    std::vector<Surface> surfaces;
    std::vector<Ref<Motion>> motions;

    Node* Instantiate(Node* parent = nullptr) const;       // its first part; materials are new, white and have their names
    Ref<Motion> motion(const String& name) const;

    static constexpr AssetKind kind = AssetKind::Model;
    static Ref<Model> fromFile(std::string_view bytes);     // none when anything in it doesn't fit
    static Ref<Model> standIn();
    std::string toFile() const;
};

}  // namespace engine

// Moves the nodes below its own by a motion, and blends from one to the next.
class MotionPlayer : public Component {
public:
    void Play(const Ref<engine::Motion>& motion, float fade = 0.2f, float from = 0);
    const Ref<engine::Motion>& motion() const { return mNow.motion; }
    float time() const { return mNow.time; }
    float speed = 1;

    void OnLateFrame() override;

private:
    struct Playing {
        Ref<engine::Motion> motion;
        float time = 0;
        std::vector<Handle<Node>> bones;           // one for each track
        void advance(float seconds);
    };
    Playing mNow, mBefore;
    float mFade = 0, mFaded = 0;
};
