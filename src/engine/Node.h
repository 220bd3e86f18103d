#pragma once

#include "engine/Component.h"

#include <vector>

// A scene object: a name, a place in the tree, and components. Its parent owns it; others keep a Handle.
class Node : public Object {
public:
    // Under no parent it is a root of the running scene.
    static Node* Create(const String& name, Node* parent = nullptr, bool active = true);
    // A copy beside or below parent, named "<template>(Clone)".
    Node* Clone(Node* parent = nullptr) const;

    const String& name() const { return mName; }
    void SetName(const String& name) { mName = name; }
    String path() const;                                     // from the root, with "/"
    const String& tag() const { return mTag; }
    void SetTag(const String& tag) { mTag = tag; }

    bool active() const { return mActiveSelf; }
    bool activeInHierarchy() const { return mActive; }
    void SetActive(bool active);

    Node* parent() const;                                    // none for a root
    void SetParent(Node* parent);
    int childCount() const { return int(mChildren.size()); }
    Node* child(int index) const { return uint32_t(index) < mChildren.size() ? mChildren[size_t(index)].get() : nullptr; }
    const std::vector<Ref<Node>>& children() const { return mChildren; }
    int siblingIndex() const;
    void SetSiblingIndex(int index);
    bool isBelow(const Node& other) const;                   // or the same

    Node* Find(std::string_view path) const;                 // "Front/Canvas", from here
    static Node* FindActive(std::string_view name);          // anywhere, active ones only
    static Node* SceneRoot();                                // holds the roots of the running scene
    static Node* KeptRoot();                                 // holds those that survive it

    void Destroy();                                          // at the end of the frame
    void DestroyNow();
    void KeepOnLoad();                                       // survives scene loads; for roots
    static void LoadScene();                                 // ends every root that does not survive

    template <class T>
    T* AddComponent() {
        T* made = new T();
        adopt(made, &engine::kComponentType<T>);
        return made;
    }
    const std::vector<Ref<Component>>& components() const { return mComponents; }

    // T may be an interface too. Those below include this node, depth first.
    template <class T>
    T* GetComponent() const {
        for (auto& c : mComponents) if (T* found = dynamic_cast<T*>(c.get())) return found;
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
        for (auto& c : mComponents) if (T* found = dynamic_cast<T*>(c.get())) all.push_back(found);
        return all;
    }
    template <class T>
    T* GetComponentInParent() const {
        for (const Node* n = this; n; n = n->mParent) if (T* found = n->GetComponent<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const {
        if (!includeInactive && !mActive) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (auto& c : mChildren) if (T* found = c->GetComponentInChildren<T>(includeInactive)) return found;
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
    friend class engine::Lifecycle;
    Node() = default;
    void adopt(Component* component, const engine::ComponentType* type);
    template <class T>
    void collect(std::vector<T*>& all, bool includeInactive) const {
        if (!includeInactive && !mActive) return;
        for (auto& c : mComponents) if (T* found = dynamic_cast<T*>(c.get())) all.push_back(found);
        for (auto& c : mChildren) c->collect(all, includeInactive);
    }

    String mName, mTag;
    Node* mParent = nullptr;
    std::vector<Ref<Node>> mChildren;
    std::vector<Ref<Component>> mComponents;
    mutable int mIndex = 0;        // where it stood among its siblings when last asked
    bool mActiveSelf = true, mActive = false, mTidy = false;
};
