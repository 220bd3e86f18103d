#include "sandbox/content/Isometric.h"

#include <cmath>
#include <numbers>

namespace content {

constexpr Color kShade = {.05f, .15f, .25f, .2f}, kShadyWall = Color::hex(0x33507F);

static Color shaded(Color wall) { return mixed(wall, kShadyWall, .3f); }

Brush& Isometric::flat(const Rect& a, float z) const {
    return b.polygon({at(a.x, a.y, z), at(a.right(), a.y, z), at(a.right(), a.top(), z), at(a.x, a.top(), z)});
}

Brush& Isometric::line(Vec3 from, Vec3 to) const { return b.polygon({at(from.x, from.y, from.z), at(to.x, to.y, to.z)}); }

std::vector<Vec2> Isometric::oval(Vec2 middle, Vec2 radii, float z, float roundness) const {
    constexpr int kCorners = 64;
    auto bent = [&](float value) { return std::copysign(std::pow(std::abs(value), roundness), value); };
    std::vector<Vec2> corners;
    for (int i = 0; i < kCorners; ++i) {
        float angle = 2 * std::numbers::pi_v<float> * (float(i) + .5f) / kCorners;
        corners.push_back(at(middle.x + radii.x * bent(std::cos(angle)), middle.y + radii.y * bent(std::sin(angle)), z));
    }
    return corners;
}

void Isometric::block(const Rect& a, float foot, float top, Color wall, Color roof) const {
    float x = a.right();
    float y = a.top();
    b.polygon({at(a.x, y, foot), at(x, y, foot), at(x, y, top), at(a.x, y, top)}).fill(wall);
    b.polygon({at(x, a.y, foot), at(x, y, foot), at(x, y, top), at(x, a.y, top)}).fill(shaded(wall));
    flat(a, top).fill(roof);
}

void Isometric::shadow(const Rect& a, float height) const {
    flat({a.x, a.y, a.width + height * .4f, a.height + .1f}).fill(kShade);
}

void Isometric::windows(const Rect& a, float foot, int floors, Color glass) const {
    auto wall = [&](Vec2 from, Vec2 along, float length, Color color) {
        int count = std::max(1, int(length / .5f));
        for (int i = 0; i < count * floors; ++i) {
            float step = length / float(count);
            float low = foot + kStorey * (float(i / count) + .28f);
            float high = low + kStorey * .5f;
            Vec2 p = from + along * (step * (float(i % count) + .2f));
            Vec2 q = p + along * (step * .6f);
            b.polygon({at(p.x, p.y, low), at(q.x, q.y, low), at(q.x, q.y, high), at(p.x, p.y, high)})
                .fill(light(color, .35f), color);
        }
    };
    wall({a.x, a.top()}, {1, 0}, a.width, glass);
    wall({a.right(), a.y}, {0, 1}, a.height, shaded(glass));
}

void Isometric::cottage(const Rect& a, float height, Color wall, Color roof) const {
    constexpr float kEaves = .12f;
    float ridge = height + a.height * .42f;
    float middle = a.center().y;
    float left = a.x - kEaves;
    float right = a.right() + kEaves;

    shadow(a, ridge);
    block(a, 0, height, wall, wall);
    windows(a, 0, std::max(1, int(height / kStorey)), kGlass);

    // The roof's back, the gable below it, and its front.
    auto slope = [&](float y) -> Brush& {
        return b.polygon(
            {at(left, middle, ridge), at(right, middle, ridge), at(right, y, height - .05f), at(left, y, height - .05f)});
    };
    slope(a.y - kEaves).fill(dark(roof, .25f));
    b.polygon({at(a.right(), a.y, height), at(a.right(), a.top(), height), at(a.right(), middle, ridge - .08f)})
        .fill(shaded(wall));
    slope(a.top() + kEaves).fill(light(roof, .18f), roof);
}

void Isometric::tower(const Rect& a, int floors, Color wall, Color glass) const {
    float top = kStorey * float(floors) + .15f;
    shadow(a, std::min(top, 2.5f));
    block(a, 0, top, wall, light(wall, .5f));
    windows(a, 0, floors, glass);
    flat({a.x + .12f, a.y + .12f, a.width - .24f, a.height - .24f}, top).fill(mixed(wall, Color::hex(0x8793A6), .5f));
    block({a.x + .35f, a.y + .35f, .55f, .45f}, top, top + .3f, kWhite, light(wall));
}

void Isometric::tree(float x, float y, float height, Color leaves) const {
    Vec2 crown = at(x, y, height * .68f);
    float radius = size(height * .36f);
    b.polygon(oval({x + .22f * height, y}, {height * .32f, height * .24f}, 0)).fill(kShade);
    line({x, y, 0}, {x, y, height * .5f}).stroke(Color::hex(0x7A5233), size(height * .1f));
    for (float side : {-.55f, .55f})
        b.circle(crown.x + radius * side, crown.y + radius * .3f, radius * .7f).fill(leaves, dark(leaves, .25f));
    b.circle(crown.x, crown.y - radius * .1f, radius).fill(light(leaves, .28f), dark(leaves, .1f));
}

void Isometric::person(float x, float y, Color shirt) const {
    Vec2 foot = at(x, y);
    b.rect(foot.x - size(.05f), foot.y - size(.16f), size(.1f), size(.16f)).fill(kNavy);
    b.rect(foot.x - size(.08f), foot.y - size(.34f), size(.16f), size(.21f), size(.05f)).fill(shirt);
    b.circle(foot.x, foot.y - size(.4f), size(.07f)).fill(Color::hex(0xF2C9A0));
}

void Isometric::flag(float x, float y, float foot, float height, Color cloth) const {
    Vec2 top = at(x, y, foot + height);
    line({x, y, foot}, {x, y, foot + height}).stroke(kWhite, size(.06f));
    b.polygon({top, top + Vec2{size(.65f), size(.2f)}, top + Vec2{0, size(.42f)}}).fill(cloth);
}

void Isometric::pitch(const Rect& a) const {
    constexpr int kStripes = 10;

    flat({a.x - .25f, a.y - .25f, a.width + .5f, a.height + .5f}).fill(Color::hex(0x36A04F));
    float stripe = a.width / kStripes;
    for (int i = 0; i < kStripes; i += 2) flat({a.x + stripe * float(i), a.y, stripe, a.height}).fill({1, 1, 1, .13f});

    // All lines at once.
    Vec2 middle = a.center();
    Vec2 box = {a.width * .15f, a.height * .56f};
    flat(a);
    line({middle.x, a.y, 0}, {middle.x, a.top(), 0}).polygon(oval(middle, {a.height * .15f, a.height * .15f}, 0));
    for (float x : {a.x, a.right() - box.x}) flat({x, middle.y - box.y / 2, box.x, box.y});
    b.stroke(kWhite, size(.05f));

    // Goals.
    for (float x : {a.x, a.right()}) {
        float from = middle.y - a.height * .11f;
        float to = middle.y + a.height * .11f;
        float bar = a.height * .08f;
        b.polygon({at(x, from), at(x, from, bar), at(x, to, bar), at(x, to)}).keep().fill({1, 1, 1, .45f});
        b.stroke(kWhite, size(.06f));
    }
}

}  // namespace content
