#include "engine/Lifecycle.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kCallKinds = LateFrame + 1;  // how many FrameCalls there are

struct Call {
    Component* component;  // none where it has ended
    bool on;               // whether it runs, and its OnStart has been called
};

// For each FrameCall the components that take it, in the order in which they were made. A component that ends leaves a hole,
// so that no other has to move; the holes are closed once there are many.
std::vector<Call> gCalls[kCallKinds];
int gHoles[kCallKinds];

std::vector<Ref<Component>> gNew;  // wait for their OnStart
std::vector<Ref<Object>> gDoomed;  // nodes and components that end with the frame

}  // namespace

void Lifecycle::added(Component& component) {
    for (int kind = 0; kind < kCallKinds; ++kind) {
        if (!component.handles(kind)) continue;
        component.mCalls[kind] = int(gCalls[kind].size());
        gCalls[kind].push_back({&component, false});
    }
    if (component.mNode->mActive) wake(component);
}

void Lifecycle::activate(Node& node, bool active) {
    if (node.mActive == active || node.isGone()) return;
    Ref<Node> kept = &node;  // hooks may drop all others who hold it
    node.mActive = active;

    // Hooks may add, remove and switch whatever they like: walk what was there, and ask again before each step.
    auto components = node.mComponents;
    for (auto& c : components) {
        if (node.mActive != active) return;
        if (c->isGone()) continue;
        if (active) {
            wake(*c);
        } else {
            setRunning(*c, false);
            Routines::stopAll(c.get());
        }
    }

    auto children = node.mChildren;
    for (auto& child : children)
        if (node.mActive == active && child->mParent == &node && child->mActiveSelf) activate(*child, active);
}

void Lifecycle::wake(Component& component) {
    if (!component.mCreated) {
        component.mCreated = true;
        guarded([&] { component.OnCreate(); });
    }
    refresh(component);
}

void Lifecycle::refresh(Component& component) {
    setRunning(component, component.mCreated && component.mEnabled && component.mNode->mActive && !component.isGone());
}

void Lifecycle::setCalled(Component& component, bool called) {
    for (int kind = 0; kind < kCallKinds; ++kind) {
        int at = component.mCalls[kind];
        if (at >= 0) gCalls[kind][size_t(at)].on = called;
    }
}

void Lifecycle::setRunning(Component& component, bool running) {
    if (component.mRunning == running) return;
    component.mRunning = running;
    setCalled(component, running && component.mStarted);

    if (running && !component.mStarted && !component.mStartQueued) {
        component.mStartQueued = true;
        gNew.push_back(&component);
    }

    guarded([&] {
        if (running) component.OnEnable();
        else component.OnDisable();
    });
}

void Lifecycle::startNew() {
    while (!gNew.empty()) {
        auto waiting = std::exchange(gNew, {});
        for (auto& component : waiting) {
            component->mStartQueued = false;
            if (!component->mRunning) continue;
            component->mStarted = true;
            setCalled(*component, true);
            guarded([&] { component->OnStart(); });
        }
    }
}

void Lifecycle::call(FrameCall kind) {
    auto& calls = gCalls[kind];
    size_t count = calls.size();  // what is made meanwhile waits for the next frame
    for (size_t i = 0; i < count;) {
        // One guard for the whole walk; after a failure it goes on with the next.
        guarded([&] {
            while (i < count) {
                Call& call = calls[i++];
                if (!call.on) continue;
                if (kind == Frame) call.component->OnFrame();
                else if (kind == LateFrame) call.component->OnLateFrame();
                else call.component->OnFixedFrame();
            }
        });
    }
}

void Lifecycle::notify(void (*hook)(Component&)) {
    notify(*Node::SceneRoot(), hook);
    notify(*Node::KeptRoot(), hook);
}

void Lifecycle::notify(Node& node, void (*hook)(Component&)) {
    // Copies, as in activate(): a hook may change both lists.
    auto components = node.mComponents;
    for (auto& c : components)
        if (c->mCreated && !c->isGone()) guarded([&] { hook(*c); });
    auto children = node.mChildren;
    for (auto& child : children) notify(*child, hook);
}

void Lifecycle::destroyLater(Object* object) { gDoomed.push_back(object); }

void Lifecycle::destroyNow(Node& node) {
    Ref<Node> kept = &node;  // hooks may drop all others who hold it
    end(node);
    if (node.mParent) dropGone(*node.mParent);
}

void Lifecycle::destroyNow(Component& component) {
    Ref<Component> kept = &component;  // hooks may drop all others who hold it
    end(component);
    auto& all = component.mNode->mComponents;
    if (auto at = std::find(all.begin(), all.end(), kept); at != all.end()) all.erase(at);
}

void Lifecycle::end(Component& component) {
    if (component.isGone()) return;
    setRunning(component, false);
    if (component.mCreated) guarded([&] { component.OnDestroy(); });
    component.endLife();
    for (int kind = 0; kind < kCallKinds; ++kind) {
        if (int at = component.mCalls[kind]; at >= 0) {
            gCalls[kind][size_t(at)] = {nullptr, false};
            ++gHoles[kind];
        }
    }
}

void Lifecycle::end(Node& node) {
    if (node.isGone()) return;
    activate(node, false);

    // Copies again: OnDestroy may change both lists, too.
    auto components = node.mComponents;
    for (auto& c : components) end(*c);
    auto children = node.mChildren;
    for (auto& child : children) end(*child);
    node.endLife();
}

// Takes all children that have ended out of a parent at once, however many they are.
void Lifecycle::dropGone(Node& parent) {
    std::vector<Ref<Node>> gone;  // holds them until the parent's list is whole again
    auto& all = parent.mChildren;
    auto rest = std::stable_partition(all.begin(), all.end(), [](auto& child) { return !child->isGone(); });
    gone.assign(std::make_move_iterator(rest), std::make_move_iterator(all.end()));
    all.erase(rest, all.end());
    for (auto& child : gone) child->mParent = nullptr;
    Layout::changed(parent);
}

void Lifecycle::destroyDoomed() {
    // What an OnDestroy dooms goes in the same frame.
    while (!gDoomed.empty()) {
        auto doomed = std::exchange(gDoomed, {});
        std::vector<Ref<Node>> parents;  // of nodes that have ended; a parent may have ended, too

        for (auto& object : doomed) {
            if (object->isGone()) continue;
            if (auto* component = dynamic_cast<Component*>(object.get())) {
                destroyNow(*component);
            } else {
                Node& node = static_cast<Node&>(*object);
                end(node);
                if (!node.mParent || node.mParent->mHasGoneChildren) continue;
                node.mParent->mHasGoneChildren = true;
                parents.push_back(node.mParent);
            }
        }

        for (auto& parent : parents) {
            parent->mHasGoneChildren = false;
            dropGone(*parent);
        }
    }

    // Closes the holes in the lists of calls, once there are many.
    for (int kind = 0; kind < kCallKinds; ++kind) {
        auto& calls = gCalls[kind];
        constexpr int kMany = 64;
        bool isMostlyHoles = size_t(gHoles[kind]) * 2 >= calls.size();
        if (gHoles[kind] < kMany || !isMostlyHoles) continue;
        std::erase_if(calls, [](const Call& call) { return !call.component; });
        for (size_t i = 0; i < calls.size(); ++i) calls[i].component->mCalls[kind] = int(i);
        gHoles[kind] = 0;
    }
}

}  // namespace engine
