#pragma once

#include "shell/scene/Base.h"

namespace Palvo::Scenes::ScheduleProgressCalendar {

bool IsSpNational(int scheduleAction);                            // whether the national team is complete, and plays next
void ToNextScene(Palvo::Scene::Base& scene, int scheduleAction);  // opens what the schedule asks for next
void EditNationalTeam(int scheduleAction);

enum AutoText { AskToStart = 1, CannotStart, HowToUnlock };
String AutoTextGet(int type);  // a text about the auto-progress

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
