#pragma once

#include "engine/Object.h"

#include <cstring>
#include <tuple>
#include <vector>

namespace engine {

// One target of a callback. Arguments travel as pointers, so one implementation serves all signatures.
class Target : public Object {
public:
    using Call = void (*)(Target&, void** arguments, void* result);
    Target(Call call, Object* owner);
    ~Target() override;

    bool alive() const { return !mLife || mLife->object; }  // without an owner, for ever
    Object* owner() const { return mLife ? mLife->object : nullptr; }
    bool same(const Target& other) const;  // the same member function of the same object; a lambda is only the same as itself
    // The bytes of a pointer to a member function, and how many they are; nullptr for a lambda.
    virtual std::pair<const void*, size_t> method() const { return {}; }

    const Call call;

private:
    Life* mLife;  // tells whether the owner still exists; nullptr without an owner
};

// What all callbacks have in common, whatever their arguments are.
class CallbackBase {
public:
    explicit operator bool() const;  // whether it has a target that still exists
    void clear() { mTargets = {}; }

protected:
    struct Targets : Object {
        std::vector<Ref<Target>> all;
    };
    void set(Target* target);
    void add(const CallbackBase& other);
    void remove(const CallbackBase& other);
    void fire(void** arguments, void* result) const;

    Ref<Targets> mTargets;
};

// What bind() and unbound() give: a function and its owner, for a callback of any signature.
template <class O, class F>
struct Bound {
    O* owner;
    F f;
};

// Whether f can be called with the first arguments, as many as there are numbers in I.
template <class F, class Tuple, size_t... I>
constexpr bool takes(std::index_sequence<I...>) {
    return std::is_invocable_v<F, std::tuple_element_t<I, Tuple>...>;
}

// An argument of the type T, which may be a reference. Only its address has travelled.
template <class T>
T argumentAt(void* address) {
    return static_cast<T>(*static_cast<std::remove_reference_t<T>*>(address));
}

// Calls f with as many of the N arguments as it takes. `finish` gets this call as a lambda: it makes the call, and stores the
// result.
template <class Tuple, size_t N, class F, class Finish>
auto callWith(F& f, void** arguments, Finish finish) {
    if constexpr (takes<F&, Tuple>(std::make_index_sequence<N>())) {
        return [&]<size_t... I>(std::index_sequence<I...>) {
            return finish([&]() -> decltype(auto) { return f(argumentAt<std::tuple_element_t<I, Tuple>>(arguments[I])...); });
        }(std::make_index_sequence<N>());
    } else if constexpr (N > 0) {
        return callWith<Tuple, N - 1>(f, arguments, finish);
    } else {
        static_assert(!sizeof(F), "the target takes other arguments than the callback gives");
    }
}

// The target of a callback with these arguments. R is what it answers, or void.
template <class R, class O, class F, class... A>
struct TargetOf final : Target {
    using Tuple = std::tuple<A...>;
    TargetOf(O* owner, F function) : Target(&run, owner), f(std::move(function)) {
        if constexpr (std::is_member_function_pointer_v<F>) object = owner;
    }
    static void run(Target& target, void** arguments, void* result) {
        auto& self = static_cast<TargetOf&>(target);
        auto invoke = [&](auto& function) {
            callWith<Tuple, sizeof...(A)>(function, arguments, [&](auto call) {
                if constexpr (std::is_void_v<R>) call();
                else *static_cast<R*>(result) = call();
            });
        };
        if constexpr (std::is_member_function_pointer_v<F>) {
            // The type behind the arrow lets takes() see which arguments the member function accepts.
            auto method = [&]<class... B>(B&&... b) -> decltype((self.object->*self.f)(std::forward<B>(b)...)) {
                return (self.object->*self.f)(std::forward<B>(b)...);
            };
            invoke(method);
        } else {
            invoke(self.f);
        }
    }
    std::pair<const void*, size_t> method() const override {
        if constexpr (std::is_member_function_pointer_v<F>) return {&f, sizeof f};
        else return {};
    }

    F f;
    O* object = nullptr;  // whose member function f is, if it is one
};

}  // namespace engine

// A target that dies with its owner: `bind(this, &View::OnTap)` or `bind(this, [this, id] { … })`.
template <class O, class F>
engine::Bound<O, F> bind(O* owner, F f) {
    return {owner, std::move(f)};
}
// A target that captures values only.
template <class F>
engine::Bound<Object, F> unbound(F f) {
    return {nullptr, std::move(f)};
}

// None, one or more targets. `=` replaces, `+=` adds, `-=` removes an equal one: of several, the one that was added last.
// A target may take fewer arguments than are given.
template <class... A>
class Callback : public engine::CallbackBase {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class O, class F>
    Callback(engine::Bound<O, F> bound) {
        set(new engine::TargetOf<void, O, F, A...>(bound.owner, std::move(bound.f)));
    }
    // A lambda that captures nothing needs neither bind nor unbound.
    template <class F>
        requires(std::is_empty_v<F>)
    Callback(F f) : Callback(unbound(std::move(f))) {}

    void operator()(A... arguments) const {
        void* all[] = {const_cast<void*>(static_cast<const void*>(&arguments))..., nullptr};  // an array can't be empty
        fire(all, nullptr);
    }
    Callback& operator+=(const Callback& other) {
        add(other);
        return *this;
    }
    Callback& operator-=(const Callback& other) {
        remove(other);
        return *this;
    }
};

// A callback that asks: gives the answer of its last target, or an empty one without a target.
template <class R, class... A>
class Query : public engine::CallbackBase {
public:
    Query() = default;
    Query(std::nullptr_t) {}
    template <class O, class F>
    Query(engine::Bound<O, F> bound) {
        set(new engine::TargetOf<R, O, F, A...>(bound.owner, std::move(bound.f)));
    }
    template <class F>
        requires(std::is_empty_v<F>)
    Query(F f) : Query(unbound(std::move(f))) {}

    R operator()(A... arguments) const {
        void* all[] = {const_cast<void*>(static_cast<const void*>(&arguments))..., nullptr};
        R result{};
        fire(all, &result);
        return result;
    }
};
