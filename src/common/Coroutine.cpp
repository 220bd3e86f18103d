/*
 * Keeps a queue of lock addresses in the mutex: asking again adds no second entry, the front entry
 * has the turn, and Unlock also withdraws a waiting one.
 */
#include "common/Coroutine.h"

#include <algorithm>

namespace RORUR::Common {

engine::WaitFor CoroutineLock::Lock() {
    auto& all = mutex_.locks_;
    bool hasAsked = std::find(all.begin(), all.end(), this) != all.end();
    if (!hasAsked) all.push_back(this);
    return until([this] { return mutex_.IsActive(this); });
}

bool CoroutineLock::TryLock() {
    if (mutex_.locks_.empty()) mutex_.locks_.push_back(this);
    return mutex_.IsActive(this);
}

void CoroutineLock::Unlock() { std::erase(mutex_.locks_, this); }

}  // namespace RORUR::Common
