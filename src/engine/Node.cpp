#include "engine/Node.h"

#include "engine/Lifecycle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

#include <algorithm>

using engine::Lifecycle;

// SceneRoot() and KeptRoot() are as large as the window, with their origin in the lower left corner.
Ref<Node> Node::makeRoot() {
    Ref<Node> made = new Node();
    made->mActive = true;
    made->mPlace.pivot = {0, 0};
    made->mPlace.sizeDelta = Canvas::kUsual;
    return made;
}

Node* Node::SceneRoot() {
    static Ref<Node> root = makeRoot();
    return root.get();
}

Node* Node::KeptRoot() {
    static Ref<Node> root = makeRoot();
    return root.get();
}

Node* Node::Create(const String& name, Node* parent, bool active) {
    if (!parent) parent = SceneRoot();
    Ref<Node> made = new Node();
    made->mName = name;
    made->mActiveSelf = active;
    made->mParent = parent;
    made->mIndex = parent->childCount();
    made->mActive = active && parent->mActive;
    parent->mChildren.push_back(made);
    return made.get();
}

// The components of the copy are made, but wake only when it is activated.
void Node::copyTo(Node& copy, std::vector<std::pair<const Component*, Component*>>& made) const {
    mCopy = &copy;
    copy.mTag = mTag;
    copy.mLayer = mLayer;
    copy.mPlace = mPlace;
    copy.mPositionSet = mPositionSet;
    copy.mSizeSet = mSizeSet;
    for (auto& c : mComponents) {
        Component* component = copy.AddComponent(*c->mType);
        component->mEnabled = c->mEnabled;
        component->CopyFrom(*c);
        made.emplace_back(c.get(), component);
    }
    for (auto& child : mChildren) child->copyTo(*Create(child->mName, &copy, child->mActiveSelf), made);
}

void Node::forgetCopy() const {
    mCopy = nullptr;
    for (auto& child : mChildren) child->forgetCopy();
}

Node* Node::Clone(Node* parent) const {
    Node* copy = Create(mName + "(Clone)", parent ? parent : mParent, kInactive);
    std::vector<std::pair<const Component*, Component*>> made;
    copyTo(*copy, made);

    // Only now is there a copy of each node to which elements and links can lead.
    for (auto& [from, component] : made) {
        engine::ElementBase::rebind(*from, *component);
        component->CopyLinks(*from);
    }

    forgetCopy();
    copy->SetActive(mActiveSelf);
    return copy;
}

String Node::path() const { return parent() ? parent()->path() + "/" + mName : mName; }

void Node::SetActive(bool active) {
    if (active && !mActiveSelf) engine::Layout::resized(*this);  // others make room, and its content has waited to be laid out
    if (!active && mActiveSelf) engine::Layout::changed(*this);  // others may get its room
    mActiveSelf = active;
    Lifecycle::activate(*this, active && mParent && mParent->mActive);
}

// Roots lie below SceneRoot() or KeptRoot(), which themselves lie below nothing. To the outside, a root has no parent.
Node* Node::parent() const { return mParent && mParent->mParent ? mParent : nullptr; }

void Node::SetParent(Node* parent) {
    if (!parent) parent = SceneRoot();
    if (parent == mParent || isGone()) return;
    if (parent->isBelow(*this)) engine::throwNone("a node can't be moved below itself");

    Ref<Node> kept = this;  // or it would end when its old parent lets go of it
    if (mParent) {
        engine::Layout::changed(*this);  // for the old parent
        mParent->mChildren.erase(mParent->mChildren.begin() + siblingIndex());
    }

    mParent = parent;
    mIndex = parent->childCount();
    parent->mChildren.push_back(kept);
    engine::Layout::changed(*this);  // for the new one
    Lifecycle::activate(*this, mActiveSelf && parent->mActive);
}

int Node::siblingIndex() const {
    if (!mParent) return 0;
    auto& all = mParent->mChildren;
    if (size_t(mIndex) >= all.size() || all[size_t(mIndex)].get() != this)
        mIndex = int(std::find_if(all.begin(), all.end(), [&](auto& c) { return c.get() == this; }) - all.begin());
    return mIndex;
}

void Node::SetSiblingIndex(int index) {
    if (!mParent) return;
    auto& all = mParent->mChildren;
    auto from = all.begin() + siblingIndex();
    auto to = all.begin() + std::clamp(index, 0, int(all.size()) - 1);

    // Those between its old and its new place move by one.
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
    engine::Layout::changed(*this);
}

bool Node::isBelow(const Node& other) const {
    for (const Node* n = this; n; n = n->mParent)
        if (n == &other) return true;
    return false;
}

Node* Node::Find(std::string_view path) const {
    auto slash = path.find('/');
    auto name = path.substr(0, slash);
    for (auto& child : mChildren) {
        if (child->mName != name) continue;
        if (slash == path.npos) return child.get();
        if (Node* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Node* Node::FindBelow(std::string_view name) const {
    for (auto& child : mChildren) {
        if (child->mName == name) return child.get();
        if (Node* found = child->FindBelow(name)) return found;
    }
    return nullptr;
}

void Node::SetLayer(int layer, bool below) {
    mLayer = layer;
    if (below)
        for (auto& child : mChildren) child->SetLayer(layer);
}

static Node* findActiveBelow(const Node& node, std::string_view name) {
    for (auto& child : node.children()) {
        if (!child->activeInHierarchy()) continue;
        if (child->name() == name) return child.get();
        if (Node* found = findActiveBelow(*child, name)) return found;
    }
    return nullptr;
}

Node* Node::FindActive(std::string_view name) {
    Node* found = findActiveBelow(*SceneRoot(), name);
    return found ? found : findActiveBelow(*KeptRoot(), name);
}

void Node::Destroy() { Lifecycle::destroyLater(this); }
void Node::DestroyNow() { Lifecycle::destroyNow(*this); }

void Node::KeepOnLoad() {
    if (mParent == SceneRoot()) SetParent(KeptRoot());
}

void Node::LoadScene() {
    for (auto& root : SceneRoot()->mChildren) root->Destroy();
}

Component* Node::AddComponent(const engine::ComponentType& type) {
    Component* made = type.make();
    if (!made) engine::throwNone("a component without a default form can't be made by its type");
    adopt(made, &type);
    return made;
}

void Node::adopt(Component* component, const engine::ComponentType* type) {
    component->mNode = this;
    component->mType = type;
    mComponents.push_back(component);
    Lifecycle::added(*component);
}

// ---- Functions of Component, whose header knows Node only by its name

void Component::SetActive(bool active) { mNode->SetActive(active); }

void Component::SetEnabled(bool enabled) {
    mEnabled = enabled;
    if (mCreated) Lifecycle::refresh(*this);
}

void Component::Destroy() { Lifecycle::destroyLater(this); }
void Component::DestroyNow() { Lifecycle::destroyNow(*this); }

RunningRoutine Component::StartRoutine(Routine routine) { return StartRoutine(String(), std::move(routine)); }

RunningRoutine Component::StartRoutine(const String& name, Routine routine) {
    Ref<engine::Task> task = routine.release();  // its owner is known already: the object whose member function it is
    task->mName = name;
    task->start();
    return RunningRoutine(task);
}

void Component::StopRoutine(const String& name) { engine::Routines::stop(this, name); }
void Component::StopAllRoutines() { engine::Routines::stopAll(this); }
