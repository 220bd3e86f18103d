#pragma once

#include "engine/Routine.h"

#include <vector>

namespace RORUR::Common {

class CoroutineLock;

// Lets routines take turns, in the order in which they asked.
class CoroutineMutex {
public:
    // Whether it is the turn of this lock.
    bool IsActive(const CoroutineLock* lock) const { return !locks_.empty() && locks_.front() == lock; }

private:
    friend class CoroutineLock;
    std::vector<const CoroutineLock*> locks_;  // the first has its turn, the others wait
};

// `CoroutineLock lock(mMutex); co_await lock.Lock();` The turn ends with the routine's scope, also when it is stopped.
class CoroutineLock {
public:
    explicit CoroutineLock(CoroutineMutex& mutex) : mutex_(mutex) {}
    CoroutineLock(const CoroutineLock&) = delete;
    ~CoroutineLock() { Unlock(); }

    engine::WaitFor Lock();
    bool TryLock();  // false when somebody else has the lock; doesn't wait for it
    void Unlock();

private:
    CoroutineMutex& mutex_;
};

}  // namespace RORUR::Common
