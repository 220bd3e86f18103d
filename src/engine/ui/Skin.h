#pragma once

#include "engine/ui/Kit.h"

// How widgets look in stand-in templates. For their maker and the kit.
namespace engine::skin {

using namespace kit;

// What holds in one kind of place: on a page, a card or a window, in a row or cell of a list, in a dark bar, on a picture.
struct Place {
    TextStyle title, text, caption, value;
    Color tile = kPale, icon = kAccent;
    float picture = 72;
    int inRow = 3;  // controls, at most
    bool dark = false;
};
extern const Place kPage, kCard, kWindow, kQuestion, kRow, kCell, kBar, kTopBar, kPoster;

using Parts = std::vector<ElementBase::Described>;
void attach(const Parts& parts, std::string_view name, Node& node);  // the element of this name, if there is one

enum class Weight : uint8_t { Plain, Filled, Irreversible };  // of a control among those beside it
void button(Node& node, const Parts& parts, const char* icon, Weight weight);
// A small square button or toggle: a picture with its name below.
void tile(Node& node, const Parts& parts, const char* icon, const Place& place);
void pill(Node& node, const Parts& parts);                                    // of an upper bar: what it counts
void entry(Node& node, const Parts& parts, const char* icon, Weight weight);  // of a menu
void tick(Node& node, const Parts& parts);                                    // a box to tick, with words
void toggle(Node& node, const Parts& parts);
Node& currentGround(Node& control);  // lies below its words while it says what is so already
void dropDown(Node& node, const Parts& parts);
void slider(Node& node, const Parts& parts);
void gauge(Node& node, const Parts& parts);        // a slider that nobody moves
Node& inputField(Node& node, const Parts& parts);  // gives what is seen while it is empty
void picture(Node& node, Graphic& graphic, const char* icon, const Place& place);
Node& headline(Node& page);  // gives the box for a title on the ground of a page
Node& ribbon(Node& window);  // and for that of a window
Image& frame(Node& window, Color color, Color foot = {});
// A window onto something longer. Gives the node that holds what is in it.
Node& scroll(Node& node, const Parts& parts);

}  // namespace engine::skin
