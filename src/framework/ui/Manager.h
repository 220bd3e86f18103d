#pragma once

#include "engine/ui/Template.h"

namespace RORUR::Ui {

// Each layer has a range of sorting orders and hands them out one by one.
enum class Layer : uint8_t { None, BG, UI, Overlay, System, Debug };

// Stands on every object that the manager has made, and says whose it is and where it lies in the order.
class Group : public Component {
public:
    String label;
    Layer layer = Layer::None;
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

// The one place where screens, dialogs and overlays are made from their templates. Objects stand in groups, named after
// their scene as a rule, and go group by group.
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

    static void BeginGroup(const String& name);
    static void EndGroup();
    static void ClearGroup(const String& name);
    static void Clear();  // destroys all that is below the root
    static int nextOrder(Layer layer);
};

}  // namespace RORUR::Ui
