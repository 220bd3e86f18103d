#pragma once

#include "engine/Node.h"

// What a template is for, and so how it looks while nobody has drawn it.
enum class Look : uint8_t {
    Page,
    Dialog,
    Panel,   // lies over a screen that can still be used: bars at its edges, or a box in its middle
    Poster,  // words on a picture that fills the screen
};

// A view, or a part of one, that places and paints its elements itself where the usual flow won't do. Called once, when its
// stand-in is made, with everything directly on its node; engine/ui/Kit.h has what it is done with.
class OwnLook {
public:
    virtual void Dress() = 0;
    virtual ~OwnLook() = default;
};

namespace engine {

Component* createFromTemplate(const String& path, const ComponentType& type, Look look, Node* parent);
// Makes a template from the elements that the class names. In StandIn.cpp.
Node* makeStandIn(const String& name, const ComponentType& type, Look look, Node* parent);

// Gives a control the sound of its tap. It is defined upstairs, in ui/Sound.cpp, where the sounds are known.
void giveClickSound(Node& control, bool isWayOut);

}  // namespace engine

// A copy of the template at this path, below a parent or, without one, as a root.
template <class View>
View* CreateFromTemplate(const String& path, Look look, Node* parent = nullptr) {
    return static_cast<View*>(engine::createFromTemplate(path, engine::kComponentType<View>, look, parent));
}
