/*
 * Counts the references to shared objects and lets handles notice their end. A RefBase keeps its
 * object alive, and the last release() deletes it. A HandleBase holds only the Life, which
 * outlives the object and loses its pointer in endLife(). The destructor calls endLife() as well,
 * so deleting an object empties its handles even if nothing ended it before.
 */
#include "engine/Object.h"

#include "engine/Routine.h"

#include <execinfo.h>

#include <atomic>

namespace {
std::atomic<int64_t> gLive = 0;  // workers build objects too
}

NoneError::NoneError(const std::string& what) : std::runtime_error(what), mCount(::backtrace(mPlaces, int(std::size(mPlaces)))) {}

namespace engine {

void throwNone(const char* what) { throw NoneError(what); }

int64_t liveObjects() { return gLive; }

void dropLife(Life* life) {
    // With two handles refs is 3; endLife() leaves 2, and the last handle to go deletes the Life.
    if (life && --life->refs == 0) delete life;
}

}  // namespace engine

Object::Object() { gLive.fetch_add(1, std::memory_order_relaxed); }
Object::Object(const Object&) { gLive.fetch_add(1, std::memory_order_relaxed); }

Object::~Object() {
    endLife();
    gLive.fetch_sub(1, std::memory_order_relaxed);
}

void Object::release() const {
    if (--mRefs == 0) delete this;
}

engine::Life* Object::life() {
    // Made on first demand; once the object is gone, a new Life starts out empty.
    if (!mLife) mLife = new engine::Life{mGone ? nullptr : this};
    return mLife;
}

void Object::endLife() {
    mGone = true;
    if (mLife) {
        mLife->object = nullptr;
        engine::dropLife(std::exchange(mLife, nullptr));
    }
    if (mHasRoutines) {
        mHasRoutines = false;
        engine::Routines::stopAll(this);
    }
}

RefBase::RefBase(Object* object) : mObject(object) {
    if (object) object->retain();
}

RefBase::RefBase(const RefBase& other) : mObject(other.mObject) {
    if (mObject) mObject->retain();
}

RefBase& RefBase::operator=(const RefBase& other) {
    if (other.mObject) other.mObject->retain();  // before the release: both may hold the same object
    if (Object* old = std::exchange(mObject, other.mObject)) old->release();
    return *this;
}

RefBase& RefBase::operator=(RefBase&& other) noexcept {
    // Emptying `other` first lets a move onto itself keep the object: mObject is then null, so
    // nothing is released.
    Object* taken = std::exchange(other.mObject, nullptr);
    if (Object* old = std::exchange(mObject, taken)) old->release();
    return *this;
}

HandleBase::HandleBase(Object* object, void* pointer) {
    if (!object || object->isGone()) return;
    mLife = object->life();
    ++mLife->refs;
    mPointer = pointer;
}

HandleBase::HandleBase(const HandleBase& other) : mLife(other.mLife), mPointer(other.mPointer) {
    if (mLife) ++mLife->refs;
}

HandleBase& HandleBase::operator=(const HandleBase& other) {
    if (other.mLife) ++other.mLife->refs;  // before the drop: both may be handles of the same object
    engine::dropLife(std::exchange(mLife, other.mLife));
    mPointer = other.mPointer;
    return *this;
}

HandleBase::~HandleBase() { engine::dropLife(mLife); }
