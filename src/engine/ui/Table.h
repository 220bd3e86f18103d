#pragma once

#include "engine/ui/Kit.h"

class ListView;

// Tables of figures: low rows in columns, under headings on dark ground.
namespace engine::kit {

struct Column {
    const ElementBase& element;
    float width = 0;  // 0: it gets what the other columns leave
    TextAlign align = kCenter;
};
constexpr bool kHeadings = true;
void tableRow(Node& node, std::initializer_list<Column> columns, bool headings = false);
void asTable(ListView& list);  // for a list whose rows are table rows

}  // namespace engine::kit
