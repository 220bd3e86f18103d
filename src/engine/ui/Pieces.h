#pragma once

#include "engine/Names.h"
#include "engine/ui/ElementBase.h"

// Tells by an element's type, hints and name what it is, such as a title or the way out. StandIn.cpp, which lays
// views out, places it accordingly.
namespace engine {

// An element with those that lie in it.
struct Piece {
    const ElementBase::Described* declared;
    std::vector<Piece> inner;
    Ref<Component> sample;  // an object of its class, to ask what this derives from; a plain node or a list has none
    const Hints& hints() const { return declared->hints; }
    std::string_view name() const { return declared->element->name(); }
    template <class T>
    bool is() const {
        return dynamic_cast<T*>(sample.get());
    }
    bool plays(Role role) const { return hints().role == role; }
};
using Pieces = std::vector<Piece>;

// The elements that lie in this panel, or directly in the view, each with its own.
Pieces treeOf(const std::vector<ElementBase::Described>& all, const ElementBase* panel = nullptr);

bool isControl(const Piece& p);  // a button or toggle
bool isTile(const Piece& p);     // a small control: an icon over its words
bool isEntry(const Piece& p);    // a control with a line of its own: in a menu, or a box to tick
bool isArrow(const Piece& p);    // a control with nothing but a chevron, which leads to the page beside
bool isWayOut(const Piece& p);
bool isField(const Piece& p);
bool isPicture(const Piece& p);
bool isBanner(const Piece& p);
bool isFramed(const Piece& p);      // a widget with edges of its own
bool isDecoration(const Piece& p);  // takes no room
bool isBackdrop(const Piece& p);    // lies behind everything and takes the taps beside a window
bool isScenery(const Piece& p);     // a backdrop that is there to be seen
bool isList(const Piece& p);
bool isHeading(const Piece& p);      // a label that names what stands below it: by its hint, or because it is called title
bool isTitle(const Piece& p);        // a label in the letters of a title: a heading, a triumph, or one that is called ttl
bool isBesideTitle(const Piece& p);  // a control in the line of the page's title
bool hasSpan(const Piece& p);        // a hint gives it a share of its row
bool isLoose(const Piece& p);        // shares a card with its neighbours

bool isCaptionOfNext(const Pieces& all, size_t i);  // a fixed text, whose value follows
bool isPictureOfNext(const Pieces& all, size_t i);  // a picture that belongs to the text that follows
bool isMainTitle(const Pieces& all, size_t i);      // the title of the whole view
bool shareLine(const Piece& a, const Piece& b);     // whether these neighbours stand side by side

// The one control that a window or page is there for, or none. On a page, only a hint tells.
constexpr bool kOfWindow = true, kOfPage = false;
const ElementBase::Described* mainOf(const Pieces& pieces, bool isWindow);

template <class Test>
bool any(const Pieces& pieces, Test test) {
    for (auto& p : pieces)
        if (test(p)) return true;
    return false;
}

}  // namespace engine
