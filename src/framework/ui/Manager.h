#pragma once

#include "engine/ui/Template.h"

namespace RORUR::Ui {

// Each layer has a range of sorting orders and hands them out one by one.
enum class Layer : uint8_t { None, BG, UI, Overlay, System, Debug };

// Stands on every object that the manager has made, and tells its group and the sorting order that it got from a layer.
class Group : public Component {
public:
    String label;
    Layer layer = Layer::None;  // None for an object that got no order
    int order = INT32_MIN;
    void OnDestroy() override;
};

// Where a new object goes.
struct Place {
    Node* root = nullptr;  // nullptr stands for the UI root
    String group;          // none stands for the group that was begun last
    String name;           // none stands for the name of the template
    Layer layer = Layer::UI;
    Look look = Look::Page;
};

// The one place where screens, dialogs and overlays are made from their templates. Each belongs to a group, as a rule named
// after its scene, and a whole group is destroyed at once.
class Manager {
public:
    static void Initialize(Node* root);  // may be called once, and again after Terminate
    static void Terminate();
    static Node* Root();

    template <class View>
    static View* Create(const String& path, const Place& place = {}) {
        return static_cast<View*>(create(path, engine::kComponentType<View>, place));
    }
    static Component* create(const String& path, const engine::ComponentType& type, const Place& place);

    static void BeginGroup(const String& name);  // for all that is made until EndGroup, unless its Place names another
    static void EndGroup();
    static void ClearGroup(const String& name);  // destroys what belongs to the group; for none, what belongs to no group
    static void Clear();                         // destroys all that is below the root
    static int nextOrder(Layer layer);           // the order that the layer will give next
};

}  // namespace RORUR::Ui
