// The table of shader programs. A material names a row of it, and gives values and pictures to the program by name.
#pragma once

#include "engine/Geometry.h"

#include <span>
#include <string_view>

namespace engine {

struct Shader {
    static constexpr int kMostValues = 20, kMostPictures = 2;
    struct Value {
        const char* name;
        Color missing;  // what it is when a material gives none; a number stands in the red part
        bool isNumber = false;
        constexpr Value(const char* name, Color missing = {1, 1, 1, 1}) : name(name), missing(missing) {}
        constexpr Value(const char* name, float missing) : name(name), missing{missing, 0, 0, 0}, isNumber(true) {}
    };
    struct Picture {
        const char* name = nullptr;
        bool clear = false;  // what stands in for a missing picture: a clear one instead of a white one
    };

    // `vertex` and `fragment` are written in GLSL. Shaders.cpp lists the names that both know.
    struct Program {
        const char* vertex;    // the body of a function that may change `spot`, `at` and `tint`, and set `toon` and `shade`
        const char* fragment;  // the body of a function that returns the colour, multiplied by its alpha
        std::span<const Value> values;
        Picture pictures[kMostPictures];
        const Program* outline = nullptr;  // draws a line round the mesh, from its back faces and with the same material
        bool mipmapped = false;            // its pictures come from files, and so in several sizes
        bool anisotropic = false;          // its pictures are seen at flat angles
    };

    std::string_view name;
    const Program* program;
    std::span<const Value> presets = {};  // replace the defaults of the program

    static const Shader& named(std::string_view name);  // plain lighting when no row has the name
    static std::span<const Shader> all();
    static std::span<const Value> common();  // the values that every program has besides its own
};

}  // namespace engine
