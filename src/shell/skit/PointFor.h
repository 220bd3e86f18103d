#pragma once

class Node;

// How a screen answers a guide that asks it to show something.
namespace Palvo::Base::Drama {

class Director;

// Points at the target for a moment, and at `also`; then the guide goes on. Without a target it goes on at once.
void PointFor(Director& director, Node* target, Node* also = nullptr);

// Logs that a guide asks for what its screen doesn't have, and gives none: there is nothing to point at. The message begins with
// `where`, such as "タウンでは" (in the town).
Node* LogUnknownRequest(int request, const char* where = "");

}  // namespace Palvo::Base::Drama
