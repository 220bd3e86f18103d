#pragma once

#include "sandbox/content/Painters.h"

namespace content {

// Draws a place as seen from above one of its corners. Its measures are tiles: x runs to the lower right, y to the lower
// left, z up. What is nearer must be drawn later.
class Isometric {
public:
    Isometric(Brush& brush, Vec2 origin, float tile) : brush(brush), mOrigin(origin), mTile(tile) {}

    Vec2 at(float x, float y, float z = 0) const { return mOrigin + Vec2{x - y, (x + y) / 2 - z} * mTile; }
    float size(float tiles) const { return tiles * mTile; }

    // Paths, which the caller fills or draws as lines
    Brush& flat(const Rect& area, float z = 0) const;
    Brush& line(Vec3 from, Vec3 to) const;
    std::vector<Vec2> oval(Vec2 middle, Vec2 radii, float z, float roundness = 1) const;  // squarer with a roundness below 1

    // Things
    void block(const Rect& area, float foot, float top, Color wall, Color roof) const;
    void shadow(const Rect& area, float height) const;
    void windows(const Rect& area, float foot, int floors, Color glass) const;  // on both walls that can be seen
    void cottage(const Rect& area, float height, Color wall, Color roof) const;
    void tower(const Rect& area, int floors, Color wall, Color glass) const;
    void tree(float x, float y, float height, Color leaves) const;
    void person(float x, float y, Color shirt) const;
    void flag(float x, float y, float foot, float height, Color cloth) const;
    void pitch(const Rect& area) const;

    static constexpr float kStorey = .62f;  // the height of a storey
    Brush& brush;

private:
    Vec2 mOrigin;
    float mTile;
};

inline constexpr Color kLeaves[] = {Color::hex(0x3FA04E), Color::hex(0x2F8A4B), Color::hex(0x6DB84A), Color::hex(0x4BAE5C),
    Color::hex(0x58A83F), Color::hex(0xF4AFC6)};
inline constexpr Color kPaving = Color::hex(0xE9E2D2), kLawn = Color::hex(0x93D068), kGlass = Color::hex(0x6FB4E8);

}  // namespace content
