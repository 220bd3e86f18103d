#include "widgets/pitch/FieldMarks.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "widgets/pitch/FieldPlayerIcon.h"

#include <algorithm>
#include <cmath>

WIDGET(Palvo::Scenes::Organization::FieldMarks)

namespace Palvo::Scenes::Organization {
namespace {

// How the line between two players looks, by how well they go together, from grade 1 on.
constexpr struct {
    Color color;
    float width;
} kLines[] = {
    {{.82f, .87f, .9f, .28f}, 2},
    {{1, 1, 1, .75f}, 4},
    {Color::hex(0xFFE14D), 6},
    {Color::hex(0xFF9B2E), 8},
    {Color::hex(0xF0435A), 10},
    {Color::hex(0xA35BFF), 12},
};
constexpr float kFade = .3f;          // seconds in which lines fade in or out
constexpr float kLaneSeconds = 2.4f;  // how long a lane is lit up
constexpr Color kArea = Color::hex(0xFFE14D), kBox = Color::hex(0xFF6FA8), kLane = Color::hex(0x46D9FF);

void stroke(engine::DrawList& list, Vec2 from, Vec2 to, float width, Color color) {
    Vec2 along = to - from;
    if (along.length() < 1) return;
    Vec2 side = Vec2{-along.y, along.x} * (width / 2 / along.length());
    const Vec2 corners[] = {from - side, from + side, to + side, to - side};
    const Color colors[] = {color, color, color, color};
    const Vec2 noPicture[4] = {};
    list.quad(nullptr, corners, noPicture, colors);
}

void panel(engine::DrawList& list, const Rect& area, Color color, float beat) {
    color.a = .16f + .1f * beat;
    list.fill(area, color, 10);
    color.a = .8f;
    list.border(area, color, 10, 3);
}

}  // namespace

void FieldMarks::SetLines(std::vector<Line> lines) {
    mLines = std::move(lines);
    SetAlpha(1);
    mAlphaFrom = 0;  // new lines fade in from nothing, however well the last ones were seen
}

void FieldMarks::PlayLines(std::vector<Line> lines, float seconds) {
    mPlayed = std::move(lines);
    mPlayBegan = Clock::time();
    mPlaySeconds = seconds;
}

void FieldMarks::PlayLanes(std::vector<Rect> lanes) {
    mLanes = std::move(lanes);
    mLanesBegan = Clock::time();
}

void FieldMarks::SetOutline(const Rect& area, bool isAllowed) {
    mOutline = area;
    mIsPlaceAllowed = isAllowed;
}

void FieldMarks::SetAlpha(float alpha) {
    mAlphaFrom = alphaNow();
    mAlphaTo = alpha;
    mFadeBegan = Clock::time();
}

float FieldMarks::alphaNow() const {
    return std::lerp(mAlphaFrom, mAlphaTo, std::min(float(Clock::time() - mFadeBegan) / kFade, 1.f));
}

// Draws the line between two players. If an ability joins them, the line looks a grade better and has a white edge.
void FieldMarks::drawLine(engine::DrawList& list, const Line& line, float alpha) const {
    constexpr int kBestGrade = int(std::size(kLines));
    int seenGrade = std::clamp(line.grade + (line.isCombination ? 1 : 0), 1, kBestGrade);
    auto [color, width] = kLines[seenGrade - 1];
    Vec2 from = line.from->node().anchoredPosition();
    Vec2 to = line.to->node().anchoredPosition();
    if (line.isCombination) stroke(list, from, to, width + 4, {1, 1, 1, alpha});
    color.a *= alpha;
    stroke(list, from, to, width, color);
}

void FieldMarks::Draw(engine::DrawList& list) const {
    float beat = .5f + .5f * float(std::sin(Clock::time() * 3));
    float alpha = alphaNow();
    for (auto& area : mAreas) panel(list, area, kArea, beat);
    if (float share = float(Clock::time() - mLanesBegan) / kLaneSeconds; share < 1) {
        float glow = 1.6f * share * (1 - share);  // rises to .4, and falls again
        for (auto& lane : mLanes) list.fill(lane, palette::faded(kLane, glow), 10);
    }
    if (mOutline.width > 0) panel(list, mOutline, mIsPlaceAllowed ? palette::kWhite : palette::kBadOnDark, beat);

    for (auto& box : mBoxes) {
        Vec2 at = box.owner->node().anchoredPosition();
        panel(list, {at.x + box.area.x, at.y + box.area.y, box.area.width, box.area.height}, kBox, beat);
    }

    if (alpha > 0)
        for (auto& line : mLines) drawLine(list, line, alpha);

    // The lines of PlayLines() take a second to fade out.
    float elapsed = float(Clock::time() - mPlayBegan);
    float playedAlpha = std::min({elapsed / kFade, mPlaySeconds - elapsed, 1.f});
    if (playedAlpha > 0)
        for (auto& line : mPlayed) drawLine(list, line, playedAlpha);
}

}  // namespace Palvo::Scenes::Organization
