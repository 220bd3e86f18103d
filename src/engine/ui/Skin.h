#pragma once

#include "engine/ui/Kit.h"

// How widgets look in stand-in templates. StandIn.cpp, which makes these, and the kit use it; screens don't.
namespace engine::skin {

using namespace kit;

constexpr float kUnasked = -1;  // in place of a size or share: the node doesn't ask for one

// How things look in one kind of place.
struct Place {
    TextStyle title, text, caption, value;
    Color emptyPicture = kPale, emptyPictureIcon = kAccent;  // a picture that isn't there yet: its ground, and the icon on it
    float pictureSize = 72;
    int inRow = 3;      // how many controls stand in one row, at most
    bool dark = false;  // as a bar or a picture is; controls there have no ground of their own
};
extern const Place kPage, kCard, kWindow;
extern const Place kQuestion;      // a window that only asks something
extern const Place kRow, kCell;    // a part whose things stand in one line; a narrow part
extern const Place kBar, kTopBar;  // at the lower and at the upper edge of the screen
extern const Place kPoster;        // on a picture that fills the screen

using Parts = std::vector<ElementBase::Described>;
void attach(const Parts& parts, std::string_view name, Node& node);  // binds the element of this name, if there is one

enum class Weight : uint8_t { Plain, Filled, Irreversible };  // how much a control stands out among those beside it

// The functions below dress a node as what their names say, and bind the elements of `parts` to what is in it.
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
Node& headline(Node& page);                                // gives the box for the title of a page
Node& ribbon(Node& window);                                // gives the box for the title of a window
Image& frame(Node& window, Color color, Color foot = {});  // towards the lower edge, the colour is multiplied by `foot`
// Makes the node a viewport, behind which something longer can be moved. Gives the node for what is moved.
Node& scroll(Node& node, const Parts& parts);

}  // namespace engine::skin
