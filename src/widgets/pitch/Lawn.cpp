#include "widgets/pitch/Lawn.h"

#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"

WIDGET(Lawn)

namespace {

constexpr Color kLine = {1, 1, 1, .62f};
constexpr int kStripes = 14;
constexpr float kLineWidth = 3;
constexpr float kLawnEdge = 3;  // the width of the border around the lawn
constexpr float kRound = 16;    // the radius of the lawn's corners

// Draws the lines of one half, from its goal line on. `side` is 1 for the upper half and -1 for the lower one.
void drawHalf(engine::DrawList& list, const Rect& field, float goal, float side) {
    auto box = [&](float width, float depth) {
        Rect area = {field.center().x - width / 2, side > 0 ? goal - depth : goal, width, depth};
        list.border(area, kLine, 0, kLineWidth);
    };

    float deep = field.height * .155f;  // the penalty area
    float spot = goal - side * field.height * .105f;
    float ring = field.width * .135f;  // the radius of the arc around the spot
    float edge = goal - side * deep;
    list.pushClip({field.x, side > 0 ? edge - ring : edge, field.width, ring});  // the arc before the penalty area
    list.border({field.center().x - ring, spot - ring, 2 * ring, 2 * ring}, kLine, ring, kLineWidth);
    list.popClip();

    box(field.width * .58f, deep);
    box(field.width * .27f, field.height * .055f);  // the goal area
    list.fill({field.center().x - 4, spot - 4, 8, 8}, kLine, 4);

    float corner = 16;
    list.pushClip(field);
    for (float x : {field.x, field.right()})
        list.border({x - corner, goal - corner, 2 * corner, 2 * corner}, kLine, corner, kLineWidth);
    list.popClip();
}

}  // namespace

void Lawn::Draw(engine::DrawList& list) const {
    if (texture()) return RawImage::Draw(list);
    Rect all = node().rect();
    Rect field = {
        all.x + mField.x * all.width, all.y + mField.y * all.height, mField.width * all.width, mField.height * all.height};

    list.shadow({all.x, all.y - 4, all.width, all.height}, {.05f, .1f, .2f, .3f}, kRound, 10);
    list.panel(all, palette::kGrass, palette::kGrassEdge, kRound, kLawnEdge);
    float step = (all.height - 2 * kRound) / kStripes;
    for (int i = 0; i < kStripes; i += 2)
        list.fill({all.x + kLawnEdge, all.y + kRound + step * float(i), all.width - 2 * kLawnEdge, step}, palette::kGrassStripe);

    list.border(field, kLine, 0, kLineWidth);
    list.fill({field.x, field.center().y - kLineWidth / 2, field.width, kLineWidth}, kLine);
    float ring = field.width * .15f;
    list.border({field.center().x - ring, field.center().y - ring, 2 * ring, 2 * ring}, kLine, ring, kLineWidth);
    list.fill({field.center().x - 5, field.center().y - 5, 10, 10}, kLine, 5);

    drawHalf(list, field, field.top(), 1);
    drawHalf(list, field, field.y, -1);
}
