#pragma once

class Node;

// How a screen answers a guide that asks it to show something.
namespace Palvo::Base::Drama {

class Director;

// Points at the target for a moment, and at `also`; then the guide goes on. Without a target it goes on at once.
void PointFor(Director& director, Node* target, Node* also = nullptr);

}  // namespace Palvo::Base::Drama
