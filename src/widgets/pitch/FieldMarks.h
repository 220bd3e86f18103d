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
        int grade;           // how well the two go together, from 1 on
        bool isCombination;  // whether an ability joins them
    };
    struct Box {
        Handle<FieldPlayerIcon> owner;
        Rect area;  // as seen from its owner
    };
    void SetLines(std::vector<Line> lines);                  // lines that stay until others are set
    void PlayLines(std::vector<Line> lines, float seconds);  // draws more lines for a while
    void SetBoxes(std::vector<Box> boxes) { mBoxes = std::move(boxes); }
    void SetAreas(std::vector<Rect> areas) { mAreas = std::move(areas); }
    bool hasAreas() const { return !mAreas.empty(); }
    void PlayLanes(std::vector<Rect> lanes);            // lights these lanes up for a moment
    void SetOutline(const Rect& area, bool isAllowed);  // frames where a player may stand; red while he is held elsewhere
    void HideOutline() { mOutline = {}; }
    void SetAlpha(float alpha);  // how well the lines that stay are seen
    const std::vector<Line>& lines() const { return mLines; }

    void Draw(engine::DrawList& list) const override;

private:
    void drawLine(engine::DrawList& list, const Line& line, float alpha) const;
    float alphaNow() const;
    std::vector<Line> mLines;   // those that stay
    std::vector<Line> mPlayed;  // those of PlayLines
    std::vector<Box> mBoxes;
    std::vector<Rect> mAreas, mLanes;
    Rect mOutline;
    bool mIsPlaceAllowed = true;  // whether the held player may stand where he is
    double mFadeBegan = 0, mPlayBegan = 0, mLanesBegan = 0;
    float mAlphaFrom = 0, mAlphaTo = 1, mPlaySeconds = 0;
};

}  // namespace Palvo::Scenes::Organization
