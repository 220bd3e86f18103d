#include "engine/Matrix.h"

#include "engine/space/Vectors.h"

using engine::cross, engine::dot;

namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

float degrees(float radians) {
    float angle = radians / kDegree;
    return angle < 0 ? angle + 360 : angle;
}

}  // namespace

Quat Quat::around(Vec3 axis, float degrees) {
    float length = axis.length();
    float half = degrees * kDegree / 2;
    if (length == 0) return {};
    Vec3 part = axis * (std::sin(half) / length);
    return {part.x, part.y, part.z, std::cos(half)};
}

Quat Quat::euler(Vec3 degrees) {
    return around({0, 1, 0}, degrees.y) * around({1, 0, 0}, degrees.x) * around({0, 0, 1}, degrees.z);
}

Quat Quat::between(const Quat& a, const Quat& b, float share) {
    // A rotation has two forms of opposite signs. The one nearer to `a` gives the shorter way.
    float toB = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -share : share;
    float toA = 1 - share;
    Quat q = {a.x * toA + b.x * toB, a.y * toA + b.y * toB, a.z * toA + b.z * toB, a.w * toA + b.w * toB};
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return length > 0 ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : a;
}

Vec3 Quat::euler() const {
    Vec3 right = *this * Vec3(1, 0, 0);
    Vec3 up = *this * Vec3(0, 1, 0);
    Vec3 ahead = *this * Vec3(0, 0, 1);
    float alongGround = Vec2{ahead.x, ahead.z}.length();
    float x = std::atan2(-ahead.y, alongGround);
    // Looking straight up or down, turns about y and z are the same.
    if (alongGround < 1e-4f) return {degrees(x), degrees(std::atan2(-right.z, right.x)), 0};
    return {degrees(x), degrees(std::atan2(ahead.x, ahead.z)), degrees(std::atan2(right.y, up.y))};
}

Quat Quat::operator*(const Quat& first) const {
    return {w * first.x + x * first.w + y * first.z - z * first.y, w * first.y - x * first.z + y * first.w + z * first.x,
        w * first.z + x * first.y - y * first.x + z * first.w, w * first.w - x * first.x - y * first.y - z * first.z};
}

// The same as *this * v * inverse(), in fewer steps.
Vec3 Quat::operator*(Vec3 v) const {
    Vec3 axis = {x, y, z};
    Vec3 side = cross(axis, v) * 2;
    return v + side * w + cross(axis, side);
}

Matrix Matrix::of(Vec3 position, const Quat& rotation, Vec3 scale) {
    // Most things aren't turned. Then this gives the same in less time.
    if (rotation == Quat()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0), rotation * Vec3(0, 0, scale.z), position};
}

// Each row of the inverse is at a right angle to two of these axes, as their cross product is.
Matrix Matrix::inverse() const {
    Vec3 a = cross(y, z);
    Vec3 b = cross(z, x);
    Vec3 c = cross(x, y);
    float volume = dot(x, a);
    if (volume == 0) return {{}, {}, {}, {}};
    Matrix m = {Vec3(a.x, b.x, c.x) * (1 / volume), Vec3(a.y, b.y, c.y) * (1 / volume), Vec3(a.z, b.z, c.z) * (1 / volume), {}};
    m.origin = -m.direction(origin);
    return m;
}
