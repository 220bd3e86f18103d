#pragma once

#include "engine/Component.h"

namespace engine {

// Calls the hooks of components, each at its time. For nodes and the frame loop only.
class Lifecycle {
public:
    static void activate(Node& node, bool active);  // switches a node on or off, with all below it that isn't off itself
    static void added(Component& component);        // to be called when a node has just got this component
    static void refresh(Component& component);      // follows a change of the component's own switch
    static void startNew();                         // calls OnStart of all components that wait for it
    static void call(FrameCall call);
    static void notify(void (*hook)(Component&));  // calls the hook of all components that were created, active or not

    static void destroyLater(Object* nodeOrComponent);
    static void destroyNow(Node& node);
    static void destroyNow(Component& component);
    static void destroyDoomed();  // ends what was destroyed in this frame

private:
    static void wake(Component& component);  // for a component whose node is active: creates it, if that is still to be done
    static void setRunning(Component& component, bool running);
    static void setCalled(Component& component, bool called);  // whether the frame loop calls its hooks
    static void end(Node& node);
    static void end(Component& component);
    static void dropGone(Node& parent);
    static void notify(Node& node, void (*hook)(Component&));
};

}  // namespace engine
