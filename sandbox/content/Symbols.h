#pragma once

#include "sandbox/content/Brush.h"

namespace content {

// What stands for a thing on its picture.
struct Symbol {
    std::string_view icon;  // the name of an icon in the icon font, or "bottle" or "coin"
    Color ground;
    std::string_view mark;  // tells things with the same icon apart: another icon, or in capitals a few letters; or none
    bool isStrong = false;  // whether it stands for the better one of two play styles of a kind
};

// By the name of the picture. What nobody has given a symbol gets a question mark on a ground that the dice choose.
Symbol symbolOf(std::string_view name, Dice& dice);

Brush& drawSymbol(Brush& brush, std::string_view icon, float x, float y, float size);  // centred, as a path

}  // namespace content
