#pragma once

#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

// How widgets look in stand-in templates. For those who make them only.
namespace engine::skin {

inline constexpr Color kInk = Color::hex(0x24324A), kFaint = Color::hex(0x66728A), kBlue = Color::hex(0x2F6FE0), kWhite;
inline constexpr Color kLine = Color::hex(0xD3DAE3), kPanel = Color::hex(0xF2F5F9), kTrough = Color::hex(0xDBE2EA),
                       kPale = Color::hex(0xDCE6F8);
inline constexpr Color kNavy = Color::hex(0x16243A), kGold = Color::hex(0xF5A623), kDim = {.12f, .16f, .23f, .66f},
                       kNothing = {0, 0, 0, 0};
inline constexpr Color kGround = Color::hex(0xE8ECF1, .9f);
inline constexpr float kMargin = 20, kGap = 12, kControl = 84, kRound = 14;

TextStyle text(float size, Color color, TextAlign align, bool bold = false);

// What holds in one kind of place: on a card, in a window, in a row or cell of a list, in a dark bar, on a picture.
struct Place {
    TextStyle title, text, caption, value;
    Color tile = kPale, icon = kBlue;
    float picture = 72;
    int inRow = 3;  // controls, at most
    bool dark = false;
};
extern const Place kCard, kWindow, kRow, kCell, kBar, kTopBar, kPoster;

using Parts = std::vector<ElementBase::Described>;
void attach(const Parts& parts, std::string_view name, Node& node);  // the element of this name, if there is one

template <class Group>
Group& arrange(Node& node, LayoutGroup::Padding padding = {}, float spacing = kGap, TextAlign align = TextAlign::UpperLeft) {
    auto* group = node.AddComponent<Group>();
    group->SetPadding(padding);
    group->SetSpacing(spacing);
    group->SetChildAlignment(align);
    return *group;
}
void card(Node& node);  // white, on the ground of a page
LayoutElement& room(Node& node, float width, float height, float flexibleWidth = -1, float flexibleHeight = -1);
Image& paint(Node& node, Color color, const Shape& shape);
Node& write(Node& parent, const char* name, const TextStyle& style);
Node& stretched(Node& parent, const char* name, float inset = 0);

void button(Node& node, const Parts& parts, bool filled);
// A small square button or toggle: a picture with its name below.
void tile(Node& node, const Parts& parts, std::string_view name, const Place& place);
void pill(Node& node, const Parts& parts);                                       // of an upper bar: what it counts
void entry(Node& node, const Parts& parts, std::string_view name, bool filled);  // of a menu
void tick(Node& node, const Parts& parts);                                       // a box to tick, with words
void toggle(Node& node, const Parts& parts);
void dropDown(Node& node, const Parts& parts);
void slider(Node& node, const Parts& parts);
void gauge(Node& node, const Parts& parts);        // a slider that nobody moves
Node& inputField(Node& node, const Parts& parts);  // gives what is seen while it is empty
void picture(Node& node, Graphic& graphic, std::string_view name, const Place& place);
// A window onto something longer. Gives the node that holds what is in it.
Node& scroll(Node& node, const Parts& parts);

}  // namespace engine::skin
