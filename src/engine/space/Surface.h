// How the graphics card draws meshes. For Space.cpp alone, which also has the functions of Area and View.
#pragma once

#include "engine/space/Mesh.h"

#include <optional>

namespace engine {

// A part of a picture. The picture goes from 0, 0 at its lower left to 1, 1; the area may reach beyond it.
struct Area {
    Vec2 low = {1, 1}, high = {0, 0};  // the other way round: nothing has been added yet
    bool isSeen() const { return low.x < 1 && low.y < 1 && high.x > 0 && high.y > 0; }
    void add(Vec2 p);
};

// Column by column, as the graphics card takes it.
struct Matrix4 {
    float at[16];
};

// Where a camera is, what it sees and by which light, as the shaders need it.
struct View {
    Matrix4 matrix;  // from the world into the picture
    Vec3 eye, eyeUp, toSun;
    Color sun, sky;
    bool shows(Vec3 middle, float reach) const;            // whether any part of this sphere is in the picture
    std::optional<Vec2> placeInPicture(Vec3 place) const;  // none if it is behind the eye
};

// Draws meshes part by part: between begin(), with the view of a camera, and end().
class Surface {
public:
    struct Bounds {  // a sphere in the world
        Vec3 middle;
        float reach;
    };
    static Bounds boundsOf(const MeshRenderer& renderer);
    static Area areaOf(const MeshRenderer& renderer, const View& view);

    static void begin(const View& view);
    static void draw(const MeshRenderer& renderer, const Mesh::Part& part, const Material& material);
    static void end();

private:
    static void measure(Mesh& mesh);  // finds out how far the mesh reaches, if that isn't known yet
    static void use(Mesh& mesh);      // chooses it for drawing, and sends the graphics card what has changed
};

}  // namespace engine
