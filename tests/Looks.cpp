/*
 * Finds faults in the layout of everything on the canvases and returns them as lines of text.
 * flaws() runs each check on each canvas and joins the results, which are empty where a check
 * finds nothing. The checks on position compare rectangles on the screen, while cutTexts()
 * compares sizes within a label's own node. Differences of up to 1 are let pass, so that rounding
 * isn't reported.
 */
#include "tests/Hand.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "ui/TextScroll.h"

namespace {

Rect onScreen(const Node& node) {
    auto corners = node.corners();
    // Corners 0 and 2 lie opposite each other, the lower left and the upper right, which holds for
    // nodes that aren't turned.
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

// The area that a part fills; for a text, only what is written.
Rect areaOf(const Component& part) {
    auto* label = dynamic_cast<const Label*>(&part);
    // Without glyphs, the loop below would leave its starting values as the result.
    if (!label || label->layout().glyphs.empty()) return onScreen(part.node());
    Rect box = part.node().rect();
    // Starts inside out, so that the first glyph sets both corners.
    Vec2 low = {1e6f, 1e6f};
    Vec2 high = -low;
    for (auto& glyph : label->layout().glyphs) {
        low = {std::min(low.x, glyph.place.x), std::min(low.y, glyph.place.y)};
        high = {std::max(high.x, glyph.place.right()), std::max(high.y, glyph.place.top())};
    }
    // Glyphs are placed from the corner of the node's rectangle, so that corner is added before
    // the step to world coordinates.
    Vec3 corner = part.node().world() * Vec3(box.x + low.x, box.y + low.y);
    Vec3 other = part.node().world() * Vec3(box.x + high.x, box.y + high.y);
    return {corner.x, corner.y, other.x - corner.x, other.y - corner.y};
}

// What a scrolled area leaves of it.
Rect seenOf(const Component& part) {
    const Node& node = part.node();
    Rect seen = areaOf(part);
    for (const Node* n = node.parent(); n; n = n->parent()) {
        if (!n->GetComponent<Mask>()) continue;
        Rect window = onScreen(*n);
        float x = std::max(seen.x, window.x);
        float y = std::max(seen.y, window.y);
        // A part outside the window gets a negative size: one from 0 to 50 in a window from 80 to
        // 200 has its left at 80, its right at 50 and a width of -30. lost() leaves such parts
        // out.
        seen = {x, y, std::min(seen.right(), window.right()) - x, std::min(seen.top(), window.top()) - y};
    }
    return seen;
}

// What takes the taps beside everything else.
bool isBackdrop(const Component& part, const Node& canvas) {
    return part.node().parent() == &canvas && onScreen(part.node()) == onScreen(canvas);
}

bool isEmpty(const Component& part) {
    auto* label = dynamic_cast<const Label*>(&part);
    return label && label->text().empty();
}

bool overlap(const Rect& a, const Rect& b) {
    // Parts from 0 to 100 and from 99 to 200 pass as neighbours; if the second begins at 98, they
    // overlap.
    return a.x < b.right() - 1 && b.x < a.right() - 1 && a.y < b.top() - 1 && b.y < a.top() - 1;
}

template <class Part>
std::string overlaps(const Node& canvas) {
    std::string all;
    auto parts = canvas.GetComponentsInChildren<Part>();
    // A backdrop covers the whole canvas and would be reported with everything on it.
    std::erase_if(parts, [&](auto* part) { return isBackdrop(*part, canvas); });
    // `j` stays below `i`, so each pair is compared once and no part with itself. Only parts of
    // the same type meet here, which is why a button and its own label don't count.
    for (size_t i = 0; i < parts.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            if (!isEmpty(*parts[i]) && !isEmpty(*parts[j]) && overlap(seenOf(*parts[i]), seenOf(*parts[j])))
                all += "\n" + std::string(parts[j]->node().path()) + " and " + std::string(parts[i]->node().path());
    return all;
}

// A control's text that reaches beyond it.
std::string spilt(const Node& canvas) {
    std::string all;
    for (auto* control : canvas.GetComponentsInChildren<Captioned>()) {
        if (!control->label()) continue;
        // Takes the label's whole node, not its glyphs; whether the text fits in that node is up
        // to cutTexts().
        Rect text = onScreen(control->label()->node());
        Rect box = onScreen(control->node());
        if (text.y < box.y - 1 || text.top() > box.top() + 1 || text.x < box.x - 1 || text.right() > box.right() + 1)
            all += "\n" + std::string(control->node().path());
    }
    return all;
}

std::string cutTexts(const Node& canvas) {
    std::string all;
    for (auto* label : canvas.GetComponentsInChildren<Label>()) {
        Rect box = label->node().rect();
        Vec2 size = label->text().empty() ? Vec2() : label->layout().size;
        bool scrolls = dynamic_cast<Palvo::Base::UI::TextScroll*>(label);
        // A text that scrolls may be wider than its box, but not higher. In a box 100 wide, other
        // texts pass at 101 and are reported at 102.
        if ((scrolls || size.x <= box.width + 1) && size.y <= box.height + 1) continue;
        all += "\n" + std::string(label->node().path()) + ": " + std::string(label->text());
    }
    return all;
}

// Texts that reach beyond the screen.
std::string lost(const Node& canvas) {
    std::string all;
    Rect screen = onScreen(canvas);
    for (auto* label : canvas.GetComponentsInChildren<Label>()) {
        Rect seen = isEmpty(*label) ? Rect() : seenOf(*label);
        // Empty texts and those scrolled out of view can't be lost.
        if (seen.width <= 0 || seen.height <= 0) continue;
        bool isInside = seen.x >= screen.x - 1 && seen.right() <= screen.right() + 1 && seen.y >= screen.y - 1 &&
                        seen.top() <= screen.top() + 1;
        if (!isInside) all += "\nbeyond the screen: " + std::string(label->node().path());
    }
    return all;
}

// Texts that were made from an element's name, because nobody gave it one.
std::string madeUp(const Node& canvas) {
    std::string all;
    for (auto* label : canvas.GetComponentsInChildren<Label>())
        if (label->isPlaceholder() && !isEmpty(*label))
            all += "\nhas only its name for a text: " + std::string(label->node().path());
    return all;
}

}  // namespace

std::string flaws() {
    // A frame has to pass first, so that recent changes are laid out before they are measured.
    settle(1);
    std::string all;
    for (Canvas* canvas : Canvas::all()) {
        const Node& node = canvas->node();
        all += overlaps<Label>(node) + overlaps<Selectable>(node) + cutTexts(node) + spilt(node) + lost(node) + madeUp(node);
    }
    return all;
}
