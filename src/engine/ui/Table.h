#pragma once

#include "engine/ui/Kit.h"

class ListView;

// Tables of figures: low rows in columns, under headings on dark ground.
namespace engine::kit {

struct Column {
    const ElementBase& element;
    float width = 0;  // 0: what is left
    TextAlign align = kCenter;
};
void tableRow(Node& node, std::initializer_list<Column> columns, bool headings = false);
void asTable(ListView& list);  // whose rows are those of a table

}  // namespace engine::kit
