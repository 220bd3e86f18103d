#pragma once

// The effects that are seen outside of matches.
namespace content {

class Packer;

void packHomeEffects(Packer& to);  // in Home.cpp
void packSixStars(Packer& to);     // in SixStars.cpp

}  // namespace content
