#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "evaluation/PitchAreas.h"

namespace Palvo::HttpRequest {
struct SSvPosition;
}

// The grid of a pitch, which evaluation/PitchAreas.h explains, on the screen.
namespace Palvo::Scenes::Organization {

namespace FieldDefine {

constexpr float PosX_Base = 25, PosY_Base = 35;  // the size of a cell; where there is room, cells are taller

}  // namespace FieldDefine

// Where things lie on the sheet that holds pitch and bench; its middle is 0, 0.
class FieldIconLayout {
public:
    static constexpr int columnMax = 20, rowMax = 19;  // the last ones, counted from 0
    static constexpr float benchMarginX = 39, benchMarginY = 3;
    static constexpr int BENCH_WINDOW_ROW_COUNT = 3;

    Rect mFieldArea;       // all cells
    Vec2 mBenchTopPos;     // the middle of the first icon on the bench
    float mBenchStep = 0;  // from one icon to the next

    float cellHeight() const { return mFieldArea.height / (rowMax + 1); }

    Vec2 GetPos(int pos_x, int pos_y) const;
    Ref<HttpRequest::SSvPosition> GetPosData(Vec2 position) const;  // `position` may lie outside the grid
    // The bench is one column beside the pitch, and several in its own window. Slot 0 is the first that is seen.
    Vec2 GetBenchPos(int slot, bool isBenchWindow = false) const;
};

}  // namespace Palvo::Scenes::Organization
