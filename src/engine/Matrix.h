#pragma once

#include "engine/Geometry.h"

// A turn in space. Euler angles are in degrees and turn about z, then x, then y.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    static Quat euler(Vec3 degrees);
    static Quat around(Vec3 axis, float degrees);
    static Quat between(const Quat& a, const Quat& b, float share);  // takes the shorter way
    Vec3 euler() const;                                              // in degrees, each from 0 to 360
    Quat inverse() const { return {-x, -y, -z, w}; }
    Quat operator*(const Quat& first) const;  // turns by `first`, and then by this one
    Vec3 operator*(Vec3 v) const;
    bool operator==(const Quat&) const = default;
};

// One space seen from another: its axes and its origin.
struct Matrix {
    Vec3 x = {1, 0, 0}, y = {0, 1, 0}, z = {0, 0, 1}, origin;
    static Matrix of(Vec3 position, const Quat& rotation, Vec3 scale);
    Vec3 direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    Vec3 operator*(Vec3 p) const { return direction(p) + origin; }
    Matrix operator*(const Matrix& o) const { return {direction(o.x), direction(o.y), direction(o.z), *this * o.origin}; }
    Matrix inverse() const;  // all zero when the matrix has a scale of zero
};
