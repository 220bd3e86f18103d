#include "engine/ui/Table.h"

#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"

#include <algorithm>

namespace engine::kit {

void tableRow(Node& node, std::initializer_list<Column> columns, bool headings) {
    row(plate(node, headings ? kDusk : kWhite, 8), {.left = 8, .right = 12, .y = 2}, 8);
    for (auto& [element, width, align] : columns) {
        put(node, element);
        room(*element.node(),
            {.width = width, .height = 52, .minWidth = std::max(width, 60.f), .minHeight = 52, .growX = width > 0 ? -1.f : 1.f});
        if (element.node()->GetComponent<Label>()) say(element, headings ? 22 : 25, headings ? kSoft : kInk, align);
    }
}

void asTable(ListView& list) { list.spacing = 3; }

}  // namespace engine::kit
