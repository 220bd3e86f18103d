#pragma once

#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"

class AnimatorController;
class Button;
class Label;

// What the looks of screens and widgets are put together with, by StandIn.cpp and by the Dress() of an OwnLook.
namespace engine::kit {

using namespace palette;

inline constexpr float kMargin = 20;   // around a page
inline constexpr float kGap = 12;      // between the elements of a page
inline constexpr float kControl = 84;  // the height of a control
inline constexpr float kRound = 14;    // the radius of a corner
inline constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter, kRight = TextAlign::MiddleRight;

// ---- Nodes

Node& box(Node& parent, const char* name = "Box");                 // an empty node
Node& stretched(Node& parent, const char* name, float inset = 0);  // as large as its parent, less the inset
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
// What a node asks of the row or column that it stands in. What is left out follows from what it holds. Neighbours with
// `.width = 1, .growX = 1` are equally wide, whatever they hold.
struct Room {
    float width = -1, height = -1;        // the size that it would like to have
    float minWidth = -1, minHeight = -1;  // the least size that it gets; if both are left out, they stay as they were
    float growX = -1, growY = -1;         // its shares of what is left over
};
LayoutElement& room(Node& node, const Room& wanted);
void sized(const ElementBase& element, float width, float height);  // makes it that large, even where there is little room

// ---- At places of their own, in a parent that is no row or column

// Fixes a node to a corner or edge of its parent: {0, 0} is the lower left corner, {.5f, 1} the middle of the upper edge.
// Without a size it is as large as what it holds.
Node& dock(Node& node, Vec2 corner, Vec2 offset = {}, Vec2 size = {});
Node& pin(Node& node, Vec2 at, Vec2 size = {});  // puts its middle at this share of the parent: {.5f, .5f} is the centre
// Draws a line; its ends are measured from the lower left corner.
Node& stroke(Node& parent, Vec2 from, Vec2 to, Color color, float width = 4);
// Makes a ScrollRect element a window onto a large sheet, such as a map or a bracket, and gives the sheet.
Node& board(const ElementBase& scroll, Vec2 size);

// ---- Grounds

Image& paint(Node& node, Color color, const Shape& shape);
// A dark ground for light words; fingers reach what lies behind it.
Node& plate(Node& node, Color color = kPlate, float radius = kRound);
Node& card(Node& node);        // a white ground for words in ink
void veil(Node& root);         // the calm, dark ground of a page, over whatever picture lies behind
void colorVeils(Color color);  // gives all veils another colour, which tells the game's mode
Node& page(Node& root);        // makes a page, and gives its column between header and footer
Node& titleLine(Node& page, const ElementBase& title, float size = 38);  // gives its row, where more may follow
Node& window(Node& root);                                                // dims all; gives the dark sheet in its middle, a column
// Lays a veil over the picture behind all pages. While it is there in full, the pages hide their own veils: two would be too dark.
void veilBehindPages(Node& picture);

// ---- Words and pictures

constexpr bool kBold = true, kRegular = false;
TextStyle text(float size, Color color, TextAlign align, bool bold = kRegular);
Node& write(Node& parent, const char* name, const TextStyle& style);  // makes a label that is no element
// Sets a label in one line, which shrinks to fit.
void say(const ElementBase& label, float size, Color color = kWhite, TextAlign align = kCenter, bool bold = kBold);
// Sets a label for a great moment: slanted, outlined, from white down to this colour.
void shout(const ElementBase& label, float size, Color color = kGold);
void outline(const ElementBase& label, Color color = kNight);  // so that its words can be read on any picture
void face(Node& button, const char* icon, float size = 76);    // gives a button an icon instead of words
inline void face(const ElementBase& button, const char* icon, float size = 76) { face(*button.node(), icon, size); }
void setIcon(Node& control, const char* icon);      // changes the icon of a tile or an entry that has one
void crest(const ElementBase& emblem, float size);  // sizes an emblem, which is a golden shield until its picture comes
// Says in the place of a list that there is nothing: in its upper third, below a large icon of what is missing.
void sayEmpty(Node& label, const char* icon, bool onDark = true);

// ---- Coming and going

void fades(Node& node);                // from now on, the node fades when it comes and goes
void growsIn(Node& node);              // from now on, the node springs up from nothing whenever it appears
void grow(Node& part, float seconds);  // only sets the size that a part has so many seconds after it began to spring up
// Brings a node in, and takes it away after so many seconds. With `widens` it begins narrow, else it begins too large.
Ref<AnimatorController> popUpAnimation(float seconds, bool widens = false);
void popsUp(Node& node, float seconds, bool widens = false);  // gives a node this animation

}  // namespace engine::kit
