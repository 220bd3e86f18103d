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
    int inRow = 3;  // how many controls stand in one row, at most
    bool dark = false;
};
extern const Place kPage, kCard, kWindow, kQuestion, kRow, kCell, kBar, kTopBar, kPoster;

using Parts = std::vector<ElementBase::Described>;
void attach(const Parts& parts, std::string_view name, Node& node);  // binds the element of this name, if there is one

enum class Weight : uint8_t { Plain, Filled, Irreversible };  // how much a control stands out among those beside it
void button(Node& node, const Parts& parts, const char* icon, Weight weight);
// A small square button or toggle: a picture with its name below.
void tile(Node& node, const Parts& parts, const char* icon, const Place& place);
void pill(Node& node, const Parts& parts);  // shows in an upper bar how much of something there is
void entry(Node& node, const Parts& parts, const char* icon, Weight weight);  // a control with a line of its own in a menu
void tick(Node& node, const Parts& parts);                                    // a box to tick, with words
void toggle(Node& node, const Parts& parts);
Node& currentGround(Node& control);  // the cream ground of a control that is marked as current
void dropDown(Node& node, const Parts& parts);
void slider(Node& node, const Parts& parts);
void gauge(Node& node, const Parts& parts);        // a slider that nobody moves
Node& inputField(Node& node, const Parts& parts);  // gives the text that is seen while the field is empty
void picture(Node& node, Graphic& graphic, const char* icon, const Place& place);
Node& headline(Node& page);  // gives the box for the title of a page
Node& ribbon(Node& window);  // gives the box for the title of a window
Image& frame(Node& window, Color color, Color foot = {});
// A window onto something longer. Gives the node that holds what is in it.
Node& scroll(Node& node, const Parts& parts);

}  // namespace engine::skin
