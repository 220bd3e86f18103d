#pragma once

#include "engine/space/Mesh.h"

// How the graphics card draws meshes. For Space.cpp alone.
namespace engine {

// Column by column, as the graphics card takes it.
struct Matrix4 {
    float at[16];
};

struct View {
    Matrix4 matrix;  // from the world into the picture
    Vec3 eye, toSun;
    Color sun, sky;
    bool shows(Vec3 middle, float reach) const;  // some of a ball
};

class Surface {
public:
    static void begin(const View& view);
    // The materials that `wanted` takes, of one that is in sight.
    using Wanted = bool (*)(const Material& material);
    static void draw(const MeshRenderer& renderer, Wanted wanted);
    static bool inSight(const MeshRenderer& renderer, const View& view);

private:
    static void measure(Mesh& mesh);
    static void use(Mesh& mesh);
    static void use(const Material& material);
};

}  // namespace engine
