#pragma once

#include "engine/Node.h"

#include <string>

namespace engine {

// Finds elements by their names or by the texts on them, and taps them: for the tests and for --press.
class Probe {
public:
    // The foremost node with this name or text. Of several in a list, it is the one in this row; elsewhere, `row` counts them.
    static Node* find(std::string_view what, int row = 0);
    // Scrolls the node into view, if it can. Returns what then keeps a finger from it; empty when nothing does.
    static std::string obstacle(Node& node);
    static void press(Node& node);  // puts a finger on it, which the next frame feels; release() lifts it
    static void release();
    static std::string text(const Node& node);  // all that is written on it
    static std::string seen();                  // the controls on the screen with their words, for a message
};

}  // namespace engine
