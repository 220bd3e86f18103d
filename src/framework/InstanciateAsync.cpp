#include "framework/InstanciateAsync.h"

#include "engine/Clock.h"
#include "engine/Node.h"

constexpr double kBudget = .016;  // seconds of a frame
constexpr float kSlow = .05f;     // seconds; after a frame that took longer, nothing is made in the next one
constexpr int kMostSkipped = 5;   // frames in a row in which nothing is made

static Handle<InstanciateAsyncManager> gManager;

void InstanciateAsyncManager::CreateInstance(Node& host) { gManager = host.GetOrAddComponent<InstanciateAsyncManager>(); }

void InstanciateAsyncManager::InstanciateRequest(const Callback<>& make) {
    if (gManager) gManager->mWaiting.push_back(make);
    else make();
}

bool InstanciateAsyncManager::IsInstanciateAllEnded() { return !gManager || gManager->mWaiting.empty(); }

void InstanciateAsyncManager::OnFrame() {
    if (mWaiting.empty()) return;
    bool isSlow = Clock::unscaledDeltaTime() > kSlow;
    if (isSlow) ++mSkipped;
    if (isSlow && mSkipped <= kMostSkipped) return;

    mSkipped = 0;
    double start = Clock::realTime();
    do {
        auto make = mWaiting.front();
        mWaiting.pop_front();
        make();
    } while (!mWaiting.empty() && Clock::realTime() - start < kBudget);
}
