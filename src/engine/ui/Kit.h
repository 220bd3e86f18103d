#pragma once

#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"

class AnimatorController;
class Button;
class Label;

// What templates are put together with, by the maker of stand-ins and by the Dress() of an OwnLook.
namespace engine::kit {

using namespace palette;

inline constexpr float kMargin = 20, kGap = 12, kControl = 84, kRound = 14;
inline constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter, kRight = TextAlign::MiddleRight;

// ---- Nodes

Node& box(Node& parent, const char* name = "Box");
Node& stretched(Node& parent, const char* name, float inset = 0);  // as large as its parent
template <class... E>
Node& put(Node& parent, const E&... elements) {
    (elements.node()->SetParent(&parent), ...);
    return parent;
}
void hide(const ElementBase& element);

// ---- One after the other

template <class Group>
Group& arrange(Node& node, LayoutGroup::Padding padding = {}, float spacing = kGap, TextAlign align = TextAlign::UpperLeft) {
    auto* group = node.AddComponent<Group>();
    group->SetPadding(padding);
    group->SetSpacing(spacing);
    group->SetChildAlignment(align);
    return *group;
}
Node& row(Node& node, LayoutGroup::Padding padding = {}, float spacing = 10, TextAlign align = kCenter);
Node& column(Node& node, LayoutGroup::Padding padding = {}, float spacing = 8, TextAlign align = TextAlign::UpperCenter);
// What a node asks of the row or column that it stands in. What is left out follows from what it holds.
struct Room {
    float width = -1, height = -1;        // that it would like to have
    float minWidth = -1, minHeight = -1;  // that it has at least; if both are left out, they stay as they were
    float growX = -1, growY = -1;         // its shares of what is left over
};
LayoutElement& room(Node& node, const Room& wanted);
void sized(const ElementBase& element, float width, float height);  // and no less

// ---- At places of their own, in a parent that is no row or column

// Fixed to that corner or edge of its parent, as a share; as large as what it holds, or as told.
Node& dock(Node& node, Vec2 corner, Vec2 offset = {}, Vec2 size = {});
Node& pin(Node& node, Vec2 at, Vec2 size = {});                                // its middle at that share of its parent
Node& stroke(Node& parent, Vec2 from, Vec2 to, Color color, float width = 4);  // in units from the lower left corner
// Makes a ScrollRect element a window onto a sheet of this size, which it gives: a map, a bracket.
Node& board(const ElementBase& scroll, Vec2 size);

// ---- Grounds

Image& paint(Node& node, Color color, const Shape& shape);
Node& plate(Node& node, Color color = kPlate, float radius = kRound);  // lets fingers through
Node& card(Node& node);                                                // white, for words in ink
void veil(Node& root);         // the calm, dark ground of a page, over whatever picture lies behind
void colorVeils(Color color);  // all of them, by the mode that the game is in
Node& page(Node& root);        // gives the column between header and footer
Node& titleLine(Node& page, const ElementBase& title, float size = 38);  // with a golden mark; more may follow in that row
Node& window(Node& root);                                                // dims all; gives the dark sheet in its middle, a column

// ---- Words and pictures

TextStyle text(float size, Color color, TextAlign align, bool bold = false);
Node& write(Node& parent, const char* name, const TextStyle& style);  // a label that is no element
// In one line, which shrinks to fit.
void say(const ElementBase& label, float size, Color color = kWhite, TextAlign align = kCenter, bool bold = true);
// The words of a great moment: slanted, outlined, from white down to this colour.
void shout(const ElementBase& label, float size, Color color = kGold);
void outline(const ElementBase& label, Color color = kNight);  // to be read on any picture
void face(Node& button, const char* icon, float size = 76);    // a picture instead of words
inline void face(const ElementBase& button, const char* icon, float size = 76) { face(*button.node(), icon, size); }
void setIcon(Node& control, const char* icon);  // of a tile or entry that was made with one
void crest(const ElementBase& emblem, float size);
// Says in the place of a list that there is nothing: in its upper third, below a large icon of what is missing.
void sayEmpty(Node& label, const char* icon, bool onDark = true);

// ---- Coming and going

void fades(Node& node);                // in and out, as a panel within another does
void grow(Node& part, float seconds);  // as it is so long after it began to spring up from nothing
void growsIn(Node& node);              // springs up from nothing whenever it appears
// Comes in, stays, and goes by itself after so many seconds. `slides`: from the side, else it grows.
Ref<AnimatorController> popUp(float seconds, bool slides = false);
void popsUp(Node& node, float seconds, bool slides = false);

}  // namespace engine::kit
