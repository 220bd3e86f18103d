#pragma once

#include "engine/Callback.h"

class Node;

// How a screen answers a guide that asks it to show something.
namespace Palvo::Base::Drama {

class Director;

// Points at the target for a moment, and at `also`; then the guide goes on. Without a target it goes on at once.
void PointFor(Director& director, Node* target, Node* also = nullptr);

// The same, but a tap on the target ends the guide, and `taken` opens what was pointed at. A tap elsewhere goes on at once.
void OfferFor(Director& director, Node* target, const Callback<>& taken);

}  // namespace Palvo::Base::Drama
