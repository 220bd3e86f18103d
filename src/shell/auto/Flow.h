#pragma once

#include "engine/Routine.h"
#include "model/AutoScheduling.h"

class Button;

// How screens play themselves while the game goes on by itself. Each says it in its CoAutoScheduling, as a rule in a line:
//
//   Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mNextBtn); }
namespace Palvo::AutoScheduling {

void Initialize();  // to be called at the start of the game

engine::WaitFor WaitByTimer(double seconds = 1);      // real seconds, and as many more as the server asks for
Routine Tap(Button* button, bool withSound = false);  // taps the button after a second, as soon as it can be used
Routine AcceptMessage();                              // says OK to the message that has come up, if there is one, after a second

// Ends the run, and with it the step that calls this, which still goes on until its next `co_await`. If the server has refused
// something, `resCode` is its code, which may stand for a better reason.
void OnTerminateRequest(REASON reason, int resCode = 0);
void ExecVibration(REASON reason, AutoStatus run);  // lets the phone tell the player that the run has ended, if he wants that

RunningRoutine Start(Routine step);  // the step ends with the run

}  // namespace Palvo::AutoScheduling
