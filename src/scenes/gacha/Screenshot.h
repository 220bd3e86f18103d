#pragma once

#include "engine/Object.h"
#include "engine/String.h"

class Node;
namespace engine {
class Texture;
}

// The picture of a result that the user posts.
namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot {

Ref<engine::Texture> Take(const Node& shown);  // on a clear ground, trimmed; none while nothing can be drawn
// To the lowest band of rows in which its middle is not clear; the same one if that band has no upper end.
Ref<engine::Texture> Trim(const Ref<engine::Texture>& texture);
String Save(engine::Texture& texture);  // gives the path of the file, or ""

}  // namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot
