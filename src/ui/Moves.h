#pragma once

class Node;
class ScrollRect;

// Panels that fade, and lists that bring something into view.
namespace DaskExtensions {

void AlphaIn(Node& node, float delay = 0);    // shows it and fades it in, from the alpha that it has
void AlphaIn01(Node& node, float delay = 0);  // the same, but always from nothing
void AlphaOut(Node& node, float delay = 0);   // fades it out, and then hides it
bool IsFading(Node& node);                    // in or out
void SetShown(Node& node, bool isShown);      // at once, even if it has been left half faded
void GiveWay(Node& going, Node& coming);      // fades one out, and only then the other in

// For parts that take turns in one place: fades one of them in or out. While it fades out, it stays where it stood, but takes up
// neither room nor taps. One that hasn't been shown yet is hidden at once.
void FadeInOrOut(Node& node, bool isShown);

// Scrolls until the target lies at the upper end of the viewport, or until the content ends.
void SnapScrollRectToGo(ScrollRect& scrollRect, const Node& target, float seconds = 0);
// Scrolls until the target's upper edge lies `offsetCount` times its own height above the lower end of the viewport.
void SnapScrollRectToGoBtmOffset(ScrollRect& scrollRect, const Node& target, float seconds = 0, int offsetCount = 1);

}  // namespace DaskExtensions
