#pragma once

// The effects that are seen outside of matches. Effects.cpp packs them together with those of a match.
namespace content {

class Packer;

void packHomeEffects(Packer& to);  // in Home.cpp
void packSixStars(Packer& to);     // in SixStars.cpp

}  // namespace content
