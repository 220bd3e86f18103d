#pragma once

#include "engine/Array.h"

#include <cmath>
#include <limits>
#include <optional>

namespace engine {

template <class T>
struct Boxed : Object {
    explicit Boxed(T v) : value(std::move(v)) {}
    T value;
};

// How a box gives its value as a T; at the end of this file.
template <class T, class = void>
struct Unboxed;

}  // namespace engine

// Any value in one parameter. `get<T>()` gives it or none: objects as Ref, numbers and enums as optional, texts as String.
class Box {
public:
    Box() = default;
    Box(std::nullptr_t) {}
    template <class T>
        requires(!std::is_same_v<std::decay_t<T>, Box>)
    Box(T&& value) {
        using V = std::decay_t<T>;
        if constexpr (std::is_enum_v<V> || std::is_integral_v<V>) {
            mKind = Whole;
            mWhole = int64_t(value);
        } else if constexpr (std::is_floating_point_v<V>) {
            mKind = Real;
            mReal = double(value);
        } else if constexpr (std::is_convertible_v<V, RefBase>) set(static_cast<const RefBase&>(value).object());
        else if constexpr (std::is_convertible_v<V, Object*>) set(value);
        // "a" and the like are kept as a String.
        else if constexpr (std::is_convertible_v<V, String> && !std::is_same_v<V, String>) *this = Box(String(value));
        else set(new engine::Boxed<V>(std::forward<T>(value)));
    }

    explicit operator bool() const { return mKind != None; }
    template <class T>
    auto get() const {
        return engine::Unboxed<T>::from(*this);
    }

private:
    template <class, class>
    friend struct engine::Unboxed;
    enum Kind : uint8_t { None, Whole, Real, Shared };
    void set(Object* object) {
        mObject = object;
        mKind = object ? Shared : None;
    }

    Ref<Object> mObject;
    union {
        int64_t mWhole = 0;
        double mReal;
    };
    Kind mKind = None;
};

namespace engine {

template <class T, class>
struct Unboxed {
    static T from(const Box& box) {
        auto* boxed = dynamic_cast<Boxed<T>*>(box.mObject.get());
        return boxed ? boxed->value : T();
    }
};

// A whole number can also be asked for as a real one, but not the other way round. What doesn't fit into T is none.
template <class T>
struct Unboxed<T, std::enable_if_t<std::is_arithmetic_v<T> || std::is_enum_v<T>>> {
    static std::optional<T> from(const Box& box) {
        if (box.mKind == Box::Real) {
            if constexpr (std::is_floating_point_v<T>) return T(box.mReal);
        } else if (box.mKind == Box::Whole) {
            if constexpr (std::is_same_v<T, bool>) return box.mWhole != 0;
            else if (int64_t(T(box.mWhole)) == box.mWhole) return T(box.mWhole);
        }
        return {};
    }
};

template <class T>
struct Unboxed<T, std::enable_if_t<std::is_base_of_v<Object, T>>> {
    static Ref<T> from(const Box& box) { return box.mObject.as<T>(); }
};

}  // namespace engine
