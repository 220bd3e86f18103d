// How the graphics card draws meshes. For Space.cpp alone.
#pragma once

#include "engine/space/Mesh.h"

namespace engine {

// Column by column, as the graphics card takes it.
struct Matrix4 {
    float at[16];
};

struct View {
    Matrix4 matrix;  // from the world into the picture
    Vec3 eye, eyeUp, toSun;
    Color sun, sky;
    bool shows(Vec3 middle, float reach) const;  // whether any part of this sphere is in the picture
};

class Surface {
public:
    struct Bounds {  // a sphere in the world
        Vec3 middle;
        float reach;
    };
    static Bounds boundsOf(const MeshRenderer& renderer);

    static void begin(const View& view);
    static void draw(const MeshRenderer& renderer, const Mesh::Part& part, const Material& material);
    static void end();

private:
    static void measure(Mesh& mesh);
    static void use(Mesh& mesh);
};

}  // namespace engine
