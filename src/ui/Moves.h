#pragma once

class Node;
class ScrollRect;

// Panels that fade, and lists that bring something into view.
namespace DaskExtensions {

// Shows it and fades it in, from as much as is seen of it or from nothing.
void AlphaIn(Node& node, float delay = 0);
void AlphaIn01(Node& node, float delay = 0);
void AlphaOut(Node& node, float delay = 0);  // fades it out, and then hides it

// To the upper end of the window, as far as the content goes.
void SnapScrollRectToGo(ScrollRect& scrollRect, const Node& target, float seconds = 0);
// To its lower end, or so many times its own height from there.
void SnapScrollRectToGoBtmOffset(ScrollRect& scrollRect, const Node& target, float seconds = 0, int offsetCount = 1);

}  // namespace DaskExtensions
