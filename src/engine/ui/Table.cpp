#include "engine/ui/Table.h"

#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"

#include <algorithm>

namespace engine::kit {

void tableRow(Node& node, std::initializer_list<Column> columns, bool headings) {
    row(plate(node, headings ? kDusk : kWhite, 8), {8, 12, 2, 2}, 8);
    for (auto& [element, width, align] : columns) {
        put(node, element);
        room(*element.node(), width, 52, width > 0 ? -1 : 1).SetMin({std::max(width, 60.f), 52});
        if (element.node()->GetComponent<Label>()) say(element, headings ? 22 : 25, headings ? kSoft : kInk, align);
    }
}

void asTable(ListView& list) {
    list.spacing = 3;
    list.margin = 0;
    if (list.fits) list.node().GetComponent<Image>()->SetColor(kNothing);  // a short one would end in mid-air
}

}  // namespace engine::kit
