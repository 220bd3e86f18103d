#pragma once

#include "engine/Component.h"
#include "engine/Matrix.h"

#include <array>
#include <vector>

// A scene object: a name, a place in the tree and in space, and components. Its parent owns it; others keep a Handle.
class Node : public Object {
public:
    // Without a parent it is a root of the running scene.
    static Node* Create(const String& name, Node* parent = nullptr, bool active = true);
    static constexpr bool kInactive = false;
    // A copy named "<template>(Clone)", below `parent`, or beside this node without one.
    Node* Clone(Node* parent = nullptr) const;
    Node* copy() const { return mCopy; }  // while the node is being cloned: its clone

    const String& name() const { return mName; }
    void SetName(const String& name) { mName = name; }
    String path() const;  // the names from the root to here, with "/" between them
    const String& tag() const { return mTag; }
    void SetTag(const String& tag) { mTag = tag; }
    int layer() const { return mLayer; }          // from 0 to 31; cameras see only some layers
    void SetLayer(int layer, bool below = true);  // also of all nodes below it, unless `below` is false

    bool active() const { return mActiveSelf; }         // its own switch
    bool activeInHierarchy() const { return mActive; }  // whether all nodes above it are switched on, too
    void SetActive(bool active);

    Node* parent() const;  // nullptr for a root
    void SetParent(Node* parent);
    int childCount() const { return int(mChildren.size()); }
    Node* child(int index) const { return uint32_t(index) < mChildren.size() ? mChildren[size_t(index)].get() : nullptr; }
    const std::vector<Ref<Node>>& children() const { return mChildren; }
    int siblingIndex() const;
    void SetSiblingIndex(int index);
    bool isBelow(const Node& other) const;  // also true for the node itself
    int depth() const { return mParent ? mParent->depth() + 1 : 0; }

    Node* Find(std::string_view path) const;         // by the path from here, as "Front/Canvas"
    Node* FindBelow(std::string_view name) const;    // by its name, however deep it lies
    static Node* FindActive(std::string_view name);  // any active node of this name
    static Node* SceneRoot();                        // holds the roots of the running scene
    static Node* KeptRoot();                         // holds the roots that survive LoadScene()

    // ---- Place.cpp: where the node is, and how large

    // The rectangle of a node in the UI lies in an area of its parent, which it fills if sizeDelta and anchoredPosition are 0:
    //   anchorMin, anchorMax  the lower left and upper right corner of the area, as shares of the parent's rectangle
    //   sizeDelta             how much larger than the area the node is
    //   pivot                 a point of the node, as shares of its size
    //   anchoredPosition      how far the pivot lies from the point with the same shares of the area
    Vec2 anchorMin() const { return mPlace.anchorMin; }
    Vec2 anchorMax() const { return mPlace.anchorMax; }
    Vec2 pivot() const { return mPlace.pivot; }
    void SetAnchorMin(Vec2 share);
    void SetAnchorMax(Vec2 share);
    void SetPivot(Vec2 share);
    Vec2 anchoredPosition() const { return anchoredPosition3D().xy(); }
    Vec3 anchoredPosition3D() const;
    void SetAnchoredPosition(Vec2 position);
    void SetAnchoredPosition3D(Vec3 position);
    Vec2 sizeDelta() const;
    void SetSizeDelta(Vec2 size);
    Vec2 offsetMin() const;  // from the lower left anchor to the lower left corner
    Vec2 offsetMax() const;
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    Rect rect() const;                       // its own area, as seen from its pivot
    void SetSize(Vec2 size);                 // makes it that large, whatever its anchors span
    void Fill(float inset = 0);              // makes it as large as its parent, less the inset
    std::array<Vec3, 4> corners() const;     // in the world: lower left, upper left, upper right, lower right
    Rect boundsIn(const Node& space) const;  // around all that is active from here on down, as seen from `space`

    // The place of a node in space. Bones and cameras have no rectangle, so their local position is all there is.
    Vec3 localPosition() const;
    void SetLocalPosition(Vec3 position);
    const Quat& localRotation() const { return mPlace.rotation; }
    void SetLocalRotation(const Quat& rotation) { mPlace.rotation = rotation; }
    Vec3 localEulerAngles() const { return mPlace.rotation.euler(); }
    void SetLocalEulerAngles(Vec3 degrees) { mPlace.rotation = Quat::euler(degrees); }
    Vec3 localScale() const { return mPlace.scale; }
    void SetLocalScale(Vec3 scale) { mPlace.scale = scale; }
    Matrix local() const;  // from here to the parent
    Matrix world() const;
    Vec3 position() const { return world().origin; }
    void SetPosition(Vec3 position);
    Quat rotation() const;
    void SetRotation(const Quat& rotation);
    Vec3 eulerAngles() const { return rotation().euler(); }
    void SetEulerAngles(Vec3 degrees) { SetRotation(Quat::euler(degrees)); }

    // ---- Node.cpp: its end, and its components

    void Destroy();  // at the end of the frame
    void DestroyNow();
    void KeepOnLoad();        // lets a root survive LoadScene(); other nodes go with their root
    static void LoadScene();  // makes room for a new scene: destroys all roots but those that were kept

    template <class T>
    T* AddComponent() {
        T* made = new T();
        adopt(made, &engine::kComponentType<T>);
        return made;
    }
    Component* AddComponent(const engine::ComponentType& type);
    const std::vector<Ref<Component>>& components() const { return mComponents; }

    // T may be an interface too. "InParent" and "InChildren" begin with this node; the latter goes on depth first.
    template <class T>
    T* GetComponent() const {
        for (auto& c : mComponents)
            if (T* found = dynamic_cast<T*>(c.get())) return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAddComponent() {
        T* found = GetComponent<T>();
        return found ? found : AddComponent<T>();
    }
    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> all;
        for (auto& c : mComponents)
            if (T* found = dynamic_cast<T*>(c.get())) all.push_back(found);
        return all;
    }
    template <class T>
    T* GetComponentInParent() const {
        for (const Node* n = this; n; n = n->mParent)
            if (T* found = n->GetComponent<T>()) return found;
        return nullptr;
    }
    static constexpr bool kWithInactive = true;
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const {
        if (!includeInactive && !mActive) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (auto& c : mChildren)
            if (T* found = c->GetComponentInChildren<T>(includeInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const {
        std::vector<T*> all;
        collect(all, includeInactive);
        return all;
    }

private:
    friend class ::Component;
    friend class engine::ElementBase;
    friend class engine::Layout;
    friend class engine::Lifecycle;
    struct Place {
        Vec2 anchorMin, anchorMax, pivot = {.5f, .5f}, sizeDelta;
        Vec3 position, scale = {1, 1, 1};
        Quat rotation;
    };
    Node() = default;
    static Ref<Node> makeRoot();
    void adopt(Component* component, const engine::ComponentType* type);
    // Adds each component and its copy to `made`.
    void copyTo(Node& copy, std::vector<std::pair<const Component*, Component*>>& made) const;
    void forgetCopy() const;
    template <class T>
    void collect(std::vector<T*>& all, bool includeInactive) const {
        if (!includeInactive && !mActive) return;
        for (auto& c : mComponents)
            if (T* found = dynamic_cast<T*>(c.get())) all.push_back(found);
        for (auto& c : mChildren) c->collect(all, includeInactive);
    }

    // ---- Place.cpp
    const Place& settled() const;  // the place once the layout has done what waits for it
    Vec2 size() const;             // as it stands, though the layout may have yet to change it
    Vec2 anchorPoint() const;      // where the pivot lies at position 0

    String mName, mTag;
    int mLayer = 0;
    Place mPlace;
    Node* mParent = nullptr;
    mutable Node* mCopy = nullptr;  // set while it is being cloned
    std::vector<Ref<Node>> mChildren;
    std::vector<Ref<Component>> mComponents;
    mutable int mIndex = 0;  // where it stood among its siblings when last asked
    bool mActiveSelf = true, mActive = false;
    bool mHasGoneChildren = false;                // some have ended, and will be dropped together
    bool mPositionSet = false, mSizeSet = false;  // set by code, so that no layout changes them any more
    bool mUnsettled = false;                      // the layout has yet to place it
};
