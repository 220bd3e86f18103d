// The table of shader programs. A material names its row and gives it values and pictures by name.
#pragma once

#include "engine/Geometry.h"

#include <span>
#include <string_view>

namespace engine {

struct Shader {
    static constexpr int kMostValues = 20, kMostPictures = 2;
    struct Value {
        const char* name;
        Color missing;  // a number is the first of the four
        bool isNumber = false;
        constexpr Value(const char* name, Color missing = {}) : name(name), missing(missing) {}
        constexpr Value(const char* name, float missing) : name(name), missing{missing, 0, 0, 0}, isNumber(true) {}
    };
    struct Picture {
        const char* name = nullptr;
        bool clear = false;  // when it is missing; else white
    };
    struct Program {
        const char* vertex;    // the body of a function that may change `spot`, `at` and `tint`
        const char* fragment;  // the body of a function that returns the colour, multiplied by its alpha
        std::span<const Value> values;
        Picture pictures[kMostPictures];
        const Program* outline = nullptr;  // draws the back faces, with the same values and pictures
        bool anisotropic = false;
    };

    std::string_view name;
    const Program* program;
    std::span<const Value> presets = {};  // in place of the program's own defaults

    static const Shader& named(std::string_view name);  // plain lighting for a name without a row
    static std::span<const Shader> all();
    static std::span<const Value> common();  // every program has these, before its own
};

}  // namespace engine
