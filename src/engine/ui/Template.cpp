/*
 * Makes a template on the first request for a path, type and look, keeps it below an inactive
 * node, and answers each request with an active clone.
 */
#include "engine/ui/Template.h"

#include <map>
#include <tuple>

namespace engine {

Component* createFromTemplate(const String& path, const ComponentType& type, Look look, Node* parent) {
    static Node* kept = Node::Create("Templates", Node::KeptRoot(), Node::kInactive);
    static std::map<std::tuple<std::string, const ComponentType*, Look>, Node*> templates;  // screens may share a path
    // A reference into the map, so the assignment below also stores the template.
    Node*& made = templates[{std::string(path), &type, look}];
    if (!made) made = makeStandIn(path, type, look, kept);
    Node* copy = made->Clone(parent ? parent : Node::SceneRoot());
    copy->SetName(made->name());
    copy->SetActive(true);
    for (auto& c : copy->components())
        if (type.cast(c.get())) return c.get();
    return nullptr;
}

}  // namespace engine
