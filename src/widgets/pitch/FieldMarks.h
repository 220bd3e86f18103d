#pragma once

#include "engine/ui/Visual.h"
#include "widgets/pitch/FieldIconLayout.h"

#include <vector>

namespace Palvo::Scenes::Organization {

class FieldPlayerIcon;

// What lies between the lawn and the players: lines from one to another, areas of the pitch, boxes around players. All of it
// follows the icons.
class FieldMarks : public engine::Visual {
public:
    struct Line {
        Handle<FieldPlayerIcon> from, to;
        int grade;
        bool isCombination;
    };
    struct Box {
        Handle<FieldPlayerIcon> owner;
        Rect area;  // as seen from him
    };
    void SetLines(std::vector<Line> lines, float seconds = 0);  // 0: until there are others
    void SetBoxes(std::vector<Box> boxes) { mBoxes = std::move(boxes); }
    void SetAreas(std::vector<Rect> areas) { mAreas = std::move(areas); }
    void SetAlpha(float alpha) { mAlpha = alpha; }  // of the lines, while one looks at something else

    void Draw(engine::DrawList& list) const override;

private:
    void drawLine(engine::DrawList& list, const Line& line, float alpha) const;
    float alphaNow() const;
    std::vector<Line> mLines;
    std::vector<Box> mBoxes;
    std::vector<Rect> mAreas;
    double mSince = 0;
    float mSeconds = 0, mAlpha = 1;
};

}  // namespace Palvo::Scenes::Organization
