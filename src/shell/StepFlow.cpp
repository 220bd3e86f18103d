/*
 * Lets scripts wait for a signal, a tap or a time. The free functions keep a Blocker as a local,
 * so the button over the screen goes when their routine ends.
 */
#include "shell/StepFlow.h"

#include "engine/Callback.h"
#include "engine/Clock.h"
#include "engine/Node.h"
#include "shell/scene/Base.h"
#include "ui/PickUp.h"

#include <limits>

namespace Palvo::StepFlow {

// The signal that ends the wait is used up.
engine::WaitFor Steps::Next() {
    return until([this] { return std::exchange(mIsDue, false); });
}

Blocker::Blocker(const String& group)
    : mFullScreenBtn(Util::UI::CreateFullScreenButton(unbound([tapped = mIsTapped] { *tapped = true; }), group)) {}

Blocker::~Blocker() {
    if (mFullScreenBtn) mFullScreenBtn->Destroy();
}

Routine Blocker::WaitTap(float autoStepTime) {
    // Without a time the end is the largest double, which the clock doesn't reach, so only a tap
    // ends the wait.
    double end = autoStepTime > 0 ? Clock::time() + double(autoStepTime) : std::numeric_limits<double>::max();
    *mIsTapped = false;
    co_await until([this, end] { return *mIsTapped || Clock::time() >= end; });
}

BackKeyLock::BackKeyLock() { Scene::Base::DisableBackKey(); }
BackKeyLock::~BackKeyLock() { Scene::Base::EnableBackKey(); }

Routine WaitTap(float autoStepTime) {
    Blocker blocker;
    co_await blocker.WaitTap(autoStepTime);
}

Routine WaitByTimer(float time) {
    Blocker blocker;
    co_await seconds(time);
}

}  // namespace Palvo::StepFlow
