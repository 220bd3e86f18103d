#pragma once

#include "engine/space/Mesh.h"
#include "sandbox/content/Brush.h"

#include <functional>

namespace content {

// What is painted on a surface.
class Picture {
public:
    explicit Picture(const Brush& brush) : mPixels(brush.pixels()), mWidth(brush.pixelWidth()) {}
    Color at(Vec2 uv) const;  // 0, 0 is the lower left corner

private:
    std::vector<uint32_t> mPixels;
    int mWidth;
};

// Draws models into a picture as the client shows them: in its light, in two tones, with a dark line around them.
// People look along z, and so at the viewer.
class Portrait {
public:
    static constexpr int kPixels = 200;   // the length of a side
    Portrait(Vec2 middle, float height);  // `height`: how many metres are seen

    // How light falls on a material.
    struct Gloss {
        float reach;    // how far light reaches around a curve
        float hollows;  // how dark hollows are
        Color shade;
        float edge;          // where the bright rim begins
        float rim;           // how strong the bright rim is
        float line = .004f;  // metres; the width of the dark line around it
    };
    static const Gloss kSkin, kHair, kCloth, kFrame;  // kFrame is for glasses

    // The colour at a place of a surface. Where it is clear, it still hides what lies behind.
    using Paint = std::function<Color(Vec2 uv)>;
    void add(const engine::Mesh& mesh, const Gloss& gloss, const Paint& paint, int part = 0);  // `part` of the mesh

    void drawOn(Brush& brush) const;

private:
    struct Corner {
        Vec3 spot;    // x and y in the picture; z is how far away it is
        Vec3 normal;  // z points towards the viewer
        Vec2 uv;
        float light;
    };
    struct Sample {
        float distance = 1e9f;
        Color color = {0, 0, 0, 0};
    };
    // Where a vertex is seen when it is moved out of the surface by `outwards` metres.
    Corner see(const engine::Mesh::Vertex& vertex, float outwards) const;
    template <class Shade>
    void fill(const Corner& a, const Corner& b, const Corner& c, const Shade& shade);

    Vec3 mEye;
    float mLens;  // how many pixels a metre takes at a distance of one metre
    std::vector<Sample> mSamples;
};

}  // namespace content
