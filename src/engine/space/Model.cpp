#include "engine/space/Model.h"

#include "engine/Clock.h"

#include <algorithm>

namespace engine {

Node* Model::Instantiate(Node* parent) const {
    std::vector<Node*> made;
    for (auto& part : parts) {
        Node* node = Node::Create(part.name, part.parent < 0 ? parent : made[size_t(part.parent)]);
        node->SetLocalPosition(part.position);
        node->SetLocalRotation(part.rotation);
        node->SetLocalScale(part.scale);
        made.push_back(node);
    }
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i].mesh < 0) continue;
        const Surface& surface = surfaces[size_t(parts[i].mesh)];
        auto* renderer = made[i]->AddComponent<MeshRenderer>();
        renderer->mesh = surface.mesh;
        for (int bone : surface.bones) renderer->bones.push_back(made[size_t(bone)]);
        for (auto& name : surface.materials) {
            auto material = New<Material>();
            material->name = name;
            renderer->materials.add(material);
        }
    }
    return made.empty() ? nullptr : made[0];
}

Ref<Motion> Model::motion(const String& name) const {
    for (auto& motion : motions) if (motion->name == name) return motion;
    return nullptr;
}

Ref<Model> Model::standIn() {
    auto made = New<Model>();
    made->parts.push_back({"missing"});
    return made;
}

Motion::Key Motion::Track::at(float time) const {
    auto after = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (after == keys.begin()) return keys.front();
    const Key& a = after[-1];
    if (after == keys.end()) return a;
    float share = (time - a.time) / (after->time - a.time);
    return {time, a.position + (after->position - a.position) * share, Quat::between(a.rotation, after->rotation, share)};
}

}  // namespace engine

void MotionPlayer::Playing::advance(float seconds) {
    if (!motion) return;
    time += seconds;
    if (motion->loops && motion->length > 0) time = std::fmod(time, motion->length);
    else time = std::min(time, motion->length);
}

void MotionPlayer::Play(const Ref<engine::Motion>& motion, float fade, float from) {
    mBefore = std::exchange(mNow, {motion, from, {}});
    mFade = mBefore.motion ? fade : 0;
    mFaded = 0;
    if (!motion) return;
    for (auto& track : motion->tracks) mNow.bones.push_back(node().FindBelow(track.bone));
}

void MotionPlayer::OnLateFrame() {
    if (!mNow.motion) return;
    float seconds = Clock::deltaTime() * speed;
    mNow.advance(seconds);
    mBefore.advance(seconds);
    mFaded += Clock::deltaTime();
    bool fading = mFaded < mFade;
    if (fading) {
        for (size_t i = 0; i < mBefore.bones.size(); ++i) {
            if (!mBefore.bones[i]) continue;
            auto key = mBefore.motion->tracks[i].at(mBefore.time);
            mBefore.bones[i]->SetLocalPosition(key.position);
            mBefore.bones[i]->SetLocalRotation(key.rotation);
        }
    }
    float share = fading ? mFaded / mFade : 1;
    for (size_t i = 0; i < mNow.bones.size(); ++i) {
        Node* bone = mNow.bones[i].get();
        if (!bone) continue;
        auto key = mNow.motion->tracks[i].at(mNow.time);
        if (fading) {
            Vec3 from = bone->localPosition();
            key = {0, from + (key.position - from) * share, Quat::between(bone->localRotation(), key.rotation, share)};
        }
        bone->SetLocalPosition(key.position);
        bone->SetLocalRotation(key.rotation);
    }
}
