#pragma once

class Node;

namespace Palvo::Base::Drama {

class Director;

// A guide has asked its screen to show something: it is pointed at for a moment. None is passed over.
enum class Pointing { WholeTime, UntilTap };
void PointFor(Director& director, Node* target, Pointing how = Pointing::WholeTime, Node* also = nullptr);

}  // namespace Palvo::Base::Drama
