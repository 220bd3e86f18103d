#include "engine/ui/Template.h"

#include "engine/Map.h"

namespace engine {

Component* createFromTemplate(const String& path, const ComponentType& type, Look look, Node* parent) {
    static Node* kept = Node::Create("Templates", Node::KeptRoot(), false);
    static Map<String, Node*> templates;
    Node*& made = templates[path];
    if (!made) made = makeStandIn(path, type, look, kept);
    Node* copy = made->Clone(parent ? parent : Node::SceneRoot());
    copy->SetName(made->name());
    copy->SetActive(true);
    for (auto& c : copy->components())
        if (type.cast(c.get())) return c.get();
    return nullptr;
}

}  // namespace engine
