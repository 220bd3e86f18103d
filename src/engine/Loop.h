#pragma once

#include "engine/String.h"

#include <functional>

namespace engine {

// Everything that happens is called from here. A frame is, in this order:
//   1 what came from outside: posted work, messages, pointer and key events
//   2 OnStart of components not yet started
//   3 fixed steps, then OnFrame, in creation order
//   4 routines that are due
//   5 animators advance and fire their clip events
//   6 OnLateFrame
//   7 layout and drawing
//   8 routines waiting for the end of the frame
//   9 destruction
// After each of 3 to 6, OnStart runs for what was created meanwhile.
class Loop {
public:
    static void frame(float dt);

    static void post(std::function<void()> work);  // from any thread, for phase 1 of the next frame
    // A service's message to a method of the components on a named node.
    static void message(const String& node, const String& method, const String& argument);

    static void pause(bool paused);  // called when the system sends the game to the back or to the front
    static void focus(bool focused);
    static void quit();
    static bool quitting();

    // What the other modules of the engine do in their phase. Each is set once, by its own module.
    struct Phases {
        void (*input)() = nullptr;
        void (*animate)(float dt) = nullptr;
        void (*draw)() = nullptr;
    };
    static Phases phases;
};

}  // namespace engine
