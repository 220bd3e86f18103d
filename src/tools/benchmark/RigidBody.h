#pragma once

#include "engine/Clock.h"
#include "engine/space/Physics.h"

namespace RORUR::Benchmark {

// A crate that falls, bounces on the ground and slides to rest. Crates pass through each other.
class RigidBody : public Component {
public:
    Vec3 velocity = {0, 0, 0};
    bool isFrozen = false;  // set while a finger holds it

    void OnCreate() override {
        Node* middle = Node::Create("collider", &node());
        middle->SetLocalPosition({0, kSize / 2, 0});
        middle->AddComponent<BoxCollider>()->size = {kSize, kSize, kSize};
    }

    void OnFixedFrame() override {
        velocity = isFrozen ? Vec3(0, 0, 0) : velocity - Vec3(0, kGravity * Clock::fixedDeltaTime, 0);
        Vec3 place = node().position() + velocity * Clock::fixedDeltaTime;
        if (place.y < 0) velocity = velocity * Vec3(kSlide, -kBounce, kSlide);
        node().SetPosition({place.x, std::max(place.y, 0.f), place.z});
    }

private:
    static constexpr float kSize = .6f, kGravity = 9.81f, kBounce = .3f, kSlide = .9f;
};

}  // namespace RORUR::Benchmark
