#pragma once

#include "engine/Routine.h"
#include "model/AutoScheduling.h"

class Button;

// How screens play themselves while the game goes on by itself. Each says it in its CoAutoScheduling, as a rule in a line:
//
//   Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mNextBtn); }
namespace Palvo::AutoScheduling {

void Initialize();  // at the start: the panel, and what fails stops the run

engine::WaitFor WaitByTimer(double seconds = 1);      // of real time, and as long as the server asks
Routine Tap(Button* button, bool withSound = false);  // a second later, and as soon as it can be used
Routine TapWindow();                                  // a second later, closes the message that has come up, if one has

// Ends the run, and the step that calls it. A refusal of the server may have a reason of its own.
void OnTerminateRequest(REASON reason, int resCode = 0);
void ExecVibration(REASON reason, AutoStatus run);  // as the player wants it for such an end

RunningRoutine Start(Routine step);  // ends with the run

}  // namespace Palvo::AutoScheduling
