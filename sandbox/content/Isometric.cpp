/*
 * Draws simple buildings, trees, people and a football pitch by turning tile measures into screen
 * points with at() and filling polygons on a shared brush. The path methods only lay out corners,
 * and the methods for things colour them, larger things being put together from blocks, windows
 * and shadows. Nothing is sorted by depth, so each method paints from back to front, and its
 * caller must keep the same order between things.
 */
#include "sandbox/content/Isometric.h"

#include <cmath>
#include <numbers>

namespace content {

constexpr Color kShade = {.05f, .15f, .25f, .2f}, kShadyWall = Color::hex(0x33507F);

// Blocks, panes and gables all use this for the side facing the lower right, so the light seems to
// come from one direction.
static Color shaded(Color wall) { return mixed(wall, kShadyWall, .3f); }

// One tile at the origin gives (0, 0), (1, .5), (0, 1) and (-1, .5) times the tile size: a diamond
// twice as wide as it is high.
Brush& Isometric::flat(const Rect& area, float z) const {
    return brush.polygon(
        {at(area.x, area.y, z), at(area.right(), area.y, z), at(area.right(), area.top(), z), at(area.x, area.top(), z)});
}

Brush& Isometric::line(Vec3 from, Vec3 to) const { return brush.polygon({at(from.x, from.y, from.z), at(to.x, to.y, to.z)}); }

// A roundness of .5 moves the point at 45 degrees from .71 to .84 of each radius, while points on
// the axes would stay. The sign is put back after the power, since pow() of a negative number with
// a fractional exponent is not a number.
std::vector<Vec2> Isometric::oval(Vec2 middle, Vec2 radii, float z, float roundness) const {
    constexpr int kCorners = 64;
    // Moves the places on a circle towards the corners of a square.
    auto bent = [&](float value) { return std::copysign(std::pow(std::abs(value), roundness), value); };
    std::vector<Vec2> corners;
    for (int i = 0; i < kCorners; ++i) {
        // The half step keeps the corners off the axes: the first is at about 2.8 degrees.
        float angle = 2 * std::numbers::pi_v<float> * (float(i) + .5f) / kCorners;
        corners.push_back(at(middle.x + radii.x * bent(std::cos(angle)), middle.y + radii.y * bent(std::sin(angle)), z));
    }
    return corners;
}

void Isometric::block(const Rect& area, float foot, float top, Color wall, Color roof) const {
    // Where the two walls meet that can be seen.
    float x = area.right();
    float y = area.top();
    brush.polygon({at(area.x, y, foot), at(x, y, foot), at(x, y, top), at(area.x, y, top)}).fill(wall);
    brush.polygon({at(x, area.y, foot), at(x, y, foot), at(x, y, top), at(x, area.y, top)}).fill(shaded(wall));
    flat(area, top).fill(roof);
}

// Falls to the lower right: the higher the thing, the further.
void Isometric::shadow(const Rect& area, float height) const {
    // Only the far ends of x and y move, so a height of 2 adds .8 tiles along x. The shade also
    // covers the ground under the thing, so it must be drawn before the walls.
    flat({area.x, area.y, area.width + height * .4f, area.height + .1f}).fill(kShade);
}

// Two windows a tile. Each is three fifths as wide as its part of the wall, and half as high as its storey.
void Isometric::windows(const Rect& area, float foot, int floors, Color glass) const {
    auto wall = [&](Vec2 from, Vec2 along, float length, Color color) {
        // Rounds down, so a wall of 1.3 tiles gets two wider parts of .65. One shorter than half a
        // tile still gets a window.
        int count = std::max(1, int(length / .5f));
        // Counts along a storey before going up: with two windows a storey, i = 3 is the second
        // window of the second storey.
        for (int i = 0; i < count * floors; ++i) {
            int storey = i / count;
            int place = i % count;
            float step = length / float(count);
            float low = foot + kStorey * (float(storey) + .28f);
            float high = low + kStorey * .5f;
            // A fifth of the part stays free on either side of the window, which centres it.
            Vec2 p = from + along * (step * (float(place) + .2f));
            Vec2 q = p + along * (step * .6f);
            brush.polygon({at(p.x, p.y, low), at(q.x, q.y, low), at(q.x, q.y, high), at(p.x, p.y, high)})
                .fill(light(color, .35f), color);
        }
    };

    wall({area.x, area.top()}, {1, 0}, area.width, glass);
    wall({area.right(), area.y}, {0, 1}, area.height, shaded(glass));
}

void Isometric::cottage(const Rect& area, float height, Color wall, Color roof) const {
    constexpr float kEaves = .12f;
    // The ridge runs along x above the middle of the area, so a deeper cottage gets a higher roof.
    float ridge = height + area.height * .42f;
    float middle = area.center().y;
    float left = area.x - kEaves;
    float right = area.right() + kEaves;

    shadow(area, ridge);
    block(area, 0, height, wall, wall);
    windows(area, 0, std::max(1, int(height / kStorey)), kGlass);

    // The roof's back, the gable below it, and its front.
    auto slope = [&](float y) -> Brush& {
        return brush.polygon(
            {at(left, middle, ridge), at(right, middle, ridge), at(right, y, height - .05f), at(left, y, height - .05f)});
    };
    slope(area.y - kEaves).fill(dark(roof, .25f));
    // This must come between the slopes: it covers part of the back one, and the front one then
    // overlaps its edge.
    brush
        .polygon({at(area.right(), area.y, height), at(area.right(), area.top(), height), at(area.right(), middle, ridge - .08f)})
        .fill(shaded(wall));
    slope(area.top() + kEaves).fill(light(roof, .18f), roof);
}

void Isometric::tower(const Rect& area, int floors, Color wall, Color glass) const {
    // The extra .15 is wall above the last storey: three floors give 2.01.
    float top = kStorey * float(floors) + .15f;
    constexpr float kHighest = 2.5f;  // from there on, shadows no longer grow
    shadow(area, std::min(top, kHighest));
    block(area, 0, top, wall, light(wall, .5f));
    windows(area, 0, floors, glass);

    // The roof within its rim, and a hut on it.
    flat({area.x + .12f, area.y + .12f, area.width - .24f, area.height - .24f}, top).fill(mixed(wall, Color::hex(0x8793A6), .5f));
    // The hut ends .9 tiles along x and .8 along y, so a smaller tower would leave it hanging over
    // the edge.
    block({area.x + .35f, area.y + .35f, .55f, .45f}, top, top + .3f, kWhite, light(wall));
}

void Isometric::tree(float x, float y, float height, Color leaves) const {
    // The crown is placed on the screen, not on the ground, so its circles stay round instead of
    // being flattened.
    Vec2 crown = at(x, y, height * .68f);
    float radius = size(height * .36f);

    // Shadow, trunk, and the crown: leaves to both sides, and a ball of them above.
    brush.polygon(oval({x + .22f * height, y}, {height * .32f, height * .24f}, 0)).fill(kShade);
    // The trunk ends at half the height, inside the crown, whose ball reaches down to about .36 of
    // it and hides the end.
    line({x, y, 0}, {x, y, height * .5f}).stroke(Color::hex(0x7A5233), size(height * .1f));
    for (float side : {-.55f, .55f})
        brush.circle(crown.x + radius * side, crown.y + radius * .3f, radius * .7f).fill(leaves, dark(leaves, .25f));
    brush.circle(crown.x, crown.y - radius * .1f, radius).fill(light(leaves, .28f), dark(leaves, .1f));
}

void Isometric::person(float x, float y, Color shirt) const {
    Vec2 foot = at(x, y);
    brush.rect(foot.x - size(.05f), foot.y - size(.16f), size(.1f), size(.16f)).fill(kNavy);
    // The shirt reaches down to .13 above the foot and the legs up to .16, so no gap shows between
    // them.
    brush.rect(foot.x - size(.08f), foot.y - size(.34f), size(.16f), size(.21f), size(.05f)).fill(shirt);
    brush.circle(foot.x, foot.y - size(.4f), size(.07f)).fill(Color::hex(0xF2C9A0));
}

void Isometric::flag(float x, float y, float foot, float height, Color cloth) const {
    Vec2 top = at(x, y, foot + height);
    line({x, y, foot}, {x, y, foot + height}).stroke(kWhite, size(.06f));
    brush.polygon({top, top + Vec2{size(.65f), size(.2f)}, top + Vec2{0, size(.42f)}}).fill(cloth);
}

void Isometric::pitch(const Rect& area) const {
    constexpr int kStripes = 10;

    flat({area.x - .25f, area.y - .25f, area.width + .5f, area.height + .5f}).fill(Color::hex(0x36A04F));
    float stripe = area.width / kStripes;
    // Every other stripe is lightened, and the grass shows between them.
    for (int i = 0; i < kStripes; i += 2) flat({area.x + stripe * float(i), area.y, stripe, area.height}).fill({1, 1, 1, .13f});

    // The white lines are one path, which stroke() draws in the end.
    Vec2 middle = area.center();
    Vec2 penaltyArea = {area.width * .15f, area.height * .56f};
    // Starts the path of the lines with the outer border, so nothing may fill or stroke before the
    // rest is added.
    flat(area);
    line({middle.x, area.y, 0}, {middle.x, area.top(), 0}).polygon(oval(middle, {area.height * .15f, area.height * .15f}, 0));
    for (float x : {area.x, area.right() - penaltyArea.x}) flat({x, middle.y - penaltyArea.y / 2, penaltyArea.x, penaltyArea.y});
    brush.stroke(kWhite, size(.05f));

    // Each goal is a net, and a frame along the same path.
    for (float x : {area.x, area.right()}) {
        float from = middle.y - area.height * .11f;
        float to = middle.y + area.height * .11f;
        float bar = area.height * .08f;
        brush.polygon({at(x, from), at(x, from, bar), at(x, to, bar), at(x, to)}).keepPath().fill({1, 1, 1, .45f});
        brush.stroke(kWhite, size(.06f));
    }
}

}  // namespace content
