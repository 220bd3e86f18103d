#pragma once

#include "engine/Callback.h"
#include "engine/ui/ElementBase.h"

#include <algorithm>

// A view names each part of its template once, by a line in its class:
//
//   ELEMENT(Label, mWinTitleTxt, text("player_list_title"));   a text by its key
//   ELEMENT(Node, mStorageObj);
//   ELEMENT(Button, mBtnStorage, in(mStorageObj));             hiding the panel hides the button
//   ELEMENT(Label[3], mLines);                                 FillSlots(mLines, items, fill) hides what is left
//   ELEMENT(PlayerIcon, mIcon);                                any component with elements of its own
//   ELEMENT(Nested<Button>, mSortBtnPi);                       a nested template; reads like what it carries
//   ELEMENT(Template<PlayerIcon>, mPrefab);                    mPrefab.Clone()
//   ELEMENT(List<Row>, mList, text("nobody"), columns(4));     mList.Show(items, fill), mList->Refresh()
//   ELEMENT(Image, mRibbon, optional);                         ask before using it
//   ELEMENT_KEYS(Button, ButtonKey, mButtonDic, buy, sell);    an enum and its widgets: mButtonDic[buy]
//
// Without a drawn template, these lines are all that the picture is made from. ElementBase.h has all hints.

class ListView;

template <class T>
struct Nested;
template <class T>
struct Template;
template <class Row>
struct List;

namespace engine {

template <class T>
class Element : public ElementBase {
public:
    using ElementBase::ElementBase;
    // object() is none once the part has been destroyed; mPointer still points there.
    T* get() const { return static_cast<T*>(object() ? mPointer : nullptr); }
    T* operator->() const { return static_cast<T*>(checked()); }
    T& operator*() const { return *operator->(); }
    operator T*() const { return get(); }
};

template <class T>
class Element<Nested<T>> : public Element<T> {
public:
    using Element<T>::Element;
};

template <class T>
class Element<Template<T>> : public Element<T> {
public:
    using Element<T>::Element;
    // A copy that can be seen, as the last child of `parent` or, without one, of the template's own parent.
    T* Clone(Node* parent = nullptr) const { return static_cast<T*>(ElementBase::clone(parent)); }
};

constexpr int kInNoArray = -1;         // as the index of an element
int checkIndex(int index, int count);  // gives it back, or throws when it lies outside
constexpr int countNames(std::string_view names) { return 1 + int(std::count(names.begin(), names.end(), ',')); }
const char* keyName(const char* names, int index);

template <class T, int N>
class Element<T[N]> {
public:
    Element(Component* owner, const char* name, const Form& form, const Hints& hints) {
        for (int i = 0; i < N; ++i) mItems[i].declare(owner, name, i, form, hints);
    }
    static constexpr int size() { return N; }
    const Element<T>& operator[](int index) const { return mItems[checkIndex(index, N)]; }
    const Element<T>* begin() const { return mItems; }
    const Element<T>* end() const { return mItems + N; }

private:
    Element<T> mItems[N];
};

// Widgets by the values of an enum, which name them.
template <class T, class Key, int N>
class ElementKeys {
public:
    ElementKeys(Component* owner, const char* names, const Form& form) {
        for (int i = 0; i < N; ++i) mItems[i].declare(owner, keyName(names, i), kInNoArray, form, {});
    }
    const Element<T>& operator[](Key key) const { return mItems[checkIndex(int(key), N)]; }

private:
    Element<T> mItems[N];
};

// What a list shows, and how it fills a row.
struct ListSource : Object {
    virtual int count() const = 0;
    virtual void fill(void* row, int index) = 0;
};

// These two call the list's Show() and row(). They are in ListView.cpp, since a ListView is only declared here.
void showList(ListView& list, const Ref<ListSource>& source, int focus);
void* rowOf(const ListView& list, int index);

// What `fill` gets for an item: the record itself, not its Ref.
template <class T>
struct ItemOf {
    using Type = T;
};
template <class T>
struct ItemOf<Ref<T>> {
    using Type = T;
};

template <class Row, class I>
struct ListItems : ListSource {
    using Item = typename ItemOf<I>::Type;
    using Fill = Callback<Row&, Item&, int>;
    ListItems(const Array<I>& items, const Fill& fill) : items(items), filler(fill) {}
    int count() const override { return items.size(); }
    void fill(void* row, int index) override {
        if constexpr (isRef<I>) filler(*static_cast<Row*>(row), *items[index], index);
        else filler(*static_cast<Row*>(row), items[index], index);
    }
    Array<I> items;
    Fill filler;
};

template <class Row>
class Element<List<Row>> : public Element<ListView> {
public:
    using Element<ListView>::Element;
    // `fill` takes a row and an item, and sets everything that the row shows: rows are used again. The list begins at item `focus`.
    template <class I>
    void Show(const Array<I>& items, const typename ListItems<Row, I>::Fill& fill, int focus = 0) const {
        showList(**this, New<ListItems<Row, I>>(items, fill), focus);
    }
    Row* row(int index) const { return static_cast<Row*>(rowOf(**this, index)); }  // the row that shows this item now, or none
};

void showSlot(const ElementBase& slot, bool shown);

// The type of a class that is only declared where it is used as an element. The .cpp of the class defines it by WIDGET(Class).
template <class T>
const ComponentType& declaredType();
template <class T>
const ComponentType& definedType() {
    return kComponentType<T>;
}

// Whether a class is defined, and not only declared. The compiler would keep its first answer, also when the definition follows:
// with the lambda, it answers each time anew.
template <class T, auto = [] {}>
inline constexpr bool isDefined = requires { sizeof(T); };

// What an element's type stands for: the class that its node carries, and its kind of Form.
template <class T>
struct PartOf {
    using Carried = T;
    static constexpr Form::Kind kind = Form::Part;
};
template <class T>
struct PartOf<Nested<T>> : PartOf<T> {};
template <class T>
struct PartOf<Template<T>> {
    using Carried = T;
    static constexpr Form::Kind kind = Form::Copied;
};
template <class T>
struct PartOf<List<T>> {
    using Carried = T;
    static constexpr Form::Kind kind = Form::Rows;
};
template <class T, int N>
struct PartOf<T[N]> : PartOf<T> {};

template <class Declared, bool defined>
constexpr Form formOf() {
    using Part = PartOf<Declared>;
    if constexpr (std::is_same_v<typename Part::Carried, Node>) return {Part::kind, nullptr};
    else if constexpr (defined) return {Part::kind, &definedType<typename Part::Carried>};
    else return {Part::kind, &declaredType<typename Part::Carried>};
}

}  // namespace engine

// Shows an item in each of the slots, and hides the slots that are left. `fill` takes a slot and an item.
template <class T, int N, class I>
void FillSlots(const engine::Element<T[N]>& slots, const Array<I>& items, const typename engine::ListItems<T, I>::Fill& fill) {
    engine::ListItems<T, I> source(items, fill);
    for (int i = 0; i < N; ++i) {
        engine::showSlot(slots[i], i < items.size());
        if (i < items.size()) source.fill(slots[i].get(), i);
    }
}

#define ELEMENT_FORM(Type) engine::formOf<Type, engine::isDefined<typename engine::PartOf<Type>::Carried>>()
// In a lambda, so that the short names of the hints are known only there.
#define ELEMENT_HINTS(...)                                                                                                     \
    [&]() -> engine::Hints {                                                                                                   \
        using engine::hints::across, engine::hints::banner, engine::hints::behind, engine::hints::body, engine::hints::bottom, \
            engine::hints::columns, engine::hints::decoration, engine::hints::entry, engine::hints::filled,                    \
            engine::hints::gauge, engine::hints::heading, engine::hints::icon, engine::hints::in, engine::hints::irreversible, \
            engine::hints::large, engine::hints::note, engine::hints::optional, engine::hints::plain, engine::hints::say,      \
            engine::hints::span, engine::hints::tall, engine::hints::text, engine::hints::tile, engine::hints::top,            \
            engine::hints::triumph, engine::hints::wayOut;                                                                     \
        return {__VA_ARGS__};                                                                                                  \
    }()

#define ELEMENT(Type, mName, ...) \
    engine::Element<Type> mName { this, #mName, ELEMENT_FORM(Type), engine::Hints(__VA_OPT__(ELEMENT_HINTS(__VA_ARGS__))) }
#define ELEMENT_KEYS(Type, Key, mName, ...) \
    enum Key : int { __VA_ARGS__ };         \
    engine::ElementKeys<Type, Key, engine::countNames(#__VA_ARGS__)> mName { this, #__VA_ARGS__, ELEMENT_FORM(Type) }
// In the .cpp of a class that others use as an element without including it.
#define WIDGET(Class)                                            \
    template <>                                                  \
    const engine::ComponentType& engine::declaredType<Class>() { \
        return engine::kComponentType<Class>;                    \
    }
