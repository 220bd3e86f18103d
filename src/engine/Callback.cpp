#include "engine/Callback.h"

namespace engine {

Target::Target(Call c, Object* owner) : call(c), mLife(owner ? owner->life() : nullptr) {
    if (mLife) ++mLife->refs;
}

Target::~Target() { dropLife(mLife); }

bool Target::same(const Target& other) const {
    if (this == &other) return true;
    if (call != other.call || mLife != other.mLife) return false;
    auto [mine, size] = method();
    const void* others = other.method().first;  // as long as mine, since `call` is the same
    return mine && others && std::memcmp(mine, others, size) == 0;
}

CallbackBase::operator bool() const {
    if (mTargets)
        for (auto& target : mTargets->all)
            if (target->alive()) return true;
    return false;
}

void CallbackBase::set(Target* target) {
    mTargets = New<Targets>();
    mTargets->all.push_back(target);
}

// Lists are never changed once made: whoever fires one walks what it held when he began.
void CallbackBase::add(const CallbackBase& other) {
    if (!other.mTargets) return;
    auto joined = New<Targets>();
    if (mTargets)
        for (auto& target : mTargets->all)
            if (target->alive()) joined->all.push_back(target);
    joined->all.insert(joined->all.end(), other.mTargets->all.begin(), other.mTargets->all.end());
    mTargets = joined;
}

void CallbackBase::remove(const CallbackBase& other) {
    if (!mTargets || !other.mTargets) return;
    auto rest = New<Targets>(*mTargets);
    for (auto& gone : other.mTargets->all)
        for (size_t i = rest->all.size(); i--;)
            if (rest->all[i]->same(*gone)) {
                rest->all.erase(rest->all.begin() + long(i));
                break;
            }
    mTargets = rest->all.empty() ? Ref<Targets>() : rest;
}

void CallbackBase::fire(void** arguments, void* result) const {
    Ref<Targets> targets = mTargets;  // kept here: a target may change this callback, or end it
    if (!targets) return;
    for (auto& target : targets->all) {
        if (!target->alive()) continue;
        Object* owner = target->owner();
        Ref<Object> kept = owner && owner->isShared() ? owner : nullptr;  // a handler may end its own object
        target->call(*target, arguments, result);
    }
}

}  // namespace engine
