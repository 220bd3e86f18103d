#pragma once

#include <vector>

class Node;

namespace DaskExtensions {

// Call this right before some parts show something else. What they have shown stays in their place until all new pictures are
// loaded, but not longer than half a second, and then fades away. It lies over the parts or, if they will fall onto it, below.
enum class Afterimage { Over, Below };
void LeaveAfterimage(const std::vector<Node*>& parts, Afterimage place = Afterimage::Over);

// The same for the whole screen, when one page gives way to another. What it has shown begins to fade away at once or, if parts
// are named, when all new pictures in them are loaded. The new page can be used meanwhile. Tabs, switches and page controls call
// this themselves when they are tapped. A page that first asks the server calls it again when the reply is there.
void DissolveScreen(const std::vector<Node*>& awaited = {});
float ScreenCover();  // how far the old page still covers the new one: from 1 down to 0

}  // namespace DaskExtensions
