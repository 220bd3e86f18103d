/*
 * Casts a ray through a screen position to test a node, and searches two node trees for the main
 * camera.
 */
#include "framework/touch/Picking.h"

#include "engine/space/Camera.h"
#include "engine/space/Physics.h"
#include "engine/ui/Canvas.h"

bool RORUR::Touch::IsSelected(Vec2 position, const Node& node, const Camera& camera) {
    Vec2 screen = Canvas::screen();
    // Shares of the screen: x = 320 on a width of 1280 gives .25.
    auto at = [&](float distance) { return camera.ViewportToWorld({position.x / screen.x, position.y / screen.y, distance}); };
    constexpr float kNoRadius = 0;  // a ray
    auto hits = engine::sphereCast(at(camera.nearPlane), at(camera.farPlane), kNoRadius);
    return !hits.empty() && hits[0].node == &node;
}

Camera* DaskExtensions::DaskExt::GetMainCam() {
    Camera* first = nullptr;
    for (Node* root : {Node::SceneRoot(), Node::KeptRoot()})
        for (Camera* camera : root->GetComponentsInChildren<Camera>()) {
            if (camera->enabled() && camera->node().tag() == "MainCamera") return camera;
            // Only a fallback, as a tagged camera under the second root still wins.
            if (!first) first = camera;
        }
    return first;
}
