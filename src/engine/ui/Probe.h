#pragma once

#include "engine/Node.h"

#include <string>

namespace engine {

// What a person would do who reads names: finds an element by its name or by the text on it, and taps it.
class Probe {
public:
    // The foremost with this name or text; of several the one in this row of its list, or the one with this number.
    static Node* find(std::string_view what, int row = 0);
    // Brings it into view, if it can be scrolled there. What is in the way of a tap on it, or none.
    static std::string obstacle(Node& node);
    static void press(Node& node);  // the next frame feels the finger, the one after it lets go
    static void release();
    static std::string text(const Node& node);  // all that is written on it
    static std::string seen();                  // names what could be tapped now
};

}  // namespace engine
