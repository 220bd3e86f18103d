#pragma once

#include <vector>

class Node;

namespace DaskExtensions {

// To be called right before some parts show something else: what they have shown stays where it is, until all their new pictures
// are loaded or half a second has passed, and then fades away. It lies over them or, for parts that will fall onto it, below them.
// If others soon fall in their place, it stays on.
enum class Afterimage { Over, Below };
void LeaveAfterimage(const std::vector<Node*>& parts, Afterimage place = Afterimage::Over);

// The same for all that is on the screen, where a page gives way to another one: it begins to fade away at once or, if parts are
// named, when their new pictures are loaded. What comes can be used meanwhile. Tabs, switches and page controls do this when they
// are tapped. What shows a reply that comes later does it again.
void DissolveScreen(const std::vector<Node*>& awaited = {});
float ScreenCover();  // how far that picture still covers what comes: from 1 down to 0

}  // namespace DaskExtensions
