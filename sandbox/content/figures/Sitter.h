#pragma once

#include "sandbox/content/figures/People.h"
#include "sandbox/content/figures/Portrait.h"

namespace content {

// Somebody who sits for the picture on his card, made of the models of the 3D match.
struct Sitter {
    int face = 1;  // an id, from which faceOf() makes the face
    int hair = 0;  // a style, from 1 on; 0 for none
    Color hairColor;
    Accessory accessory = NoAccessory;
    Outfit outfit = Outfit::Kit;  // a player wears a kit, a manager a suit
};

void portray(const Sitter& sitter, Brush& brush);  // a player wears a white kit
// Shows hair or an accessory on a head without a face: a player who is made from a photo chooses by these pictures.
void portrayDummy(int hair, Accessory accessory, Brush& brush);
// Paints a shirt with this pattern, to be laid over the white one.
void portrayShirt(const Portrait::Paint& pattern, Brush& brush);

}  // namespace content
