/*
 * Does the map work for RowsById once, on untyped records, for every row type.
 */
#include "model/RowsById.h"

namespace Palvo {

bool RowIndex::contains(int id) const { return mRows.contains(id); }
bool RowIndex::insert(int id, const Ref<wire::Record>& row) { return mRows.insert(id, row); }
void RowIndex::clear() { mRows = Rows::shared(); }

const RefBase& RowIndex::find(int id) const {
    // Static, because a reference to it is returned.
    static const RefBase none;
    auto* row = mRows.find(id);
    return row ? *row : none;
}

}  // namespace Palvo
