#pragma once

#include "engine/Object.h"
#include "engine/String.h"

class Node;
namespace engine {
class Texture;
}

// The picture of a result that the user posts.
namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot {

// A picture of this node on a clear ground, cut by Trim(); none if it can't be drawn. Cards that still fly or fade in are put in
// their places first.
Ref<engine::Texture> Take(Node& shown);
// Cuts off what lies above and below the result. Its rows are found from the bottom up, as those whose middle isn't clear. If they
// reach the upper edge, or there are none, the same picture is returned.
Ref<engine::Texture> Trim(const Ref<engine::Texture>& texture);
String Save(engine::Texture& texture);  // returns the path of the file, or "" when it can't be written

}  // namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot
