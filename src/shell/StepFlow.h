#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"
#include "engine/String.h"

#include <memory>

class Node;

// For scripts that lead the player through a screen, in tutorials and guides. Such a script is a routine of its screen and
// ends with it:
//
//   Routine Tutorial() {
//       co_await mSteps.Next();           // the screen calls mSteps.StepNext()
//       co_await WaitTap(.7f);
//       Util::UI::PointAt(*mView->mNextBtn.node());
//   }
namespace Palvo::StepFlow {

// How a screen lets its script go on. A signal is kept until the script waits for one; several count as one.
class Steps {
public:
    void StepNext() { mIsDue = true; }
    engine::WaitFor Next();

private:
    bool mIsDue = false;
};

// While it exists, nothing on the screen can be tapped.
class Blocker {
public:
    explicit Blocker(const String& group = "Tutorial");  // when this UI group is cleared, the blocker goes, too
    ~Blocker();
    Blocker(const Blocker&) = delete;
    Routine WaitTap(float autoStepTime = 0);  // for a tap anywhere; with a time, no longer than that

private:
    std::shared_ptr<bool> mIsTapped = std::make_shared<bool>();  // shared with the button, which goes a little later
    Handle<Node> mFullScreenBtn;
};

// While it exists, the back key rests.
class BackKeyLock {
public:
    BackKeyLock();
    ~BackKeyLock();
    BackKeyLock(const BackKeyLock&) = delete;
};

// Nobody can tap anything else while these wait.
Routine WaitTap(float autoStepTime = 0);
Routine WaitByTimer(float time);

}  // namespace Palvo::StepFlow
