#pragma once

// The effects that are seen outside of matches.
namespace content {

class Packer;

void packHomeEffects(Packer& to);
void packSixStars(Packer& to);

}  // namespace content
