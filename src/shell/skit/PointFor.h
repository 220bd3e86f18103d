#pragma once

#include "engine/Callback.h"

class Node;

// A guide asks its screen to show something: the screen says where that is, and it is pointed at for a moment.
namespace Palvo::Base::Drama {

class Director;

// None is passed over. `also` is pointed at as well.
void PointFor(Director& director, Node* target, Node* also = nullptr);

// A tap beside the target goes on at once. A tap on it ends the guide: `taken` then opens what was pointed at.
void OfferFor(Director& director, Node* target, const Callback<>& taken);

}  // namespace Palvo::Base::Drama
