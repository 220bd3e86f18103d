#pragma once

// The areas of the pitch in which abilities count. Its grid has 21 columns from left to right, and 20 rows from the opponent's
// goal down to one's own.
namespace Palvo::Scenes::Organization::FieldDefine {

constexpr int DEFAULT_AREA_POS = 10;  // column and row that the areas lie around
// An area: how many cells it reaches to the right, left, down and up. With a negative number it ends before the middle.
struct Area {
    int right, left, down, up;
    bool Contains(int middleX, int middleY, int x, int y) const {
        return x >= middleX - left && x <= middleX + right && y >= middleY - up && y <= middleY + down;
    }
};
enum AreaType { FW_AREA, MF_AREA, DF_AREA };
constexpr Area kAreas[] = {{10, 10, -6, 10}, {10, 10, 1, 5}, {10, 10, 7, -2}};

}  // namespace Palvo::Scenes::Organization::FieldDefine
