#include "engine/ui/Element.h"

#include "engine/Log.h"
#include "engine/Node.h"

#include <vector>

namespace engine {
namespace {

std::vector<ElementBase::Described>* gDescribed;  // where elements list themselves as they are made; none outside of describe()

}  // namespace

Hints::Hints(std::initializer_list<Hint> all) {
    for (auto& hint : all) {
        switch (hint.kind) {
            case Hint::Text: text = hint.text; break;
            case Hint::Say: say = hint.text; break;
            case Hint::In: in = hint.element; break;
            case Hint::Where: region = Region(int(hint.number)); break;
            case Hint::Span: span = hint.number; break;
            case Hint::Tall: tall = hint.number; break;
            case Hint::Columns: columns = int(hint.number); break;
            case Hint::Across: across = hint.number; break;
            case Hint::Optional: optional = true; break;
            case Hint::Behind: behind = true; break;
            case Hint::Filled: filled = true; break;
            case Hint::Irreversible: filled = irreversible = true; break;
            case Hint::As: role = Role(int(hint.number)); break;
            case Hint::Icon: icon = hint.text; break;
            case Hint::WayOut: wayOut = true; break;
        }
    }

    // Tiles stand four in a row, and an entry has a line of its own, unless a hint says otherwise.
    if (span == 0 && role == Role::Tile) span = .25f;
    if (span == 0 && role == Role::Entry) span = 1;
}

ElementBase::ElementBase(Component* owner, const char* name, const Form& form, const Hints& hints) {
    declare(owner, name, kInNoArray, form, hints);
}

void ElementBase::declare(Component* owner, const char* name, int index, const Form& form, const Hints& hints) {
    mName = name;
    mType = form.kind == Form::Rows ? &declaredType<ListView> : form.type;
    mBefore = std::exchange(owner->mElements, this);  // the owner knows its last element, and each one the element before
    if (gDescribed) gDescribed->push_back({this, form, index, hints});
}

Component* ElementBase::describe(Node& node, const ComponentType& type, std::vector<Described>& elements) {
    gDescribed = &elements;
    Component* made = node.AddComponent(type);
    gDescribed = nullptr;
    return made;
}

void* ElementBase::checked() const {
    if (void* pointer = object() ? mPointer : nullptr) return pointer;
    throw NoneError(std::string("the template has no ") + mName);
}

Node* ElementBase::node() const {
    Object* target = object();
    bool isPlainNode = !mType;
    if (!target || isPlainNode) return static_cast<Node*>(target);
    return &static_cast<Component*>(target)->node();
}

void ElementBase::set(Object* object, void* pointer) {
    // HandleBase lets only derived classes make a handle of two pointers.
    struct Link : HandleBase {
        Link(Object* object, void* pointer) : HandleBase(object, pointer) {}
    };
    HandleBase::operator=(Link(object, pointer));
}

void ElementBase::bind(Node* node) {
    set(nullptr, nullptr);
    if (!node) return;
    if (!mType) return set(node, node);
    for (auto& c : node->components())
        if (void* part = mType().cast(c.get())) return set(c.get(), part);
}

void ElementBase::rebind(const Component& from, Component& copy) {
    for (ElementBase *e = from.mElements, *to = copy.mElements; e && to; e = e->mBefore, to = to->mBefore) {
        Node* node = e->node();
        if (node && node->mCopy) to->bind(node->mCopy);
        else to->HandleBase::operator=(*e);  // the element lies outside of what was copied, and both share it
    }
}

void* ElementBase::clone(Node* parent) const {
    checked();  // throws if there is no template
    Node* copy = node()->Clone(parent);
    copy->SetActive(true);
    if (!mType) return copy;
    for (auto& c : copy->components())
        if (void* part = mType().cast(c.get())) return part;
    return nullptr;
}

void showSlot(const ElementBase& slot, bool shown) { slot.node()->SetActive(shown); }

int checkIndex(int index, int count) {
    if (uint32_t(index) >= uint32_t(count))
        throw NoneError("element " + Format::number(int64_t(index)) + " of " + Format::number(int64_t(count)));
    return index;
}

// The names are cut out of the text of the declaration, once for each class. That text is a literal, so its address tells whose it
// is. The names of a class lie in an array of their own, and stay where they are when `all` grows.
const char* keyName(const char* names, int index) {
    static std::vector<std::pair<const char*, Array<String>>> all;
    for (auto& [key, parts] : all)
        if (key == names) return parts[index].c_str();
    all.emplace_back(names, String(names).replace(" ", "").split(","));
    return all.back().second[index].c_str();
}

}  // namespace engine
