#pragma once

#include "engine/Array.h"
#include "engine/Component.h"

#include <initializer_list>
#include <vector>

// What is only declared here is defined in Element.cpp.
namespace engine {

class ElementBase;

enum class Region : uint8_t { Any, Top, Body, Bottom };

// What an element is, where its type doesn't tell. A label that is called title needs no hint to be one.
enum class Role : uint8_t { None, Plain, Heading, Triumph, Large, Note, Tile, Entry, Banner, Decoration, Gauge };

// One hint on an ELEMENT line, made by a name from `hints` below.
struct Hint {
    enum Kind : uint8_t {
        Text,
        Say,
        In,
        Where,  // a Region
        Span,
        Tall,
        Columns,
        Across,
        Optional,
        Behind,
        Filled,
        Irreversible,
        As,  // a Role
        Icon,
        WayOut
    };
    Kind kind;
    float number = 0;
    const char* text = nullptr;
    const ElementBase* element = nullptr;
};

namespace hints {

inline Hint text(const char* key) { return {Hint::Text, 0, key}; }    // says a fixed text, by its key
inline Hint say(const char* words) { return {Hint::Say, 0, words}; }  // says a fixed text that is the same in every language
inline Hint in(const ElementBase& panel) { return {Hint::In, 0, nullptr, &panel}; }  // lies in a panel, and is hidden with it
inline constexpr Hint top{Hint::Where, int(Region::Top)};
inline constexpr Hint body{Hint::Where, int(Region::Body)};
inline constexpr Hint bottom{Hint::Where, int(Region::Bottom)};
inline Hint span(float share) { return {Hint::Span, share}; }             // takes this share of its row's width
inline Hint tall(float height) { return {Hint::Tall, height}; }           // is so high
inline Hint columns(int count) { return {Hint::Columns, float(count)}; }  // a list that has so many items in a row
inline Hint across(float count) { return {Hint::Across, count}; }         // a list that moves sideways, and shows so many items
inline constexpr Hint optional{Hint::Optional};                           // some templates lack it: ask before using it
inline constexpr Hint behind{Hint::Behind};                               // lies behind everything else, over the whole screen
inline constexpr Hint filled{Hint::Filled};                               // the one button that its page is there for
inline constexpr Hint irreversible{Hint::Irreversible};                   // a button that does what can't be undone
inline constexpr Hint wayOut{Hint::WayOut};                               // a button that declines or leaves
inline Hint icon(const char* name) { return {Hint::Icon, 0, name}; }      // its icon, by the name in the icon font

inline constexpr Hint plain{Hint::As, int(Role::Plain)};      // a label that is no title, or a button that isn't the main one
inline constexpr Hint heading{Hint::As, int(Role::Heading)};  // a label above what it names
inline constexpr Hint triumph{Hint::As, int(Role::Triumph)};  // a window's title that tells of a great moment
inline constexpr Hint large{Hint::As, int(Role::Large)};      // a label that is seen first: a score, an outcome
inline constexpr Hint note{Hint::As, int(Role::Note)};        // a label in small print
inline constexpr Hint tile{Hint::As, int(Role::Tile)};        // a small control: an icon over its words, four in a row
inline constexpr Hint entry{Hint::As, int(Role::Entry)};      // a control with a line of its own: in a menu, or a box to tick
inline constexpr Hint banner{Hint::As, int(Role::Banner)};    // a picture as wide as its place
inline constexpr Hint decoration{Hint::As, int(Role::Decoration)};  // a picture that only Dress() makes visible
inline constexpr Hint gauge{Hint::As, int(Role::Gauge)};            // a slider that only shows

}  // namespace hints

// What a class says of an element besides its type and name, for those who make a template for it.
struct Hints {
    Hints() = default;
    Hints(std::initializer_list<Hint> all);
    const char *text = nullptr, *say = nullptr, *icon = nullptr;
    const ElementBase* in = nullptr;
    Region region = Region::Any;
    Role role = Role::None;
    float span = 0, tall = 0, across = 0;
    int columns = 1;
    bool optional = false, behind = false, filled = false, irreversible = false, wayOut = false;
};

// How an element stands in its template.
struct Form {
    enum Kind : uint8_t {
        Part,    // is there once
        Copied,  // is a template, and unseen itself: Template<T>
        Rows,    // is a list: List<T>
    };
    Kind kind;
    const ComponentType& (*type)();  // the class of the part, or of a list's rows; none for a plain node
};

// A part of a view's template, found there by its name. Reads like a pointer; using a missing one throws an error with its name.
class ElementBase : public HandleBase {
public:
    ElementBase() = default;
    ElementBase(Component* owner, const char* name, const Form& form, const Hints& hints);
    ElementBase(const ElementBase&) = delete;
    ElementBase& operator=(const ElementBase&) = delete;

    const char* name() const { return mName; }
    Node* node() const;
    // Does the constructor's work. `index` is the element's place in its array, or -1 when it is in none.
    void declare(Component* owner, const char* name, int index, const Form& form, const Hints& hints);
    void bind(Node* node);  // to a node and the part on it, or to none
    // Binds the elements of a copy to the copies of what the original has.
    static void rebind(const Component& from, Component& copy);

    // An element that a class has just declared, for whoever makes a template for that class.
    struct Described {
        ElementBase* element;
        Form form;
        int index;  // in its array, or -1
        Hints hints;
    };
    // Adds the component, and lists its elements.
    static Component* describe(Node& node, const ComponentType& type, std::vector<Described>& elements);

protected:
    // Both return the part as a pointer to the element's own class.
    void* checked() const;            // throws when the template lacks it
    void* clone(Node* parent) const;  // the part of a new copy

private:
    void set(Object* object, void* pointer);  // `pointer`: the same object, as the element's own class
    const char* mName = nullptr;
    ElementBase* mBefore = nullptr;             // the element that its owner has declared before it
    const ComponentType& (*mType)() = nullptr;  // of the component that it stands for; none for a plain node
};

}  // namespace engine
