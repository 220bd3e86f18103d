#pragma once

// Effects.cpp makes all effects. Those that are seen outside of matches have files of their own.
namespace content {

class Packer;

void packHomeEffects(Packer& to);  // in Home.cpp
void packSixStars(Packer& to);     // in SixStars.cpp

}  // namespace content
