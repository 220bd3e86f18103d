#pragma once

#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvCalendarWeek;
}

// What the calendar says of a week, whatever the competition.
namespace Palvo::Scenes::ScheduleProgressCalendar {

String LogoOf(const HttpRequest::SSvCalendarWeek& week);     // a picture; "" for none
String TitleOf(const HttpRequest::SSvCalendarWeek& week);    // "Round 12", "Open Cup, semi-final"
String ScoreOf(const HttpRequest::SSvCalendarWeek& week);    // our goals first
String PlacingOf(const HttpRequest::SSvCalendarWeek& week);  // how a competition has ended for us

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
