// Ribbons that always face the camera: a line through given points, and the trail of a moving node.
#pragma once

#include "engine/space/Mesh.h"

#include <deque>

// Without a material of its own it is a plain ribbon with soft edges.
class Line : public MeshRenderer {
public:
    float startWidth = .1f, endWidth = .1f;
    Color startColor, endColor;

    // The points lie in the world; they get the widths and colours that the line has now.
    void SetPoints(const std::vector<Vec3>& points);

    void OnCreate() override;
    void CopyFrom(const Component& other) override;
};

// Starts at its node and ends where that was `time` seconds ago.
class Trail : public Line {
public:
    float time = 1;

    void Clear();

    void OnLateFrame() override;
    void CopyFrom(const Component& other) override;

private:
    struct Point {
        Vec3 place;
        double when;
    };
    std::deque<Point> mPoints;  // the newest point first
};
