#pragma once

#include "shell/scene/Base.h"

namespace Palvo::Scenes::ScheduleProgressCalendar {

bool IsSpNational(int scheduleAction);                            // whether the national team is called up
void ToNextScene(Palvo::Scene::Base& scene, int scheduleAction);  // opens what the schedule asks for next
void EditNationalTeam(int scheduleAction);
String AutoTextGet(int type);  // about the auto-progress: 1 asks, 2 refuses, 3 tells how to unlock it

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
