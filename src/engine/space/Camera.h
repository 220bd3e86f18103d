#pragma once

#include "engine/Draw.h"
#include "engine/Node.h"

// What is only declared here is defined in Space.cpp.

// Sees the meshes of its layers from its node, along its z axis. Draws on the screen, below the user interface, or on a
// texture of its own.
class Camera : public Component {
public:
    float fieldOfView = 60;  // degrees, from bottom to top
    float nearPlane = 0.1f, farPlane = 300;
    bool orthographic = false;
    float orthographicSize = 5;  // half the height that it sees
    uint32_t layers = ~0u;       // a bit for each layer of nodes
    Handle<Node> stage;          // sees only what stands below this node, and by its light
    int depth = 0;               // cameras with a lower depth draw first
    bool clears = true;          // whether it first fills its part of the picture with the background
    Color background = {0, 0, 0, 0};
    Rect viewport = {0, 0, 1, 1};  // where on the picture it draws; what lies beyond 0 and 1 is left out
    Ref<engine::Texture> target;

    Vec3 WorldToViewport(Vec3 point) const;  // 0, 0 to 1, 1 over the picture; z is the distance
    Vec3 ViewportToWorld(Vec3 point) const;
    float aspect() const;   // width by height of what it draws on
    Rect SeenArea() const;  // the share of its viewport that holds all that it sees; empty if it sees nothing
    void Render();          // draws at once, besides its turn

    void OnEnable() override;
    void OnDisable() override;
};

// The sun: shines the same way everywhere, along the z axis of its node.
class Light : public Component {
public:
    Color color = {1, 1, 1, 1};
    float intensity = 1;
    static Color ambient;  // the light that comes from the sky

    void OnEnable() override;
    void OnDisable() override;
};

namespace engine {

// Draws what the cameras see. True when one of them drew on the screen.
bool drawSpace();

}  // namespace engine
