#pragma once

#include "engine/Component.h"

namespace engine {

// Calls the hooks of components, each at its time. For nodes and the frame loop only.
class Lifecycle {
public:
    static void activate(Node& node, bool active);  // in the hierarchy
    static void added(Component& component);
    static void refresh(Component& component);  // its own switch was turned
    static void startNew();                     // OnStart of all that wait for it
    static void call(FrameCall call);
    static void notify(void (*hook)(Component&));  // all that were created, active or not

    static void destroyLater(Object* nodeOrComponent);
    static void destroyNow(Node& node);
    static void destroyNow(Component& component);
    static void destroyDoomed();  // at the end of a frame

private:
    static void wake(Component& component);
    static void run(Component& component, bool running);
    static void end(Node& node);
    static void end(Component& component);
    static void dropGone(Node& parent);
    static void notify(Node& node, void (*hook)(Component&));
};

}  // namespace engine
