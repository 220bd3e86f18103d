#pragma once

#include "engine/Object.h"
#include "engine/String.h"

#include <algorithm>
#include <initializer_list>
#include <new>
#include <vector>

namespace engine {

// How the elements of an array are copied, moved and ended. The code for that is the same for all arrays, and calls these
// functions. Types that are treated alike, such as all Refs, share them.
struct Elements {
    uint32_t size;
    void (*copy)(void* to, const void* from, int count);  // into raw memory
    void (*move)(void* to, void* from, int count);        // into raw memory, and ends the source; may overlap
    void (*end)(void* at, int count);                     // calls their destructors
};

extern const Elements kPlain1, kPlain4, kPlain8;  // for numbers of so many bytes
extern const Elements kRefs, kStrings, kArrays;

template <class T>
const Elements* elementsOf();

// What all arrays have in common, whatever their elements are.
class ArrayBase {
public:
    ArrayBase() = default;
    ArrayBase(const ArrayBase& other);
    ArrayBase(ArrayBase&& other) noexcept : mBody(std::exchange(other.mBody, nullptr)) {}
    ArrayBase& operator=(const ArrayBase& other);
    ArrayBase& operator=(ArrayBase&& other) noexcept;
    ~ArrayBase();

    bool isNone() const { return !mBody; }
    explicit operator bool() const { return mBody != nullptr; }
    int size() const { return mBody ? mBody->size : 0; }
    bool empty() const { return size() == 0; }
    void removeAt(int index, int count = 1);
    void clear() {
        if (mBody) removeAt(0, mBody->size);
    }
    bool sharesWith(const ArrayBase& other) const { return mBody == other.mBody; }

protected:
    struct alignas(16) Body {
        char* behind() { return reinterpret_cast<char*>(this + 1); }  // the room for the first elements
        void freeData();
        const Elements* elements;
        uint32_t refs = 1;
        int size = 0;
        int capacity = 0;
        char* data = nullptr;
    };
    void make(const Elements* elements, int capacity);
    // Makes room for more elements at `index`. They are counted already, so the caller must construct them at once.
    void* open(const Elements* elements, int index, int count);
    void copyFrom(const ArrayBase& other);
    int check(int index) const {  // gives it back
        if (uint32_t(index) >= uint32_t(size())) [[unlikely]]
            outside(index);
        return index;
    }
    [[noreturn]] void outside(int index) const;

    Body* mBody = nullptr;
};

}  // namespace engine

// A shared array, or none. `b = a` only gives the same array a second name, even if `a` is const: change `a.copy()` instead.
// `Array<T>(0)` is empty, `Array<T>()` is none.
template <class T>
class Array : public engine::ArrayBase {
public:
    Array() = default;
    Array(std::nullptr_t) {}
    explicit Array(int size) {
        make(engine::elementsOf<T>(), size);
        grow(size);
    }
    Array(std::initializer_list<T> items) {
        make(engine::elementsOf<T>(), int(items.size()));
        for (const T& item : items) add(item);
    }
    template <class It>
    Array(It first, It last) {
        make(engine::elementsOf<T>(), 0);
        for (; first != last; ++first) add(*first);
    }

    T* begin() { return mBody ? reinterpret_cast<T*>(mBody->data) : nullptr; }
    const T* begin() const { return mBody ? reinterpret_cast<const T*>(mBody->data) : nullptr; }
    T* end() { return begin() + size(); }
    const T* end() const { return begin() + size(); }
    T* data() { return begin(); }
    const T* data() const { return begin(); }
    T& operator[](int index) { return begin()[check(index)]; }
    const T& operator[](int index) const { return begin()[check(index)]; }
    T& first() { return (*this)[0]; }
    const T& first() const { return (*this)[0]; }
    T& last() { return (*this)[size() - 1]; }
    const T& last() const { return (*this)[size() - 1]; }
    // The element, or an empty value when the index lies outside.
    T get(int index) const { return uint32_t(index) < uint32_t(size()) ? begin()[index] : T(); }

    // An array that is none becomes a new one with the first item.
    void add(T item) { new (open(engine::elementsOf<T>(), size(), 1)) T(std::move(item)); }
    void insert(int index, T item) { new (open(engine::elementsOf<T>(), index, 1)) T(std::move(item)); }
    void addAll(const Array& items) {
        int count = items.size();  // kept, since `items` may be this array itself
        for (int i = 0; i < count; ++i) add(items[i]);
    }
    void resize(int size) {
        if (size < this->size()) removeAt(size, this->size() - size);
        else if (size > this->size()) grow(size - this->size());
        else if (!mBody) make(engine::elementsOf<T>(), 0);  // no longer none, but empty
    }
    bool remove(const T& item) {
        int index = indexOf(item);
        if (index >= 0) removeAt(index);
        return index >= 0;
    }

    int indexOf(const T& item) const {
        const T* at = std::find(begin(), end(), item);
        return at == end() ? -1 : int(at - begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }

    // First element for which test holds, or none.
    template <class Test>
    T* find(Test test) {
        T* at = std::find_if(begin(), end(), test);
        return at == end() ? nullptr : at;
    }
    template <class Test>
    const T* find(Test test) const {
        const T* at = std::find_if(begin(), end(), test);
        return at == end() ? nullptr : at;
    }
    template <class Test>
    Array where(Test test) const {
        Array found(0);
        for (const T& item : *this)
            if (test(item)) found.add(item);
        return found;
    }
    template <class F>
    auto map(F f) const {
        Array<std::decay_t<decltype(f(*begin()))>> made(0);
        for (const T& item : *this) made.add(f(item));
        return made;
    }

    Array copy() const {
        static_assert(std::is_copy_constructible_v<T>);
        Array made;
        made.copyFrom(*this);
        return made;
    }
    template <class Less>
    Array sorted(Less less) const {
        Array made = copy();
        std::stable_sort(made.begin(), made.end(), less);
        return made;
    }
    Array sorted() const { return sorted(std::less<T>()); }

private:
    void grow(int count) {  // adds so many empty elements
        T* at = static_cast<T*>(open(engine::elementsOf<T>(), size(), count));
        for (int i = 0; i < count; ++i) new (at + i) T();
    }
};

namespace engine {

template <class T>
inline constexpr Elements kElements = {
    sizeof(T),
    [](void* to, const void* from, int count) {
        // Never called for any other type: Array::copy() doesn't compile for it.
        if constexpr (std::is_copy_constructible_v<T>)
            for (int i = 0; i < count; ++i) new (static_cast<T*>(to) + i) T(static_cast<const T*>(from)[i]);
    },
    [](void* to, void* from, int count) {
        T* a = static_cast<T*>(to);
        T* b = static_cast<T*>(from);
        // The two ranges may overlap. In this order, no element is overwritten that has still to move.
        auto one = [&](int i) {
            new (a + i) T(std::move(b[i]));
            b[i].~T();
        };
        if (a < b)
            for (int i = 0; i < count; ++i) one(i);
        else
            for (int i = count; i--;) one(i);
    },
    [](void* at, int count) {
        for (int i = 0; i < count; ++i) static_cast<T*>(at)[i].~T();
    },
};

template <class T>
inline constexpr bool isRef = false;
template <class T>
inline constexpr bool isRef<Ref<T>> = true;
template <class T>
inline constexpr bool isArray = false;
template <class T>
inline constexpr bool isArray<Array<T>> = true;

template <class T>
const Elements* elementsOf() {
    static_assert(alignof(T) <= 16);
    if constexpr (isRef<T>) return &kRefs;
    else if constexpr (isArray<T>) return &kArrays;
    else if constexpr (std::is_same_v<T, String>) return &kStrings;
    else if constexpr (std::is_scalar_v<T> && sizeof(T) == 1) return &kPlain1;
    else if constexpr (std::is_scalar_v<T> && sizeof(T) == 4) return &kPlain4;
    else if constexpr (std::is_scalar_v<T> && sizeof(T) == 8) return &kPlain8;
    else return &kElements<T>;
}

}  // namespace engine
