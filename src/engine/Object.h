#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

class Object;

// What `->` on none throws. The frame loop logs it, with the place, and goes on.
class NoneError : public std::runtime_error {
public:
    explicit NoneError(const std::string& what);
    std::string backtrace() const;  // in Backtrace.cpp

private:
    void* mPlaces[24];  // where each function of the stack was left, the innermost first
    int mCount;         // how many places there are
};

namespace engine {

class Task;

// Outlives its object, so that handles and callbacks can ask whether it is still there.
struct Life {
    Object* object;     // nullptr once the object is gone
    uint32_t refs = 1;  // its handles, and the object itself
};

void dropLife(Life* life);
[[noreturn]] void throwNone(const char* what = "a value that is none was used");

// Objects that exist; tests compare it before and after.
int64_t liveObjects();

}  // namespace engine

// Base of everything that is shared by reference: records, requests, scenes, builders, models, components.
class Object {
public:
    Object();
    // Copying takes over nothing from here: references, handles and routines belong to one object.
    Object(const Object&);
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    engine::Life* life();
    // Whether it has been destroyed: from the end of OnDestroy or OnDestroyScene on, though somebody may still hold the memory.
    bool isGone() const { return mGone; }

    // Whether a Ref holds it. An object on the stack or inside another is not shared: nobody may keep a Ref to it.
    bool isShared() const { return mRefs > 0; }

    void retain() const { ++mRefs; }
    void release() const;

protected:
    // Ends callbacks, handles and routines of this object.
    void endLife();

private:
    friend class engine::Task;
    engine::Life* mLife = nullptr;
    mutable uint32_t mRefs = 0;
    bool mGone = false;
    bool mHasRoutines = false;  // set by the first Task of this object
};

// What all Refs have in common, whatever they point to.
class RefBase {
public:
    RefBase() = default;
    explicit RefBase(Object* object);
    RefBase(const RefBase& other);
    RefBase(RefBase&& other) noexcept : mObject(std::exchange(other.mObject, nullptr)) {}
    RefBase& operator=(const RefBase& other);
    RefBase& operator=(RefBase&& other) noexcept;
    ~RefBase() {
        if (mObject) mObject->release();
    }

    explicit operator bool() const { return mObject != nullptr; }
    bool operator==(const RefBase& other) const { return mObject == other.mObject; }
    Object* object() const { return mObject; }

protected:
    Object* mObject = nullptr;
};

// A counted pointer; copying shares. To keep or copy a Ref, a forward declaration of T is enough.
template <class T>
class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : RefBase(object) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : RefBase(other) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(Ref<U>&& other) : RefBase(std::move(other)) {}

    T* get() const { return static_cast<T*>(mObject); }
    T* operator->() const {
        if (!mObject) [[unlikely]]
            engine::throwNone();
        return static_cast<T*>(mObject);  // "incomplete type"? Include the header of the record: grep "record NAME" src/api/*.api
    }
    T& operator*() const { return *operator->(); }

    template <class U>
    Ref<U> as() const {
        return dynamic_cast<U*>(mObject);
    }
};

template <class T, class... A>
Ref<T> New(A&&... args) {
    return new T(std::forward<A>(args)...);
}

// A scene object or component, not owned; reads as none once its OnDestroy has run.
class HandleBase {
public:
    HandleBase() = default;
    HandleBase(const HandleBase& other);
    HandleBase& operator=(const HandleBase& other);
    ~HandleBase();

    explicit operator bool() const { return mLife && mLife->object; }
    Object* object() const { return mLife ? mLife->object : nullptr; }

protected:
    HandleBase(Object* object, void* pointer);
    void* checked() const {
        if (!*this) [[unlikely]]
            engine::throwNone("something that is missing or destroyed was used");
        return mPointer;
    }

    engine::Life* mLife = nullptr;
    void* mPointer = nullptr;  // as a T*, which needn't be the address of the object: T may be one of its interfaces
};

template <class T>
class Handle : public HandleBase {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* pointer) : HandleBase(objectOf(pointer), pointer) {}
    Handle(const Ref<T>& ref) : Handle(ref.get()) {}
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Handle(const Handle<U>& other) : Handle(static_cast<T*>(other.get())) {}

    T* get() const { return *this ? static_cast<T*>(mPointer) : nullptr; }
    T* operator->() const { return static_cast<T*>(checked()); }
    T& operator*() const { return *operator->(); }
    bool operator==(const Handle& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    // An interface is reached through the object that has it.
    static Object* objectOf(T* pointer) {
        if constexpr (std::is_convertible_v<T*, Object*>) return pointer;
        else return dynamic_cast<Object*>(pointer);
    }
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.object()); }
};
