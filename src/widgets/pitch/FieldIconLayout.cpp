/*
 * Turns cells of the pitch into points on the sheet and back, and places the icons of the bench.
 */
#include "widgets/pitch/FieldIconLayout.h"

#include "api/Deck.h"
#include "widgets/pitch/FieldPlayerIcon.h"

#include <cmath>

namespace Palvo::Scenes::Organization {

using namespace FieldDefine;
using HttpRequest::SSvPosition;

// Gives the middle of the cell. Rows count downwards but y grows upwards, hence rowMax - pos_y.
Vec2 FieldIconLayout::GetPos(int pos_x, int pos_y) const {
    return {mFieldArea.x + PosX_Base * (float(pos_x) + .5f), mFieldArea.y + cellHeight() * (float(rowMax - pos_y) + .5f)};
}

Ref<SSvPosition> FieldIconLayout::GetPosData(Vec2 position) const {
    auto cell = New<SSvPosition>();
    // Nothing is clamped: a point 10 left of the pitch gives -.4 - .5 = -.9, so column -1.
    cell->pos_x = int(std::nearbyint((position.x - mFieldArea.x) / PosX_Base - .5f));
    cell->pos_y = rowMax - int(std::nearbyint((position.y - mFieldArea.y) / cellHeight() - .5f));
    return cell;
}

Vec2 FieldIconLayout::GetBenchPos(int slot, bool isBenchWindow) const {
    constexpr Vec2 icon = FieldPlayerIcon::kSize;
    // The window fills each column downwards first: slot 4 is column 1, row 1.
    int column = isBenchWindow ? slot / BENCH_WINDOW_ROW_COUNT : 0;
    int row = isBenchWindow ? slot % BENCH_WINDOW_ROW_COUNT : slot;
    return {mBenchTopPos.x + (icon.x + benchMarginX) * float(column), mBenchTopPos.y - mBenchStep * float(row)};
}

}  // namespace Palvo::Scenes::Organization
