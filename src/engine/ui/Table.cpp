/*
 * Lays out one row of a table: a plate as the ground, then each column's element placed in order,
 * sized, and set in the row's lettering if it is a label.
 */
#include "engine/ui/Table.h"

#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"

#include <algorithm>

namespace engine::kit {

constexpr float kHeight = 52;
constexpr float kInTwoLines = 19;  // the size of letters of which two lines fit into a row

void tableRow(Node& node, std::initializer_list<Column> columns, bool headings) {
    row(plate(node, headings ? kDusk : kWhite, 8), {.left = 8, .right = 12, .y = 2}, 8);
    for (auto& [element, width, align] : columns) {
        put(node, element);
        // Width 120 gives a least width of 120 and a negative growth; width 0 gives at least 60
        // and a growth of 1.
        room(*element.node(), {.width = width,
                                  .height = kHeight,
                                  .minWidth = std::max(width, 60.f),
                                  .minHeight = kHeight,
                                  .growX = width > 0 ? -1.f : 1.f});

        auto* label = element.node()->GetComponent<Label>();
        if (!label) continue;
        say(element, headings ? 22 : 25, headings ? kSoft : kInk, align);
        TextStyle style = label->style();
        // Only ever lowered: a label that may already shrink to 15 keeps 15.
        style.minSize = std::min(style.minSize, kInTwoLines);
        label->SetStyle(style);
    }
}

void asTable(ListView& list) { list.spacing = 3; }

}  // namespace engine::kit
