#pragma once

#include "engine/Object.h"
#include "engine/String.h"

class Node;
namespace engine {
class Texture;
}

// The picture of a result that the user posts.
namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot {

// A picture of this node on a clear ground, without its empty edges; none if it can't be drawn. Cards that still fly or fade in
// are put in their places first.
Ref<engine::Texture> Take(Node& shown);
// Cuts the picture down to the lowest band of rows whose middle is not clear. Returns the same picture if that band has no upper
// end.
Ref<engine::Texture> Trim(const Ref<engine::Texture>& texture);
String Save(engine::Texture& texture);  // returns the path of the file, or "" when it can't be written

}  // namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot
