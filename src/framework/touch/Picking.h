#pragma once

#include "engine/Geometry.h"

class Camera;
class Node;

// What a finger points at in space.
namespace RORUR::Touch {

// Is this node's collider the nearest one under that place of the screen?
bool IsSelected(Vec2 position, const Node& node, const Camera& camera);

}  // namespace RORUR::Touch

namespace DaskExtensions::DaskExt {

Camera* GetMainCam();  // the camera tagged "MainCamera", or the first one, or none

}
