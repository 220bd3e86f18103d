#pragma once

#include "engine/String.h"

// Reminders that outlast the program: at its end, those not yet due become timers of the desktop session.
namespace RORUR::SessionReminders {

void Begin();  // without it nothing is kept, and no timer is touched
void Keep(int id, const String& message, int64_t unixMilliseconds);
void Forget(int id);
void HandOver();  // for the end of the program: makes the timers

}  // namespace RORUR::SessionReminders
